/*
 * Checks which reminders of a card are still to ring, and in which order. Each case writes its
 * reminders as `type:value` words separated by spaces and expects the remaining values in the same
 * notation. The clock stands at 10:00 on March 10, 2027.
 */
import { expect, test } from 'vitest';
import type { CardReminder } from '../../../model/records/CardReminder';
import { getFutureReminders } from './cardReminders';

const now = new Date(2027, 2, 10, 10).getTime();
const day = (date: number) => ({ date: new Date(2027, 2, date).getTime(), hasTime: false });
const noon = (date: number) => ({ date: new Date(2027, 2, date, 12).getTime(), hasTime: true });

// For a due date at noon on March 10, one hour before is 11:00 and still ahead, but three hours
// before is 09:00 and has passed. Likewise, one day before a start on March 11 is midnight on
// March 10, which is over.
test.each([
  [
    'the closest comes first',
    null,
    noon(12),
    'preset:oneDayBefore customRelative:2_hours preset:onTime',
    'onTime 2_hours oneDayBefore',
  ],
  ['past ones are left out', null, noon(10), 'preset:oneHourBefore customRelative:3_hours', 'oneHourBefore'],
  ['a whole-day preset needs a date without a time', null, noon(12), 'preset:sameDayInMorning', ''],
  ['a timed preset needs a time', null, day(12), 'preset:onTime customRelative:1_days', '1_days'],
  [
    'start reminders count from the start date',
    day(11),
    noon(20),
    'presetFromStartDate:sameDayInMorning customRelativeFromStartDate:1_days',
    'sameDayInMorning',
  ],
  ['start reminders need a start date', null, day(20), 'presetFromStartDate:sameDayInMorning', ''],
  ['start reminders also need a due date', day(20), null, 'presetFromStartDate:sameDayInMorning', ''],
  [
    'unknown and malformed ones are ignored',
    day(20),
    day(22),
    'geo:home presetFromStartDate:noon customRelative:NaN_days customRelative:2_moons',
    '',
  ],
])('future reminders: %s', (_, startDate, dueDate, stored, expected) => {
  const userReminders = stored.split(' ').map((id) => {
    const [type, value] = id.split(':');
    return { id, type, value } as CardReminder;
  });
  const future = getFutureReminders({ startDate, dueDate, userReminders, now });
  expect(future.map(({ value }) => value).join(' ')).toBe(expected);
});
