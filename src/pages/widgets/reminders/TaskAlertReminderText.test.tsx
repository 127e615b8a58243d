/*
 * Renders the reminder text for a table of tasks in English and compares the plain text. The clock
 * is fixed by passing `NOW`, and the week starts on Sunday, so the results don't depend on the day
 * of the run.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { TaskAlertReminderText } from './TaskAlertReminderText';

/**
 * Months count from zero, so 2 is March. The times are local, as is the hour in the expected
 * texts.
 */
const march = (day: number, hours = 17, minutes = 0) => new Date(2027, 2, day, hours, minutes).getTime();
const january = (day: number) => new Date(2027, 0, day, 17).getTime();
/** A Wednesday. */
const NOW = march(10, 10);
/**
 * 16 March 2027 is the third Tuesday of its month, which the "on day" case expects.
 */
const repeat = (unit: string, alert: object = {}) => ({
  dueDate: march(16),
  repeatingMethod: `TASK_REPEAT_${unit}`,
  alert,
});

// Saturday the 13th still belongs to the current week, and Sunday the 14th opens the next. The
// series from 29 January starts on a fifth Friday, so it reads "last" although 26 March is a
// fourth one. An end equal to `NOW` counts as over.
test.each<[string, object]>([
  ['Add a reminder', {}],
  ['Someday', { alert: {} }],
  ['Later today, 5pm', { dueDate: march(10) }],
  ['Later today, 5:30PM', { dueDate: march(10, 17, 30) }],
  ['This evening, 7pm', { dueDate: march(10, 19) }],
  ['Tomorrow, 5pm', { dueDate: march(11) }],
  ['Sat 5:00PM', { dueDate: march(13) }],
  ['Next week, Mar 14, 2027, 5pm', { dueDate: march(14) }],
  ['Mar 09, 2027, 5pm', { dueDate: march(9) }],
  ['Every day at 5:00PM', repeat('DAY')],
  ['Every 2 weeks on Sunday and Thursday, 5pm', repeat('WEEK', { repeatInterval: 2, repeatDays: '1000100' })],
  ['Once a month on the 16th, 5pm', repeat('MONTH')],
  ['Once a month on the 3rd Tuesday, 5pm', repeat('MONTH', { repeatMonthType: 'ON_DAY' })],
  [
    'Once a month on the last Friday, 5pm',
    { ...repeat('MONTH', { repeatMonthType: 'ON_DAY', repeatStartsOn: january(29) }), dueDate: march(26) },
  ],
  [
    'Once a month on the 31st, 5pm',
    { ...repeat('MONTH', { repeatStartsOn: january(31) }), dueDate: new Date(2027, 3, 30, 17).getTime() },
  ],
  ['Every 3 years at Mar 16, 2027, 5pm', repeat('YEAR', { repeatInterval: 3 })],
  ['Add a reminder', repeat('DAY', { repeatEndType: 'REPEAT_END_ON_DATE', repeatEndsOn: NOW })],
  ['Add a reminder', { ...repeat('DAY'), status: 'CHECKED' }],
])('renders "%s"', (text, fields) => {
  const { container } = render(
    <I18nProvider {...englishLocaleData}>
      <TaskAlertReminderText task={TaskRecord.create(fields)} now={NOW} isoWeekStartDay={IsoWeekday.SUNDAY} />
    </I18nProvider>,
  );
  expect(container.textContent).toBe(text);
});
