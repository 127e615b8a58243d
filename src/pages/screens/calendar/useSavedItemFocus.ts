import { useLayoutEffect, useRef } from 'react';
import type { EventFormPayload } from '../../data/calendar/records/EventFormPayload';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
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

interface CreatedEvent {
  readonly payload: EventFormPayload;
  /** What had the focus before the dialog, and gets it back. */
  readonly origin: Element | null;
}

/**
 * Focuses the item that the user has edited or created in a dialog. Saving can have moved its tile, and a new event
 * has none until its provider lists it. Returns a function to call with a new event.
 */
export function useSavedItemFocus(
  sources: CalendarSources,
  opened: OpenedItem | null,
  focusTile: (itemId: string) => void,
): (created: CreatedEvent) => void {
  const lastOpened = useRef(opened);
  useLayoutEffect(() => {
    const closed = opened ? null : lastOpened.current;
    lastOpened.current = opened;
    const id = closed && getCalendarItemId(closed.item);
    // A deleted item leaves the focus to its neighbours.
    if (id && findItem(sources, (item) => getCalendarItemId(item) === id)) focusTile(id);
  }, [opened, sources, focusTile]);

  const created = useRef<CreatedEvent | null>(null);
  const focusCreated = useStableCallback(() => {
    if (!created.current) return;
    const { payload, origin } = created.current;
    const item = findItem(
      sources,
      ({ type, entity, startDateTime }) =>
        type === 'external' && entity.summary === payload.summary && startDateTime === payload.startDateTime,
    );
    if (!item) return;
    created.current = null;
    // Otherwise the user has already gone on.
    if (document.activeElement === origin && origin instanceof HTMLElement) origin.blur();
    focusTile(getCalendarItemId(item));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the new event arrives with other sources.
  useLayoutEffect(focusCreated, [focusCreated, sources]);
  return useStableCallback((event) => {
    created.current = event;
    focusCreated();
  });
}
