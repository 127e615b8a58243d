import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import type { CalendarSources } from '../../widgets/calendarGrid/calendarSources';
import { getCalendarItemId } from '../../widgets/calendarGrid/items/CalendarItemActions';
import type { OpenedItem } from './MyCalendarPanes';

export function findItem(
  { events, cards, tasks }: CalendarSources,
  isWanted: (item: MyCalendarEvent) => boolean,
): MyCalendarEvent | undefined {
  return [events, cards, tasks]
    .flatMap(({ allDay, slotted }) => [allDay, ...slotted.values()].flat())
    .find(isWanted);
}

export interface CreatedItem {
  isItem: (item: MyCalendarEvent) => boolean;
  /** What had the focus before the dialog, and gets it back. */
  readonly origin: Element | null;
}

/**
 * Focuses the item that the user has edited or created in a dialog. Saving can have moved its tile, and a new event
 * has none until its provider lists it. Returns a function to call with a new item when its dialog closes.
 */
export function useSavedItemFocus(
  grid: RefObject<HTMLElement | null>,
  sources: CalendarSources,
  opened: OpenedItem | null,
  focusTile: (itemId: string) => void,
): (created: CreatedItem) => void {
  const lastOpened = useRef(opened);
  useLayoutEffect(() => {
    const closed = opened ? null : lastOpened.current;
    lastOpened.current = opened;
    const id = closed && getCalendarItemId(closed.item);
    // A deleted item leaves the focus to its neighbours.
    if (id && findItem(sources, (item) => getCalendarItemId(item) === id)) focusTile(id);
  }, [opened, sources, focusTile]);

  const [created, setCreated] = useState<CreatedItem | null>(null);
  // By now, the dialog has closed and returned the focus.
  useLayoutEffect(() => {
    if (!created) return;
    const item = findItem(sources, created.isItem);
    if (!item) {
      // After a creation with the pointer, nothing has the focus, and another tile would get it.
      if (grid.current && document.activeElement === document.body) {
        grid.current.tabIndex = -1;
        grid.current.focus({ preventScroll: true });
      }
      return;
    }
    setCreated(null);
    const { origin } = created;
    // Otherwise the user has already gone on.
    if (document.activeElement === origin && origin instanceof HTMLElement) origin.blur();
    focusTile(getCalendarItemId(item));
  }, [grid, created, sources, focusTile]);
  return setCreated;
}
