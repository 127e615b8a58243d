import { memo, useCallback, useMemo } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import { useSyncCardById } from '../../../data/cards/useSyncCardById';
import { useSyncSectionCardIds } from '../../../data/cards/useSyncSectionCardIds';
import { useHeldOrder } from '../../../kit/lists/useHeldOrder';
import { Card } from '../../../widgets/cards/Card';
import { ColumnList, type ColumnRowProps, type ItemRequest } from '../../../widgets/columns/ColumnList';
import { type ItemRenderProps, type RenderItem, SortableItem } from '../../../widgets/columns/SortableItem';
import { useScrollState } from '../../../widgets/viewLayout/scrollStates';
import { useCardActions } from '../useCardActions';
import { useKanbanSettings } from './KanbanContext';

/** In pixels, including the gap below the card. */
const ESTIMATED_CARD_HEIGHT = { default: 100, compact: 60 };

export interface SectionCardsDragProps {
  /** The cards that are being dragged anywhere on the board, starting with the one that was picked up. */
  draggedCardIds?: ReadonlySet<string> | undefined;
  /** Where the picked card would land: at this index, in another section, or where it is stored. */
  placeholder?: number | 'elsewhere' | 'unmoved' | undefined;
}

interface ColumnItem {
  /** The ID of the card, unless this is a gap. */
  readonly id: string;
  readonly isGap?: boolean;
}

interface SectionCardsProps extends SectionCardsDragProps {
  sectionId: string;
  boardId: string;
  isDragOverlay: boolean;
  scroller: HTMLElement | null;
  scrollerRef: (element: HTMLElement | null) => void;
  focusRequest: ItemRequest | null;
  scrollRequest: ItemRequest | null;
  /** Also called for a copy that goes to another section of the board. */
  onCardAdd: (card: CardRecord) => void;
}

/** The cards of a column. It subscribes to their order only, so that an edit re-renders just one tile. */
export const SectionCards = memo(function SectionCards({
  sectionId,
  boardId,
  isDragOverlay,
  draggedCardIds,
  placeholder = 'unmoved',
  onCardAdd,
  ...listProps
}: SectionCardsProps) {
  const { isEditable, filter, layout, possibleTags, selectCard } = useKanbanSettings();
  const storedIds = useSyncSectionCardIds(sectionId, filter);
  const [pickedId] = draggedCardIds ?? [];
  const items = useMemo(() => {
    const isShown = (id: string) =>
      !draggedCardIds?.has(id) || (id === pickedId && placeholder === 'unmoved');
    const ids = storedIds.filter(isShown);
    if (pickedId !== undefined && typeof placeholder === 'number') ids.splice(placeholder, 0, pickedId);
    return ids.map((id) => ({ id }));
  }, [storedIds, draggedCardIds, pickedId, placeholder]);
  const held = useHeldOrder<ColumnItem>(items, {
    isDragging: pickedId !== undefined,
    find: useFindTickedItem(sectionId),
  });

  const { moveToTop, duplicateCard } = useCardActions(boardId, onCardAdd);
  const renderCard = useCallback(
    ({ item, isTabStop }: ItemRenderProps<CardRecord>, isTop = false) => (
      <Card
        model={item}
        boardId={boardId}
        analyticsSource="board"
        isEditable={isEditable}
        isTabStop={isTabStop}
        showCardMenu
        layout={layout}
        possibleTags={possibleTags}
        onSelect={selectCard}
        updatePosition={isEditable && !isTop ? moveToTop : undefined}
        duplicateCard={isEditable ? duplicateCard : undefined}
      />
    ),
    [boardId, isEditable, layout, possibleTags, selectCard, moveToTop, duplicateCard],
  );
  const renderTopCard = useCallback(
    (props: ItemRenderProps<CardRecord>) => renderCard(props, true),
    [renderCard],
  );

  // A column that scrolls out of view is unmounted, and returns scrolled as it was.
  const { initialScroll, onScroll } = useScrollState(sectionId);
  return (
    <ColumnList
      {...listProps}
      items={held.shown}
      heldOrderProps={held.listProps}
      dragIndex={items.findIndex(({ id }) => id === pickedId)}
      isVirtualized
      estimatedItemHeight={ESTIMATED_CARD_HEIGHT[layout]}
      initialScroll={initialScroll}
      onScroll={isDragOverlay ? undefined : onScroll}
      renderRow={({ id, isGap }, row) =>
        isGap ? (
          <li
            key={id}
            ref={row.measure}
            aria-hidden
            data-index={row.index}
            style={{ blockSize: held.getHeldPlace(id)?.height }}
          />
        ) : (
          <SortableCard
            key={id}
            {...row}
            cardId={id}
            groupId={sectionId}
            disabledDrag={!isEditable}
            renderItem={id === storedIds[0] ? renderTopCard : renderCard}
          />
        )
      }
    />
  );
});

/**
 * Returns what the column shows in the place of a card whose checkbox was clicked. An automation can move the card to
 * another section, which shows it at once. It leaves a gap, so that the cards below don't move up under the pointer.
 */
function useFindTickedItem(sectionId: string): (before: ColumnItem) => ColumnItem | undefined {
  const findCard = useFindTickedCard();
  return useCallback(
    (before) => {
      const card = findCard(before);
      return card && card.sectionId !== sectionId ? { id: `${card.id}:gap`, isGap: true } : card;
    },
    [findCard, sectionId],
  );
}

interface SortableCardProps extends ColumnRowProps {
  cardId: string;
  groupId: string;
  disabledDrag: boolean;
  renderItem: RenderItem<CardRecord>;
}

const SortableCard = memo(function SortableCard({ cardId, ...props }: SortableCardProps) {
  const card = useSyncCardById(cardId);
  return card && <SortableItem {...props} model={card} dragId={cardId} />;
});
