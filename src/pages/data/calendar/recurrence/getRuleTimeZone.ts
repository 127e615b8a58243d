import { formatZonedDay, isTimeZone } from '../records/zonedTime';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';

/**
 * Returns the time zone in which a series gets a new rule. It keeps its own, or its occurrences would shift when only
 * one of the zones changes clocks. But if the event is on another day there than for the user who has chosen the
 * rule's days, it would take place on the wrong ones.
 */
export function getRuleTimeZone(
  { timezone }: Pick<CalendarEventRecurrence, 'timezone'>,
  startDateTime: number,
  ownTimeZone: string,
): string {
  const getDay = (timeZone: string) => formatZonedDay(startDateTime, timeZone);
  return isTimeZone(timezone) && getDay(timezone) !== getDay(ownTimeZone) ? timezone : ownTimeZone;
}
