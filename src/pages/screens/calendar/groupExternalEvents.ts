/*
 * Turns the events of each account into calendar items and divides them between a list for whole
 * days and a map from a day to its timed items. Events are first parsed and filtered per account,
 * then placed one by one. Both results keep the order in which accounts and events came in,
 * because nothing is sorted by time.
 */
import { isSameDay, startOfDay } from 'date-fns';
import type { MyCalendarData, ProviderCalendarData } from '../../data/calendar/myCalendar/myCalendarData';
import type { CalendarEventRecord } from '../../data/calendar/records/CalendarEventRecord';
import { isCalendarWritable } from '../../data/calendar/records/CalendarRecord';
import { formatDay } from '../../data/calendar/records/localDay';
import type { ExternalCalendarItem } from '../../data/calendar/records/MyCalendarEvent';
import type { CalendarDays } from '../../widgets/calendarGrid/calendarSources';

const DAY = 86_400_000;

interface GroupOptions {
  /** A month draws an event that lasts past midnight once, over both of its days. */
  isMonth: boolean;
  /** For each account's ID, whether its birthdays are shown. */
  showBirthdays: ReadonlyMap<string, boolean>;
}

function createItems({ record, calendars, events }: ProviderCalendarData, { showBirthdays }: GroupOptions) {
  const byId = new Map(calendars.map((calendar) => [calendar.id, calendar]));
  // Only an explicit false hides birthdays. An account that isn't in the map shows them.
  const hasBirthdays = showBirthdays.get(record.id) !== false;
  return events.flatMap((event: CalendarEventRecord): ExternalCalendarItem[] => {
    if (event.eventType === 'birthday' && !hasBirthdays) return [];
    const calendar = byId.get(event.calendarId);
    const startDateTime = Date.parse(event.startDateTime);
    // A date that can't be parsed gives NaN, and every comparison with NaN is false. The negated
    // check below thus drops such events along with those that end before they start, whereas `end
    // < start` would let them through. An event without length stays.
    const endDateTime = Date.parse(event.endDateTime);
    // One unreadable event must not hide all others.
    if (!(endDateTime >= startDateTime)) return [];
    // Without a matching calendar, the event gets the fallback colour and isn't marked as
    // read-only.
    const meta = {
      color: calendar?.color ?? 'var(--color-act)',
      partId: null,
      isInReadOnlyCalendar: !!calendar && !isCalendarWritable(calendar),
    };
    return [{ type: 'external', entity: event, startDateTime, endDateTime, isAllDay: event.isAllDay, meta }];
  });
}

/** Arranges the events of all accounts by day. */
export function groupExternalEvents(accounts: MyCalendarData['result'], options: GroupOptions): CalendarDays {
  const allDay: ExternalCalendarItem[] = [];
  const slotted = new Map<string, ExternalCalendarItem[]>();
  const add = (item: ExternalCalendarItem, time: number) => {
    const day = formatDay(time);
    const sameDay = slotted.get(day);
    if (sameDay) sameDay.push(item);
    else slotted.set(day, [item]);
  };
  for (const item of accounts.flatMap((account) => createItems(account, options))) {
    const { startDateTime: start, endDateTime: end, meta } = item;
    const endsToday = isSameDay(start, end);
    // Exactly 24 hours is enough for the whole-day list, in a week as well.
    if (item.isAllDay || end - start >= DAY || (options.isMonth && !endsToday)) {
      allDay.push(item);
      continue;
    }
    add(item, start);
    // From 22:00 to 01:00, the item is added again under the day of its end. The copy keeps the
    // full times and differs only in `partId`. An end at 00:00 equals the start of its day and
    // adds nothing.
    if (!endsToday && end !== startOfDay(end).getTime() && meta) {
      add({ ...item, meta: { ...meta, partId: 1 } }, end);
    }
  }
  return { allDay, slotted };
}
