/*
 * Renders the day's entries as rows of a fixed pitch, of which only those near the viewport are
 * mounted. The entries pass through useMyDayList, then through moveEntry, which previews a running
 * drag, and the resulting rows feed the keyboard navigation and the rendering. Edits are computed
 * from the full entries instead, because the rows may be a preview. Margins and a minimum height
 * stand in for the rows that are left out, so positions and the scroll height stay right.
 */
import { useDraggable } from '@dnd-kit/core';
import {
  type CSSProperties,
  type KeyboardEvent,
  memo,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
} from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayEntryStatus } from '../../../../model/enums/MyDayEntryStatus';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { getRepositionEdits, isEntryMovable } from '../../../data/myDay/myDayEntryEdits';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { useSyncUpdateMyDayEntries } from '../../../data/myDay/useSyncUpdateMyDayEntries';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../kit/drag/scrollNearEdges';
import { announce } from '../../../kit/utils/announce';
import { classNames } from '../../../kit/utils/classNames';
import { type MyDayDragItem, useMyDayDrag } from '../drag/MyDayDragContext';
import { getRowId, useRovingRows } from '../useRovingRows';
import { ROW_PITCH, useGlidingRow, useRenderedRange } from './entryLayout';
import { MyDayEmptyState } from './MyDayEmptyState';
import { MyDayEntryRow } from './MyDayEntryRow';
import { MyDayPanes } from './MyDayPanes';
import { MyDayListContext, useMyDayList } from './useMyDayList';
import './MyDayEntries.css';

type Entries = readonly MyDayEntryRecord[];

/** The virtualised list of today's entries. Alt+Up and Alt+Down move the focused entry. */
export function MyDayEntries({ entries }: { entries: Entries }) {
  const { formatMessage } = useI18n();
  const label = formatMessage('_.tasks.page-title.myday');
  const { drag } = useMyDayDrag();
  const { isSideBarOpen } = useMyDaySidebarOpenState();
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  const { shown, listProps, actions, externalEntry, deselectExternal } = useMyDayList(entries, drag !== null);
  // Stays undefined while a suggestion or shortcut is dragged, so the list shows no preview then.
  const draggedId = drag?.item.type === 'myDayEntry' ? drag.item.model.id : undefined;
  const overId = drag?.overId;
  const rows = useMemo(() => moveEntry(shown, draggedId, overId), [shown, draggedId, overId]);
  const ids = useMemo(() => rows.map(({ id }) => id), [rows]);
  const { currentId, focusRow, listProps: rowProps } = useRovingRows(ids);
  const scroller = useRef<HTMLDivElement>(null);
  const [first, last] = useRenderedRange(scroller);

  // Holds the list of the last effect run. It starts as the first list, so mounting doesn't scroll
  // to anything.
  const previous = useRef(shown);
  const countChecked = (list: Entries) =>
    list.filter(({ status }) => status === MyDayEntryStatus.CHECKED).length;
  // True only in a render whose list has more checked entries than the previous one. The effect
  // below then updates the ref, so the next render ends the pause.
  const isJustChecked = countChecked(shown) > countChecked(previous.current);
  useEffect(() => {
    // The old ids must be read before the ref is overwritten, or no entry would ever count as
    // added.
    const known = new Set(previous.current.map(({ id }) => id));
    previous.current = shown;
    const added = shown.findIndex(({ id }) => !known.has(id));
    if (added !== -1 && scroller.current) revealRow(scroller.current, added);
  }, [shown]);

  // Replaces the handler that is spread from rowProps, so it has to call that one first or the
  // arrow keys would no longer move between rows.
  const handleKeyDown = (event: KeyboardEvent) => {
    rowProps.onKeyDown(event);
    // An event from outside a row gives index -1, which finds no entry and ends the handler.
    const index = ids.indexOf(getRowId(event.target) ?? '');
    const entry = rows[index];
    if (!entry || !event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    // Looks for the nearest movable entry in that direction and skips fixed ones. In A, fixed, B,
    // moving A down targets B, and position 3 is announced.
    const over =
      event.key === 'ArrowUp'
        ? rows.slice(0, index).findLast(isEntryMovable)
        : rows.slice(index + 1).find(isEntryMovable);
    if (!over || !isEntryMovable(entry)) return;
    updateMyDayEntries(getRepositionEdits(entries, entry.id, over.id));
    // The focus is requested again because the row changes its place in the list.
    focusRow(entry.id);
    announce(`${label}: ${rows.indexOf(over) + 1}`);
  };

  // The current row stays mounted outside the range to keep the focus and the tab stop, and the
  // dragged row to keep its drag alive. With a range of 10 to 20 and the current row at 2, the
  // skipped counts are 2 for row 2, 7 for row 10 and 0 for row 11.
  const rendered = [...rows.entries()].filter(
    ([index, { id }]) => (index >= first && index <= last) || id === currentId || id === draggedId,
  );
  return (
    <div
      {...listProps}
      ref={scroller}
      className={classNames(
        'MyDayEntries',
        // Open suggestions are where the thumbnail is.
        !isSideBarOpen && 'MyDayEntries--isBelowFilm',
        SCROLLABLE_CONTAINER_CLASSNAME,
      )}
      style={{ '--row-pitch': `${ROW_PITCH}px` } as CSSProperties}
    >
      <MyDayListContext value={actions}>
        <ul
          {...rowProps}
          className="MyDayEntries__list"
          aria-label={label}
          style={{ minBlockSize: rows.length * ROW_PITCH }}
          onKeyDown={handleKeyDown}
        >
          {rendered.map(([index, model], place) => (
            <MyDaySortableEntry
              key={model.id}
              model={model}
              index={index}
              count={rows.length}
              skippedRows={index - (rendered[place - 1]?.[0] ?? -1) - 1}
              isTabStop={model.id === currentId}
              isMovePaused={isJustChecked}
            />
          ))}
        </ul>
      </MyDayListContext>
      {rows.length === 0 && !drag && <MyDayEmptyState />}
      <MyDayPanes externalEntry={externalEntry} onCloseExternal={deselectExternal} />
    </div>
  );
}

/** Previews a drop by showing the dragged entry in the place of the entry under the pointer. */
function moveEntry(entries: Entries, id: string | undefined, overId: string | null | undefined): Entries {
  const moved = entries.find((entry) => entry.id === id);
  const index = entries.findIndex((entry) => entry.id === overId);
  // Returns the same array when there is nothing to preview, so that the memoised values built on
  // it don't change.
  if (!moved || index === -1) return entries;
  // The index is measured before the removal. In a, b, c, d, dragging a over c gives b, c, a, d,
  // and dragging d over b gives a, d, b, c.
  return entries.filter((entry) => entry !== moved).toSpliced(index, 0, moved);
}

/**
 * Scrolls only if the row isn't fully visible, and aligns it with the bottom edge. For example,
 * with a pitch of 60 and a height of 400, row 10 ends at 660, so the list scrolls to 260. A
 * negative target ends at the top.
 */
function revealRow(scroller: HTMLElement, index: number): void {
  const top = index * ROW_PITCH;
  const { scrollTop, clientHeight } = scroller;
  if (top < scrollTop || top + ROW_PITCH > scrollTop + clientHeight) {
    scroller.scrollTo({ top: top + ROW_PITCH - clientHeight, behavior: 'smooth' });
  }
}

interface MyDaySortableEntryProps {
  model: MyDayEntryRecord;
  index: number;
  count: number;
  /** How many rows directly above this one are not rendered. */
  skippedRows: number;
  isTabStop: boolean;
  isMovePaused: boolean;
}

/**
 * Memoised so that a scroll or a drag step renders only the rows whose props have changed.
 */
const MyDaySortableEntry = memo(function MyDaySortableEntry({
  model,
  index,
  count,
  skippedRows,
  isTabStop,
  isMovePaused,
}: MyDaySortableEntryProps) {
  const row = useGlidingRow(index, isMovePaused);
  const { setNodeRef, listeners, isDragging } = useDraggable({
    id: model.id,
    data: { type: 'myDayEntry', model } satisfies MyDayDragItem,
    disabled: !isEntryMovable(model),
  });
  // The element takes a single ref, which the gliding hook owns, so the node is handed to the drag
  // library here.
  useLayoutEffect(() => setNodeRef(row.current), [row, setNodeRef]);
  return (
    <li
      {...listeners}
      ref={row}
      className="MyDayEntries__row"
      data-item-id={model.id}
      aria-posinset={index + 1}
      aria-setsize={count}
      style={{ marginBlockStart: skippedRows * ROW_PITCH }}
    >
      <MyDayEntryRow model={model} isDragging={isDragging} isTabStop={isTabStop} />
    </li>
  );
});
