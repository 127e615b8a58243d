/*
 * Cuts three sources down to an interval and swaps whatever equals its counterpart in the last
 * result for that older object. This works from the inside out: items, the list of a day, a
 * source, then all sources, and a level returns its old object only if everything below it was
 * reused. Reuse carries on from call to call only if the previous result is passed as `last`.
 */
import { isEqual } from 'es-toolkit';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { EMPTY } from '../../../base/EMPTY';
import { formatDay } from '../../data/calendar/records/localDay';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';
import type { CalendarDays, CalendarSources } from '../../widgets/calendarGrid/calendarSources';
import type { TimeInterval } from '../../widgets/calendarGrid/dayLayout';
import { getCalendarItemId } from '../../widgets/calendarGrid/items/CalendarItemActions';

/** Leaves out what lies outside the interval. */
function selectDays(
  { allDay, slotted }: CalendarDays,
  { startDateTime, endDateTime }: TimeInterval,
): CalendarDays {
  // Days are compared as strings, which matches their order in time for keys such as "2027-03-08".
  // The days of both ends are included.
  const [first, last] = [formatDay(startDateTime), formatDay(endDateTime)];
  return {
    allDay: allDay.filter((item) => item.startDateTime <= endDateTime && item.endDateTime >= startDateTime),
    slotted: new Map([...slotted].filter(([day]) => day >= first && day <= last)),
  };
}

function reuseItems(
  items: readonly MyCalendarEvent[],
  last: readonly MyCalendarEvent[],
): readonly MyCalendarEvent[] {
  if (areArraysShallowEqual(items, last)) return last;
  // Items are matched by ID and not by position, so a moved item keeps its identity although its
  // list becomes a new one.
  const lastById = new Map(last.map((item) => [getCalendarItemId(item), item]));
  const reused = items.map((item) => {
    const known = lastById.get(getCalendarItemId(item));
    return known && isEqual(known, item) ? known : item;
  });
  // The check at the top spares the deep comparison when the items are the very same objects. This
  // one catches a list that was read anew but turned out equal.
  return areArraysShallowEqual(reused, last) ? last : reused;
}

function reuseDays(days: CalendarDays, last: CalendarDays): CalendarDays {
  const allDay = reuseItems(days.allDay, last.allDay);
  const slotted = new Map(
    Array.from(days.slotted, ([day, items]) => [day, reuseItems(items, last.slotted.get(day) ?? EMPTY)]),
  );
  // The sizes must be compared as well, because `every` only visits the new days. If two days
  // shrink to one unchanged day, it would still be true.
  const isUnchanged =
    allDay === last.allDay &&
    slotted.size === last.slotted.size &&
    [...slotted].every(([day, items]) => items === last.slotted.get(day));
  return isUnchanged ? last : { allDay, slotted };
}

/**
 * Returns what the calendar shows in the interval. Whatever equals its counterpart in `last` keeps its identity, so
 * that a change renders only the tiles that it concerns. Every reading of a calendar creates all its events anew.
 */
export function reuseUnchangedItems(
  sources: CalendarSources,
  last: CalendarSources,
  interval: TimeInterval,
): CalendarSources {
  // The interval is applied before the comparison, so a change outside it can't give anything a
  // new identity.
  const reuse = (name: keyof CalendarSources) => reuseDays(selectDays(sources[name], interval), last[name]);
  const [events, cards, tasks] = [reuse('events'), reuse('cards'), reuse('tasks')];
  const isUnchanged = events === last.events && cards === last.cards && tasks === last.tasks;
  return isUnchanged ? last : { events, cards, tasks };
}
