import { EMPTY } from '../../../base/EMPTY';
import { formatDay } from '../../data/calendar/records/localDay';
import type { MyCalendarEvent } from '../../data/calendar/records/MyCalendarEvent';

/** The items of one source. The timed ones are grouped by the day that they are drawn on, as "yyyy-MM-dd". */
export interface CalendarDays {
  readonly allDay: readonly MyCalendarEvent[];
  readonly slotted: ReadonlyMap<string, readonly MyCalendarEvent[]>;
}

/** What the views draw, in this order. */
export interface CalendarSources {
  readonly events: CalendarDays;
  readonly cards: CalendarDays;
  readonly tasks: CalendarDays;
}

export const NO_DAYS: CalendarDays = { allDay: [], slotted: new Map() };

export function getAllDayItems({ events, cards, tasks }: CalendarSources): MyCalendarEvent[] {
  return [...events.allDay, ...cards.allDay, ...tasks.allDay];
}

export function getTimedItems(days: CalendarDays, day: number): readonly MyCalendarEvent[] {
  return days.slotted.get(formatDay(day)) ?? EMPTY;
}
