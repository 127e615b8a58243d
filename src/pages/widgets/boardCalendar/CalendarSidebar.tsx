/*
 * Filters the view's cards down to those without a due date, groups them by section and draws the
 * result as one virtualized list. `CalendarSidebar` owns the search text and the scrolling
 * element, and `SidebarRows` turns the filtered cards into a flat array of headings and cards. An
 * index in that array is what links the virtualizer's measurements to the records, so headings and
 * cards must stay in the same array.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { useAtom } from 'jotai';
import { memo, useCallback, useMemo, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { type CardRecord, isCardRecord } from '../../../model/records/CardRecord';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { boardSelectors } from '../../data/boards/boardSelectors';
import { useFindTickedCard } from '../../data/cards/useFindTickedCard';
import { useHeldColumns } from '../../kit/lists/useHeldOrder';
import { normalizeText } from '../../kit/utils/normalizeText';
import { CalendarSidePanel } from '../calendarGrid/CalendarSidePanel';
import { CalendarDraggable } from './CalendarDraggable';
import type { CardBarSettings } from './CardBar';
import { CardWidget } from './CardWidget';
import './CalendarSidebar.css';

/** In pixels, until a row has been measured. */
const ESTIMATED_ROW_HEIGHT = 48;

interface CalendarSidebarProps {
  sections: readonly SectionRecord[];
  /** All cards of the view, in the order of the sections. */
  cards: readonly CardRecord[];
  settings: CardBarSettings;
  /** The ID of the card that is being dragged from anywhere. */
  draggedId: string | undefined;
  /** Whether the dragged card is over the side bar, where a drop removes its due date. */
  isOver: boolean;
}

type Row = SectionRecord | CardRecord;

/** Lists the unchecked cards without a due date, grouped by section. They can be dragged to a day. */
export const CalendarSidebar = memo(function CalendarSidebar({
  sections,
  cards,
  settings,
  draggedId,
  isOver,
}: CalendarSidebarProps) {
  const { formatMessage } = useI18n();
  const [isOpen, setIsOpen] = useAtom(boardSelectors.isBoardSidebarOpen(settings.boardId));
  const [searchText, setSearchText] = useState('');
  // This is state and not a ref, because the virtualizer needs another render once the element
  // exists.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  // An empty search matches every name. The panel's count and empty state use this result, so they
  // follow the search as well.
  const listed = useMemo(() => {
    const text = normalizeText(searchText);
    return cards.filter(
      ({ dueDate, isChecked, name }) =>
        !dueDate && !isChecked && (!text || normalizeText(name).includes(text)),
    );
  }, [cards, searchText]);

  return (
    <CalendarSidePanel
      title={formatMessage('CalendarSidebar.noDueDate')}
      count={listed.length}
      searchText={searchText}
      onSearchTextChange={setSearchText}
      isOpen={isOpen}
      onOpenChange={setIsOpen}
      isOver={isOver}
      dropRef={setScroller}
      isEmpty={listed.length === 0}
    >
      <SidebarRows
        sections={sections}
        cards={listed}
        scroller={scroller}
        settings={settings}
        draggedId={draggedId}
      />
    </CalendarSidePanel>
  );
});

interface SidebarRowsProps
  extends Pick<CalendarSidebarProps, 'sections' | 'cards' | 'settings' | 'draggedId'> {
  scroller: HTMLElement | null;
}

function SidebarRows({ sections, cards, scroller, settings, draggedId }: SidebarRowsProps) {
  // Each section gets an entry even if no card matches, and the cards within it keep their
  // incoming order.
  const groups = useMemo(
    () => new Map(sections.map(({ id }) => [id, cards.filter(({ sectionId }) => sectionId === id)])),
    [cards, sections],
  );
  // The rows below are built from `shown` and not from `groups`, so the order that the hook holds
  // is the one on screen.
  const { shown, listProps } = useHeldColumns<CardRecord, string>(groups, {
    isDragging: draggedId !== undefined,
    find: useFindTickedCard(),
  });
  const rows = useMemo(
    () =>
      sections.flatMap((section): Row[] => {
        // A section without cards loses its heading too. With two cards in A, none in B and one in
        // C, the rows are A, a1, a2, C, c1: five in all.
        const group = shown.get(section.id) ?? [];
        return group.length > 0 ? [section, ...group] : [];
      }),
    [shown, sections],
  );
  // Rows are keyed by record ID, so a measured height stays with its record when rows above it
  // come or go. The key function is memoized because a new one makes the virtualizer recalculate
  // its measurements. Until the scroller has been measured, the window's height stands in for it,
  // so that the first render already contains rows.
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller,
    getItemKey: useCallback((index: number) => rows[index]?.id ?? index, [rows]),
    estimateSize: () => ESTIMATED_ROW_HEIGHT,
    overscan: 6,
    initialRect: { width: 0, height: window.innerHeight },
  });
  // The list takes the full height of all rows, which gives the scrollbar its range, while only
  // the visible rows and the overscan exist as elements at their own offsets.
  return (
    <ul {...listProps} className="CalendarSidebar" style={{ blockSize: virtualizer.getTotalSize() }}>
      {virtualizer.getVirtualItems().map(({ index, key, start }) => {
        const row = rows[index];
        // `measureElement` reads `data-index` to know which row it measures, so the attribute must
        // hold the virtual index.
        return (
          <li
            key={key}
            ref={virtualizer.measureElement}
            data-index={index}
            style={{ insetBlockStart: start }}
          >
            {isCardRecord(row) ? (
              <SidebarItem card={row} settings={settings} isDragged={row.id === draggedId} />
            ) : (
              <h3 className="CalendarSidebar__section u-cut" dir="auto">
                {row?.name}
              </h3>
            )}
          </li>
        );
      })}
    </ul>
  );
}

interface SidebarItemProps extends Pick<CalendarSidebarProps, 'settings'> {
  card: CardRecord;
  isDragged: boolean;
}

/**
 * Takes a boolean instead of the dragged ID, so that starting or ending a drag re-renders only the
 * card concerned, as long as the other props keep their identity.
 */
const SidebarItem = memo(function SidebarItem({ card, settings, isDragged }: SidebarItemProps) {
  return (
    <CalendarDraggable
      className={isDragged ? 'CalendarSidebar__card--isDragged' : undefined}
      card={card}
      disabled={!settings.isEditable}
    >
      <CardWidget card={card} settings={settings} />
    </CalendarDraggable>
  );
});
