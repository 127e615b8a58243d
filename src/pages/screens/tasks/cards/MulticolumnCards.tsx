/*
 * Lays cards out in the columns that `columns` describes and turns a drop in another column into a
 * new due date. A card's column is derived from its record by groupBy and is not stored here. A
 * drop therefore only sends date edits to rescheduleCards, and the card changes column once
 * `items` holds the changed record. The quick-add footer gets the same filter as the items, so
 * that it can tell whether a new card is visible.
 */
import { memo, useCallback } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { getMovedDates } from '../../../data/cards/correctCardDates';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import { useRescheduleCards } from '../../../data/cards/useRescheduleCards';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useRouterSelectTask } from '../../../navigation/routes/navigationHooks';
import type { CardSelectOptions } from '../../../widgets/cards/Card';
import { GroupRenderer } from '../../../widgets/columns/GroupRenderer';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import { MultiColumnView } from '../../../widgets/columns/MultiColumnView';
import type { RenderItem } from '../../../widgets/columns/SortableItem';
import { useMultiColumnView } from '../../../widgets/columns/useMultiColumnView';
import type { TimeColumns } from '../columns/MulticolumnTasksByTime';
import { BoardCardRenderer } from './BoardCardRenderer';
import { ColumnAddCard } from './ColumnAddCard';
import { cardSorter, getCardColumn } from './cardColumns';
import { useBoardOfCard } from './useBoardOfCard';
import './MulticolumnCards.css';

interface MulticolumnCardsProps {
  items: ReadonlyMap<string, CardRecord>;
  /** The filter that `items` have passed. */
  filter: ((card: CardRecord) => boolean) | undefined;
  columns: TimeColumns;
  analyticsSource: string;
}

/**
 * Kept outside the component so that its identity is the same on each render.
 */
const getSubtitle = ({ subtitle }: MultiColumnGroup) => subtitle;

/** Shows cards by due date. Moving a card to another column changes its due date. */
export const MulticolumnCards = memo(function MulticolumnCards({
  items,
  filter,
  columns,
  analyticsSource,
}: MulticolumnCardsProps) {
  const [layout] = useMulticolumnLayout();
  const rescheduleCards = useRescheduleCards();
  const selectTask = useRouterSelectTask();
  const getBoard = useBoardOfCard();
  const groupBy = useCallback((card: CardRecord) => getCardColumn(columns, card), [columns]);

  const { rootController } = useMultiColumnView({
    items,
    groups: columns.groups,
    groupBy,
    sort: cardSorter,
    disableRepositionInGroup: true,
    findTickedItem: useFindTickedCard(),
    // A card whose board is not found cannot be dragged, because the undefined result becomes
    // false.
    isItemSortable: (card) => getBoard(card)?.boardPermissions.includes('edit_board') ?? false,
    onItemReposition({ id, groupId }) {
      const card = items.get(id);
      // A drop in the card's own column must not write a date. An overdue card sits in Today, for
      // example, and would otherwise become due today.
      if (!card || groupBy(card) === groupId) return;
      // The column's date is null for Someday, which clears the card's due date.
      rescheduleCards(getMovedDates(card, columns.getDueDate(groupId)));
    },
  });

  // renderItem depends on this callback, so a new identity on each render would also recreate
  // renderItem each time.
  const selectCard = useStableCallback((id: string, { activity }: CardSelectOptions) =>
    selectTask(id, activity),
  );
  const renderItem = useCallback<RenderItem<CardRecord>>(
    ({ item, isTabStop }) => (
      <BoardCardRenderer
        card={item}
        layout={layout}
        isTabStop={isTabStop}
        analyticsSource={analyticsSource}
        onSelect={selectCard}
      />
    ),
    [layout, analyticsSource, selectCard],
  );

  return (
    <MultiColumnView
      rootController={rootController}
      renderItem={renderItem}
      groupWrapperClassName={layout === 'compact' ? 'MulticolumnCards__column--compact' : undefined}
      renderGroup={(props, index) => (
        <GroupRenderer
          {...props}
          animationIndex={index}
          renderSubtitle={props.group.subtitle ? getSubtitle : undefined}
          renderFooter={(groupId, { scrollIntoView }) => (
            <ColumnAddCard groupId={groupId} columns={columns} filter={filter} onAdded={scrollIntoView} />
          )}
        />
      )}
    />
  );
});
