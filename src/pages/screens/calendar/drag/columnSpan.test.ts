/*
 * Checks at which time an item in a day column starts after the pointer has moved up or down. Each
 * row passes through `getColumnSpan` and `moveSpan`, and the minutes are then printed as a clock
 * time with a sign.
 */
import { expect, test } from 'vitest';
import { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { getColumnSpan, moveSpan } from './columnSpan';

const HOUR = 48;

function createPart(start: string, end: string, partId: number | null): ExternalCalendarItem {
  return {
    type: 'external',
    entity: CalendarEventRecord.create({ id: 'event' }),
    startDateTime: new Date(start).getTime(),
    endDateTime: new Date(end).getTime(),
    isAllDay: false,
    meta: { color: '#000000', partId, isInReadOnlyCalendar: false },
  };
}

const meeting = createPart('2027-03-03T10:10', '2027-03-03T11:00', null);
const beforeMidnight = createPart('2027-03-03T23:00', '2027-03-04T01:00', null);
/**
 * Part 1 counts from the second day's midnight, so 23:00 becomes -60 minutes.
 */
const afterMidnight = createPart('2027-03-03T23:00', '2027-03-04T01:00', 1);

// The part after midnight runs from -60 to 60. Five hours up, it stops at -60 - 60 + 15 = -105,
// which is -1:45 and leaves a quarter visible.
test.each([
  ['a meeting at 10:10', 0, '10:10', meeting],
  ['a meeting at 10:10', -7, '10:10', meeting],
  ['a meeting at 10:10', HOUR, '11:15', meeting],
  ['a meeting at 10:10', -20 * HOUR, '0:00', meeting],
  ['a night from 23:00', 3, '23:00', beforeMidnight],
  ['the part after midnight', 3, '-1:00', afterMidnight],
  ['the part after midnight', HOUR / 2, '-0:30', afterMidnight],
  ['the part after midnight', 2 * HOUR, '1:00', afterMidnight],
  ['the part after midnight', -5 * HOUR, '-1:45', afterMidnight],
])('%s that moves down by %d pixels then starts at %s', (_, distance, expected, item) => {
  const span = getColumnSpan(item);
  const minutes = span ? moveSpan(span, distance) : Number.NaN;
  // The sign is handled apart, since rounding -30 minutes down would give hour -1.
  const [hours, rest] = [Math.floor(Math.abs(minutes) / 60), Math.abs(minutes) % 60];
  expect(`${minutes < 0 ? '-' : ''}${hours}:${String(rest).padStart(2, '0')}`).toBe(expected);
});
