/*
 * Builds one column of the board, either in full or as a light outline. `SortableSection` adds the
 * drag ref and listeners and leaves everything else to `Section`, which hands the listeners to the
 * header of its frame. `Section` holds the scrolling element in state: `SectionCards` reports it,
 * and the scroll observer and the list then work with it. Requests to scroll to a card, whether it
 * was opened or just added, end in a single state, where the latest one wins.
 */
import { type DraggableSyntheticListeners, useDraggable } from '@dnd-kit/core';
import { memo, type Ref, useEffect, useState } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import { useHasPainted } from '../../../kit/hooks/useHasPainted';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useScrollObserver } from '../../../kit/scroll/useScrollObserver';
import { classNames } from '../../../kit/utils/classNames';
import { ColumnFrame } from '../../../widgets/columns/ColumnFrame';
import type { ItemRequest } from '../../../widgets/columns/ColumnList';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import { TOUR_SELECTORS } from '../../../widgets/onboardingTour/TOUR_SELECTORS';
import { SectionMenu } from '../sections/SectionMenu';
import { StoredSectionTitle } from '../sections/StoredSectionTitle';
import { useKanbanSettings } from './KanbanContext';
import { SectionAddCard } from './SectionAddCard';
import { SectionCards, type SectionCardsDragProps } from './SectionCards';
import './Section.css';

/**
 * The inherited drag props pass through `Section` unread, as `dragProps`, to `SectionCards`.
 */
interface SectionProps extends SectionCardsDragProps {
  model: SectionRecord;
  /** Whether this is the placeholder of the section that is being dragged. */
  isDragging?: boolean | undefined;
  /** Whether this is the copy that follows the pointer. */
  isDragOverlay?: boolean | undefined;
  /**
   * The card that should receive the focus. `KanbanView` passes null to the columns that the
   * request does not concern.
   */
  focusRequest?: ItemRequest | null | undefined;
  /** The card whose pane is open. The section scrolls to its tile. */
  openedCard?: ItemRequest | null | undefined;
  ref?: Ref<HTMLElement> | undefined;
  /**
   * Set by `SortableSection`. Without them the header starts no drag.
   */
  dragListeners?: DraggableSyntheticListeners;
}

/** A column that can be dragged by its header. */
export const SortableSection = memo(function SortableSection(props: SectionProps) {
  const { isEditable } = useKanbanSettings();
  // Hooks can't be called conditionally, so a user without edit rights gets a disabled draggable
  // instead of none.
  const { setNodeRef, listeners } = useDraggable({ id: props.model.id, disabled: !isEditable });
  // The ref follows the spread, so that dnd-kit's ref wins over one in `props`.
  return <Section {...props} ref={setNodeRef} dragListeners={listeners} />;
});

/** One column of the board: the section's name and menu, its cards, and the quick-add bar. */
export const Section = memo(function Section({
  model,
  isDragging = false,
  isDragOverlay = false,
  focusRequest = null,
  openedCard = null,
  ref,
  dragListeners,
  ...dragProps
}: SectionProps) {
  const { isEditable, filter, layout } = useKanbanSettings();
  const reportHiddenCard = useReportHiddenItem(filter);
  // State rather than a ref, because the observer and the list need a new render once the element
  // exists. It is null on the first render.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const scroll = useScrollObserver(scroller);

  const [scrollRequest, setScrollRequest] = useState<ItemRequest | null>(null);
  // Closing the pane passes null, which is skipped: the last request stays and nothing scrolls
  // back. The effect compares objects, so a new request object for the same card counts as a new
  // request.
  useEffect(() => {
    if (openedCard) setScrollRequest(openedCard);
  }, [openedCard]);
  // Runs for quick-added cards and for duplicates. There is no scrolling if the filter hides the
  // card, or if a copy went elsewhere: a copy with section B, made from a tile in section A,
  // leaves A where it is. The hidden check comes first, so it is also made for a copy in another
  // section.
  const revealCard = useStableCallback((card: CardRecord) => {
    if (!reportHiddenCard(card) && card.sectionId === model.id) setScrollRequest({ itemId: card.id });
  });

  return (
    <ColumnFrame
      ref={ref}
      className={classNames('Section', layout === 'compact' && 'Section--isCompact')}
      aria-label={model.name}
      data-tour={TOUR_SELECTORS.BoardSection}
      scroll={scroll}
      isDragging={isDragging}
      isDragOverlay={isDragOverlay}
      headerProps={dragListeners}
      isSortable={isEditable}
      header={
        <>
          <h2 className="Section__title" aria-label={model.name}>
            <StoredSectionTitle model={model} isEditable={isEditable} />
          </h2>
          {isEditable && <SectionMenu model={model} disabled={isDragging} />}
        </>
      }
      footer={
        isEditable && (
          <div data-tour={TOUR_SELECTORS.BoardQuickAdd}>
            <SectionAddCard sectionId={model.id} disabled={isDragOverlay} onCardAdd={revealCard} />
          </div>
        )
      }
    >
      <SectionCards
        {...dragProps}
        sectionId={model.id}
        boardId={model.boardId}
        isDragOverlay={isDragOverlay}
        scroller={scroller}
        scrollerRef={setScroller}
        focusRequest={focusRequest}
        scrollRequest={scrollRequest}
        onCardAdd={revealCard}
      />
    </ColumnFrame>
  );
});

/** Stands in for a column that is far from the viewport, so it must not delay the first paint of the others. */
export const SectionOutline = memo(function SectionOutline({ model }: { model: SectionRecord }) {
  // Empty until the first paint, then a frame with a read-only title and no cards, menu or
  // quick-add bar. `KanbanView` swaps in the full column when it comes near the viewport or is
  // needed.
  if (!useHasPainted()) return null;
  return (
    <ColumnFrame
      className="Section"
      header={
        <h2 className="Section__title">
          <StoredSectionTitle model={model} isEditable={false} />
        </h2>
      }
    />
  );
});
