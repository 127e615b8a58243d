/*
 * Shows a searchable panel of undated items under group headings and renders only the rows near
 * the visible part. The entries are filtered by the search text, put in a held order, flattened
 * into rows and then positioned by the virtualizer. The panel's list element is both the scroll
 * container and the drop target, and the rows wait until it exists.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { useAtomValue } from 'jotai';
import { List } from 'lucide-react';
import { memo, useCallback, useMemo, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import {
  calendarItemsAssignedToMeState,
  type UndatedItem,
} from '../../../data/calendar/myCalendar/localItems';
import { useFindTickedCard } from '../../../data/cards/useFindTickedCard';
import { useFindTickedTask } from '../../../data/tasks/useFindTickedTask';
import { useHeldOrder } from '../../../kit/lists/useHeldOrder';
import { normalizeText } from '../../../kit/utils/normalizeText';
import { BoardEmoji } from '../../../widgets/boardIcon/BoardName';
import { CalendarSidePanel } from '../../../widgets/calendarGrid/CalendarSidePanel';
import { getDropTargetProps } from '../../../widgets/calendarGrid/dropTargets';
import { getCalendarItemId } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import { MyCalendarSidebarItem } from './MyCalendarSidebarItem';
import './MyCalendarSidebar.css';

/**
 * A row is either a heading or an item, and rendering tells them apart by whether `group` is
 * present. An item's row must therefore not carry its group.
 */
type Row = { readonly id: string } & (
  | { readonly group: UndatedItem['group'] }
  | { readonly item: UndatedItem['item'] }
);

interface Entry extends UndatedItem {
  readonly id: string;
}

/** Puts each group's heading before its items. Groups are in the order of their first item. */
function createRows(entries: readonly Entry[]): Row[] {
  // A Map keeps the order in which keys were first set, so the entries of a group needn't be
  // adjacent. A1, B1, A2 becomes A, A1, A2, B, B1.
  const groups = new Map<string, Row[]>();
  for (const { id, group, item } of entries) {
    // A heading is only created together with the first item of its group, so there is none
    // without items.
    const rows = groups.get(group.id) ?? [{ id: group.id, group }];
    rows.push({ id, item });
    groups.set(group.id, rows);
  }
  return [...groups.values()].flat();
}

/**
 * `text` must already be normalized, since only the name is normalized here.
 */
function matches({ item }: UndatedItem, text: string): boolean {
  const name = item.type === 'task' ? item.entity.title : item.entity.name;
  return normalizeText(name).includes(text);
}

interface MyCalendarSidebarProps {
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  /** Whether an item that would lose its date is being dragged over the panel. */
  isOver: boolean;
}

/** The open tasks and cards without a date, from where they can be dragged into the calendar. */
export const MyCalendarSidebar = memo(function MyCalendarSidebar(props: MyCalendarSidebarProps) {
  const { formatMessage } = useI18n();
  const [text, setText] = useState('');
  const all = useAtomValue(calendarItemsAssignedToMeState);
  const entries = useMemo(() => {
    const query = normalizeText(text);
    // An empty query returns `all` itself and not a copy, so the memoized steps in `Rows` needn't
    // run again.
    return query === '' ? all : all.filter((entry) => matches(entry, query));
  }, [all, text]);
  // The element is kept in state and not in a ref, because its arrival has to cause another
  // render: only then can `Rows` get its scroll container.
  const [list, setList] = useState<HTMLDivElement | null>(null);
  // The callback must stay the same between renders. React calls a new ref function with null for
  // the old one and then with the element, and as each call sets state, that could render without
  // end. With null there is nothing to mark, and the rows disappear.
  const dropRef = useCallback((element: HTMLDivElement | null) => {
    for (const [name, value] of Object.entries(getDropTargetProps('sidebar'))) {
      element?.setAttribute(name, String(value));
    }
    setList(element);
  }, []);
  return (
    <CalendarSidePanel
      {...props}
      title={formatMessage('CalendarSidebar.noDueDate')}
      count={entries.length}
      searchText={text}
      onSearchTextChange={setText}
      dropRef={dropRef}
      isEmpty={entries.length === 0}
    >
      {entries.length === 0 ? (
        <p className="MyCalendarSidebar__empty">{formatMessage('_.calendar.sidebar.noSuggestions')}</p>
      ) : (
        list && <Rows entries={entries} list={list} />
      )}
    </CalendarSidePanel>
  );
});

/**
 * This is a component of its own so that the virtualizer is only set up once there is a list
 * element to scroll.
 */
function Rows({ entries, list }: { entries: readonly UndatedItem[]; list: HTMLDivElement }) {
  const withIds = useMemo(
    () => entries.map((entry): Entry => ({ ...entry, id: getCalendarItemId(entry.item) })),
    [entries],
  );
  const { shown, listProps } = useHeldOrder(withIds, { find: useFindTickedEntry() });
  // Rows are built from the held order and not from the entries, as a completed item is only found
  // in the former.
  const rows = useMemo(() => createRows(shown), [shown]);
  const virtualizer = useVirtualizer({
    count: rows.length,
    getScrollElement: () => list,
    // 44 pixels is only a first guess. Once a row is mounted, `measureElement` reads its real
    // height and finds its index through `data-index`.
    estimateSize: () => 44,
    // With IDs as keys, a measured height stays with its item when rows are inserted or removed
    // above it. The index is only a fallback for a row that doesn't exist.
    getItemKey: (index) => rows[index]?.id ?? index,
    overscan: 8,
  });
  // The list has the height of all rows together, so the scrollbar is right although few are
  // mounted. Each mounted row is moved to its own offset.
  return (
    <ul {...listProps} className="MyCalendarSidebar" style={{ blockSize: virtualizer.getTotalSize() }}>
      {virtualizer.getVirtualItems().map(({ key, index, start }) => {
        const row = rows[index];
        return (
          row && (
            <li
              key={key}
              ref={virtualizer.measureElement}
              data-index={index}
              data-item-id={row.id}
              style={{ transform: `translateY(${start}px)` }}
            >
              {'group' in row ? (
                <GroupHeading group={row.group} />
              ) : (
                <MyCalendarSidebarItem item={row.item} />
              )}
            </li>
          )
        );
      })}
    </ul>
  );
}

/** A completed item is no longer among the entries, but keeps its place for a while. */
function useFindTickedEntry(): (before: Entry) => Entry | undefined {
  const findTask = useFindTickedTask();
  const findCard = useFindTickedCard();
  // Returns a copy with the entity that was found, or undefined if there is none. ID and group
  // come from the earlier entry, so the item stays under the same heading. The callback only
  // changes with the two finders.
  return useCallback(
    (before) => {
      const { item } = before;
      if (item.type === 'task') {
        const entity = findTask(item.entity);
        return entity && { ...before, item: { ...item, entity } };
      }
      const entity = findCard(item.entity);
      return entity && { ...before, item: { ...item, entity } };
    },
    [findTask, findCard],
  );
}

/**
 * A board shows its own emoji, any other group the same list icon, which screen readers skip.
 * `dir="auto"` lets the name's own script decide its direction, whatever the language of the
 * interface.
 */
function GroupHeading({ group }: { group: UndatedItem['group'] }) {
  return (
    <h3 className="MyCalendarSidebar__heading">
      {group.type === 'board' ? <BoardEmoji board={group} /> : <List className="u-small-icon" aria-hidden />}
      <span className="u-cut" dir="auto" data-private="lipsum">
        {group.name}
      </span>
    </h3>
  );
}
