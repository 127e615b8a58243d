/*
 * Checks the reminder rules with fixed times: the preset times, the category of a due date and the
 * way a series starts, moves, ends and compares with another. Times are passed in as arguments, so
 * no result depends on the real clock. The series tests hand a plain object to `ReminderUtils2`,
 * whose functions change it in place, and then inspect that same object.
 */
import { format } from 'date-fns';
import { expect, test } from 'vitest';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { getTaskReminderCategory } from './getTaskReminderCategory';
import { OneTimeReminderPickerTimes } from './OneTimeReminderPickerTimes';
import { ReminderUtils2 } from './ReminderUtils2';
import type { TaskReminder } from './TaskReminder';

const { MONDAY, SUNDAY } = IsoWeekday;

/** Parses "DD HH:mm" as a local time in January 2027. The 4th is a Monday. */
const at = (text: string) => new Date(`2027-01-${text.replace(' ', 'T')}`).getTime();

// The four expected values are later today, this evening, tomorrow and next week, with false for a
// preset that isn't offered. Later today disappears at 15:00 sharp and this evening at 18:00. On
// Sunday the 3rd with weeks from Monday, tomorrow and next week are the same time.
test.each([
  ['03 10:45', MONDAY, ['03 13:00', '03 18:00', '04 09:00', '04 09:00']],
  ['04 14:59', MONDAY, ['04 17:00', '04 18:00', '05 09:00', '11 09:00']],
  ['04 15:00', SUNDAY, [false, '04 18:00', '05 09:00', '10 09:00']],
  ['04 18:00', MONDAY, [false, false, '05 09:00', '11 09:00']],
])('at %s, with weeks starting on day %i, the presets are %j', (now, isoWeekStartDay, expected) => {
  const times = new OneTimeReminderPickerTimes({ now: at(now), isoWeekStartDay });
  const offered = [
    times.isLaterTodayVisible && times.laterTodayTimestamp,
    times.isThisEveningVisible && times.thisEveningTimestamp,
    times.tomorrowTimestamp,
    times.nextWeekTimestamp,
  ];
  // A hidden preset stays false here, since only timestamps are formatted.
  expect(offered.map((time) => time && format(time, 'dd HH:mm'))).toEqual(expected);
});

// The current time is 17:00:10, so a due date at 17:00:50 is still ahead but already counts as
// overdue: the minute decides, not the second. The other rows are the first or last minute of
// their category, with weeks that start on Monday.
test.each([
  ['04 17:00:50', 'OVERDUE'],
  ['04 17:01', 'LATER_TODAY'],
  ['04 18:00', 'THIS_EVENING'],
  ['05 00:00', 'TOMORROW'],
  ['10 23:59', 'THIS_WEEK'],
  ['11 00:00', 'NEXT_WEEK'],
  ['18 00:00', 'FUTURE'],
])('on Monday at 17:00, classifies the due date %s as %s', (dueDate, category) => {
  expect(getTaskReminderCategory(at(dueDate), MONDAY, at('04 17:00:10'))).toBe(category);
});

const now = at('04 08:00');
type Change = (reminder: TaskReminder) => void;
const once: Change = (reminder) => ReminderUtils2.setOneTimeReminder(reminder, at('05 09:00'));
const someday: Change = (reminder) => ReminderUtils2.setOneTimeReminder(reminder, null);
/**
 * Passes no start, so the default applies: without a due date, a series set up at 08:00 starts at
 * 09:00 on Monday the 4th.
 */
const weekly: Change = (reminder) => ReminderUtils2.initializeRepeatReminderWeekly(reminder, now);

test('a new series of a task that was written in My Day begins today, at a full hour', () => {
  const reminder = {
    dueDate: at('04 07:13'),
    alert: null,
    repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF,
  };
  // The due date of 07:13 has passed and has no alarm, so the start is the next full hour after
  // 08:00 and not 07:13 on a later day.
  weekly(reminder);
  expect(reminder.dueDate).toBe(at('04 09:00'));
});

test('a new series of three days whose hour has passed today still has three occurrences', () => {
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  ReminderUtils2.initializeRepeatReminderDaily(reminder, now, at('04 07:30'));
  ReminderUtils2.setAlertRepeatEndsOn(reminder, now, {
    repeatEndType: TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES,
    repeatEndsAfterOccurrences: 3,
    repeatEndsOn: null,
  });
  // The series hasn't got past its first day, so its start moves from the 4th to the 5th together
  // with the due date. The three occurrences are then the 5th, 6th and 7th.
  ReminderUtils2.moveToUpcomingOccurrence(reminder, now);
  // The end is where a fourth occurrence would be.
  expect(reminder).toMatchObject({ dueDate: at('05 07:30'), alert: { repeatEndsOn: at('08 07:30') } });
});

test('a series whose start moves beyond its last day still repeats', () => {
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  ReminderUtils2.initializeRepeatReminderWeekly(reminder, now, at('05 07:30'));
  ReminderUtils2.setAlertRepeatEndsOn(reminder, now, {
    repeatEndType: TaskAlertRepeatEndType.REPEAT_END_ON_DATE,
    repeatEndsAfterOccurrences: null,
    repeatEndsOn: at('12 07:30'),
  });
  // The new start on the 19th lies after the end on the 12th. The end has to move too, here to one
  // week after the new start, or no occurrence would follow.
  ReminderUtils2.setAlertRepeatStartsOn(reminder, at('19 07:30'), now);
  expect(reminder).toMatchObject({ dueDate: at('19 07:30'), alert: { repeatEndsOn: at('26 07:30') } });
});

test('a monthly series that is under way keeps its day of the month when its due date has passed', () => {
  const january31 = at('31 07:30');
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  ReminderUtils2.initializeRepeatReminderMonthly(reminder, now, january31);
  // Moves only the due date, to 31 March, while the series still starts on 31 January. That
  // difference in days is what marks it as under way.
  Object.assign(reminder, { dueDate: new Date(2027, 2, 31, 7, 30).getTime() });
  ReminderUtils2.moveToUpcomingOccurrence(reminder, new Date(2027, 2, 31, 19).getTime());
  // April has no 31st, so the task is due on the 30th. Because the start stays on 31 January, the
  // occurrence after that is 31 May; a start moved to 30 April would give 30 May.
  expect(reminder).toMatchObject({
    dueDate: new Date(2027, 3, 30, 7, 30).getTime(),
    alert: { repeatStartsOn: january31, repeatNextOccurrence: new Date(2027, 4, 31, 7, 30).getTime() },
  });
});

test.each<[string, Change, Change, boolean]>([
  ['turning off the alarm of a one-time reminder', once, ReminderUtils2.setAlarmOff, false],
  ['turning on the alarm of a Someday reminder', someday, ReminderUtils2.setAlarmOn, true],
  ['turning off the alarm of a series', weekly, ReminderUtils2.setAlarmOff, true],
  [
    'changing the weekday',
    weekly,
    (reminder) => ReminderUtils2.setAlertRepeatDays(reminder, '0010000', now),
    false,
  ],
])('compares a reminder before and after %s', (_case, start, change, isSame) => {
  const before = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  start(before);
  // The copy is shallow, so both reminders share one alert. This works only because the setters
  // replace the alert instead of mutating it.
  const after = { ...before };
  change(after);
  // Makes sure that the change did something, so that an expected true can't come from two
  // identical alerts.
  expect(after.alert).not.toEqual(before.alert);
  expect(ReminderUtils2.areRemindersEqual(before, after)).toBe(isSame);
});
