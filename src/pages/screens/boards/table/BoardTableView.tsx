/*
 * Renders a board as one flat, virtualized list of section, card and foot rows. The filtered
 * section ids, card ids, collapsed ids and current drag go into getTableRows, and indexById maps
 * the resulting row ids to positions. The virtualizer picks the rows near the viewport, and
 * rangeExtractor adds those that must stay mounted, such as the dragged, opened or focused one.
 * Requests to show a row travel as objects carrying a row id, and one layout effect scrolls to
 * each as soon as its row exists.
 */
import { defaultRangeExtractor, type Range, useVirtualizer } from '@tanstack/react-virtual';
import { useAtomValue } from 'jotai';
import { type FocusEvent, useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useSyncCardIdsBySection } from '../../../data/cards/useSyncCardIdsBySection';
import { useSyncContext } from '../../../data/store/SyncContext';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { DragArea } from '../../../kit/drag/DragArea';
import { getFieldFrame } from '../../../kit/focus/fieldFrame';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { classNames } from '../../../kit/utils/classNames';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import { useScrollState } from '../../../widgets/viewLayout/scrollStates';
import type { BoardViewProps } from '../boardViews';
import { AddSection } from '../sections/AddSection';
import { useBoardDrag } from '../useBoardDrag';
import { useCardActions } from '../useCardActions';
import { useFilteredBoard } from '../useFilteredBoard';
import { useOpenedCard, useReturnToTile } from '../useOpenedCard';
import { BoardTableContext, type BoardTableSettings } from './BoardTableContext';
import { CardTableRow } from './cardRow/CardTableRow';
import { BoardTableViewHeader } from './columns/BoardTableViewHeader';
import { getWidthStyles, useTableColumns } from './columns/useTableColumns';
import { TableRowSection } from './sections/TableRowSection';
import { TableSectionFoot } from './sections/TableSectionFoot';
import { TableSectionPanels } from './sections/TableSectionPanels';
import { useCollapsedSections } from './sections/useCollapsedSections';
import { TableDragOverlay } from './TableDragOverlay';
import { getTablePointerProps } from './tablePointer';
import { getFootId, getTableRows } from './tableRows';
import { CORNER_HEIGHT, HEADER_HEIGHT, ROW_HEIGHT, SECTION_GAP } from './tableSizes';
import { useHeldCardIds } from './useHeldCardIds';
import { useSlidingRows } from './useSlidingRows';
import { type RowRequest, useTableKeys } from './useTableKeys';
import './BoardTableView.css';

/**
 * Counted per side: with 20 rows in view, up to 30 are mounted, plus those that rangeExtractor
 * keeps.
 */
const OVERSCAN_ROWS = 5;

/** Shows the board's cards as the rows of a table. Only the rows near the viewport are rendered. */
export function BoardTableView({ board, selectCard }: BoardViewProps) {
  const { id: boardId } = board;
  const { read } = useSyncContext();
  const { canUserEditBoard: isEditable } = useTeamBoardPermissions(board);
  const { filter, sections, allSections } = useFilteredBoard(boardId);
  const sectionIds = useMemo(() => sections.map(({ id }) => id), [sections]);
  const cardIds = useSyncCardIdsBySection(sectionIds, filter);
  const { collapsedIds, toggleSection } = useCollapsedSections(sectionIds);
  const tableColumns = useTableColumns(boardId);
  const { storedColumns: columns, fields } = tableColumns;

  const boardDrag = useBoardDrag({ allSections, filter, isEditable });
  const { drag, dndHandlers } = boardDrag;
  // The rows are built from held.shown, while the keyboard handling and the section counts take
  // cardIds directly. Don't assume that the two match during a drag.
  const held = useHeldCardIds(cardIds, drag !== null);
  const rows = useMemo(
    () => getTableRows({ sectionIds, cardIds: held.shown, collapsedIds, drag }),
    [sectionIds, held.shown, collapsedIds, drag],
  );
  // Positions are valid for the rows of the same render only. Anything kept across renders stores
  // a row id and looks up its index here.
  const indexById = useMemo(() => new Map(rows.map(({ id }, index) => [id, index])), [rows]);

  const reportHiddenCard = useReportHiddenItem(filter);
  // Not cleared after use. The layout effect remembers which request objects it has handled, and
  // the row stays mounted until another request replaces this one.
  const [revealed, setRevealed] = useState<RowRequest | null>(null);
  const onCardAdd = useStableCallback((card: CardRecord) => {
    // A truthy result means the card was reported as hidden by the filter, so there is no row to
    // reveal.
    if (reportHiddenCard(card)) return;
    // The new row is directly above the quick-add field, which must stay in view for the next card.
    const foot = document.activeElement?.closest<HTMLElement>('.TableSectionFoot');
    // A new object each time, even for the same row id. Adding two cards in a row from one foot
    // thus makes two requests, and the second scrolls again.
    setRevealed({ rowId: foot?.dataset.itemId ?? card.id });
  });
  // Cards added by these actions share the callback with the quick-add fields. When the focus is
  // outside a foot, the card's own row is revealed.
  const { moveToTop, duplicateCard } = useCardActions(boardId, onCardAdd);
  const possibleTags = useAtomValue(tagSelectors.byBoardId(boardId));
  const space = useAtomValue(spaceSelectors.byBoardId(boardId));
  const hasCheckboxes = space?.showCheckboxForCards === ShowCardCheckboxMode.Everywhere;
  // Memoized because a new context value rerenders every consumer, and this component renders
  // again while scrolling.
  const settings = useMemo(
    (): BoardTableSettings => ({
      boardId,
      isEditable,
      hasCheckboxes,
      possibleTags,
      columns,
      fields,
      selectCard,
      moveToTop,
      duplicateCard,
    }),
    [boardId, isEditable, hasCheckboxes, possibleTags, columns, fields, selectCard, moveToTop, duplicateCard],
  );

  const view = useRef<HTMLDivElement>(null);
  const [isScrolledSideways, setIsScrolledSideways] = useState(false);
  const list = useRef<HTMLTableSectionElement>(null);
  // Reads the store at the time of the call, so it needs no subscription. An id without a record
  // counts as not active.
  const isCardActive = useStableCallback((id: string) => read().card.get(id)?.status === CardStatus.ACTIVE);
  const keys = useTableKeys({
    rows,
    indexById,
    sections,
    cardIds,
    collapsedIds,
    isEditable,
    boardDrag,
    isCardActive,
  });
  const { focusRequest } = keys;
  const openedCard = useOpenedCard();
  useReturnToTile(view, openedCard?.itemId);
  const { inUse, onFocus } = useRowsInUse();

  // The stored measurements are restored along with the offset. With estimated heights alone, the
  // same offset could land on different rows.
  const { initialScroll, onScroll } = useScrollState('rows');
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => view.current,
    getItemKey: useCallback((index: number) => rows[index]?.id ?? index, [rows]),
    // Used for a row until it has a measured height.
    estimateSize: (index) => getEstimatedHeight(rows[index]?.type, isEditable),
    overscan: OVERSCAN_ROWS,
    scrollMargin: HEADER_HEIGHT,
    scrollPaddingStart: HEADER_HEIGHT,
    // Reading the height when a row mounts would force a layout for each row. The observer reports it anyway.
    measureElement: (element, entry, { measurementsCache, indexFromElement }) =>
      entry?.borderBoxSize[0]?.blockSize ?? measurementsCache[indexFromElement(element)]?.size ?? ROW_HEIGHT,
    // The overscan leaves enough time for an asynchronous render.
    useFlushSync: false,
    initialRect: { width: 0, height: window.innerHeight },
    initialOffset: initialScroll?.top ?? 0,
    initialMeasurementsCache: initialScroll?.measurements ?? [],
    // Adds the kept rows to the visible range. With rows 20 to 40 in range and the opened card at
    // 3, the result is 3, 20, 21 and so on to 40. The Set drops rows that are in both lists, and
    // the numeric sort keeps the DOM in table order.
    rangeExtractor(range: Range) {
      const kept = [drag?.id, focusRequest?.rowId, revealed?.rowId, openedCard?.itemId, ...inUse];
      // Ids that are missing or have no row yield an empty array, which flatMap drops. Index 0
      // survives because ?? replaces only null and undefined.
      const indexes = kept.flatMap((id) => indexById.get(id ?? '') ?? []);
      return [...new Set([...defaultRangeExtractor(range), ...indexes])].sort((a, b) => a - b);
    },
  });
  // This also updates the measurements, so it must come first.
  const virtualItems = virtualizer.getVirtualItems();
  useSlidingRows(list, rows, virtualizer.measurementsCache);
  const pointerProps = getTablePointerProps({ view, list, rows, sectionIds, virtualizer, boardDrag });

  // Holds requests by identity, and weakly, so that replaced ones can be garbage collected.
  const handledRequests = useRef(new WeakSet<object>());
  // Has no dependency list on purpose: a request may name a row that doesn't exist yet, and it
  // stays pending until a later render has the row. Once handled, it is skipped, so later renders
  // don't pull the user back. The focus request is last in the list, so its scroll is issued last.
  useLayoutEffect(() => {
    for (const request of [
      openedCard && { rowId: openedCard.itemId, key: openedCard },
      revealed,
      focusRequest,
    ]) {
      // The wrapper around openedCard is rebuilt on each render, so openedCard itself serves as
      // the identity. A request without a key is its own identity.
      const key = request?.key ?? request;
      const index = indexById.get(request?.rowId ?? '');
      if (!request || !key || index === undefined || handledRequests.current.has(key)) continue;
      handledRequests.current.add(key);
      // The row is already in the DOM here, even if it is far from the viewport, because
      // rangeExtractor includes the row of focusRequest. Focusing doesn't scroll; the next call
      // does.
      if (request === focusRequest) focusCell(list.current, request);
      virtualizer.scrollToIndex(index);
    }
  });

  return (
    <BoardTableContext value={settings}>
      <DragArea
        {...dndHandlers}
        {...pointerProps}
        onDragStart={(event) => {
          // This prop must stay after the spreads, since it replaces the onDragStart of
          // dndHandlers and calls it itself.
          keys.forgetFocusRequest();
          dndHandlers.onDragStart(event);
        }}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: key presses bubble here from the rows. */}
        <div
          ref={view}
          className={classNames(
            'BoardTable',
            isScrolledSideways && 'BoardTable--isScrolledSideways',
            hasCheckboxes && 'BoardTable--hasCheckboxes',
          )}
          style={getWidthStyles(tableColumns)}
          {...keys.listeners}
          onFocus={(event) => {
            // This handler also replaces any onFocus from the spread listeners, hence the explicit
            // call to keys.onFocus below.
            onFocus(event);
            keys.onFocus(event);
            revealControl(event);
          }}
          // The offset is negative in right-to-left layouts.
          onScroll={({ currentTarget: { scrollLeft, scrollTop: top } }) => {
            setIsScrolledSideways(scrollLeft !== 0);
            // Passes a function, so the snapshot of the measurements is taken only if and when it
            // is called. The offset is the one at the time of the event.
            onScroll(() => ({ top, measurements: virtualizer.takeSnapshot() }));
          }}
        >
          <TableSectionPanels
            rows={rows}
            indexById={indexById}
            visible={virtualItems}
            measurements={virtualizer.measurementsCache}
          />
          <table className="BoardTable__table" aria-rowcount={rows.length + 1}>
            <BoardTableViewHeader board={board} tableColumns={tableColumns} />
            <tbody
              {...held.listProps}
              ref={list}
              className="BoardTable__rows"
              style={{ blockSize: virtualizer.getTotalSize() }}
            >
              {virtualItems.map(({ index, key, start }) => {
                const row = rows[index];
                if (!row) return null;
                // The virtualizer counts scrollMargin into start, but rows are placed relative to
                // the table body. The first row has a start of HEADER_HEIGHT and so ends up at 0.
                const rowProps = {
                  sectionId: row.sectionId,
                  index,
                  start: start - HEADER_HEIGHT,
                  measure: virtualizer.measureElement,
                };
                if (row.type === 'card')
                  return (
                    <CardTableRow
                      key={key}
                      {...rowProps}
                      cardId={row.id}
                      isTop={row.index === 0}
                      isDragging={row.id === drag?.id}
                    />
                  );
                // While a section is dragged, every section is shown as collapsed. The stored
                // collapsedIds don't change, so the previous state returns after the drag.
                const isCollapsed = collapsedIds.has(row.sectionId) || drag?.type === 'section';
                if (row.type === 'section')
                  return (
                    <TableRowSection
                      key={key}
                      {...rowProps}
                      isCollapsed={isCollapsed}
                      count={cardIds.get(row.id)?.length ?? 0}
                      isDragging={row.id === drag?.id}
                      isDragActive={drag !== null}
                      onToggle={toggleSection}
                    />
                  );
                return (
                  <TableSectionFoot key={key} {...rowProps} isCollapsed={isCollapsed} onCardAdd={onCardAdd} />
                );
              })}
            </tbody>
          </table>
          {isEditable && (
            <div className="BoardTable__addSection">
              <AddSection boardId={boardId} autoFocus={allSections.length === 0} />
            </div>
          )}
        </div>
        <TableDragOverlay
          drag={drag}
          count={drag?.type === 'section' ? (cardIds.get(drag.id)?.length ?? 0) : 0}
          card={drag?.type === 'card' ? read().card.get(drag.id) : undefined}
        />
      </DragArea>
    </BoardTableContext>
  );
}

/**
 * A foot includes the gap below its section. Its own part is as high as a row if the board is
 * editable, and CORNER_HEIGHT otherwise. An undefined type, from an index without a row, counts as
 * a normal row.
 */
function getEstimatedHeight(type: 'section' | 'card' | 'foot' | undefined, isEditable: boolean): number {
  if (type !== 'foot') return ROW_HEIGHT;
  return (isEditable ? ROW_HEIGHT : CORNER_HEIGHT) + SECTION_GAP;
}

/** Focuses the main control of a cell, or else of the row. */
function focusCell(list: HTMLElement | null, { rowId, column }: RowRequest): void {
  // Ids are escaped because quotes or backslashes in them would break the selector.
  const row = list?.querySelector(`[data-item-id="${CSS.escape(rowId)}"]`);
  const cell = row?.querySelector(`[data-column="${CSS.escape(column ?? '')}"]`);
  // In order of preference: the cell's marked control, its first enabled control, then the same
  // two for the row. A missing cell contributes nothing, so the search falls through to the row.
  const controls = [cell, row].flatMap((scope) => [
    scope?.querySelector<HTMLElement>('[data-row-focus]'),
    scope?.querySelector<HTMLElement>('button:enabled, input:enabled, [contenteditable]'),
  ]);
  const control = controls.find(Boolean);
  // The caller scrolls through the virtualizer, and a scroll by the browser would interfere with
  // that.
  if (control) getFieldFrame(control).focus({ preventScroll: true });
}

/** The browser doesn't scroll to a control that is partly in view, or that is under the titles. */
function revealControl({ target, currentTarget }: FocusEvent<Element>): void {
  // React passes focus events up the component tree, so they can also come from portals outside
  // this element. The :focus-visible test leaves out focus for which the browser shows no
  // indicator, typically from a click on a button.
  if (!currentTarget.contains(target) || !target.matches(':focus-visible')) return;
  target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/**
 * Tracks the rows that must stay mounted when they scroll out of view: the one that last had the focus, and those
 * whose quick-add field may hold a draft.
 */
function useRowsInUse() {
  // Only the next render reads this, which scrolling causes. A change of focus needs no render of its own.
  const [inUse] = useState(() => new Set<string>());
  // The id of the row that last had the focus, which may also be a foot.
  const focused = useRef('');
  return {
    inUse,
    onFocus({ target }: FocusEvent) {
      const id = target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
      if (id === undefined) return;
      // Feet stay in the set once focused, while another row leaves it when the focus moves on.
      // Focusing card A, foot F and then card B leaves F and B. The deletion comes before the
      // addition, so moving within one row keeps that row.
      if (!focused.current.endsWith(getFootId(''))) inUse.delete(focused.current);
      focused.current = id;
      inUse.add(id);
    },
  };
}
