/*
 * Drives the reminder menus in a real browser, from the button that opens them to the reminder
 * passed to `onUpdate`. Each test fixes the clock through `renderEditor`, clicks or types as a
 * user would, and checks the last update or that there was none. `Editor` feeds every update back
 * into its task, so a test can reopen the menu and continue from the saved state. Dates lie around
 * Wednesday, March 10, 2027, and the expected values depend on that weekday and on the hour.
 */
import { cleanup, render } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { createRepeatDays } from '../../../model/tasks/repeatDays';
import { AnalyticsProvider } from '../../analytics/AnalyticsProvider';
import { ALARM_ON } from '../../data/reminders/oneTimeReminder';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { createOneTimeReminder } from './changeReminder';
import { InlineReminders } from './InlineReminders';
import { InlineRemindersPanel } from './InlineRemindersPanel';
// Preloads the lazy dialog module, whose first load would otherwise slow down a test.
import './InlineRemindersModal';

// Unmounts the editor and its dialogs, so the page-wide queries of the next test can't find them.
afterEach(cleanup);

/**
 * Months count from 0, so 2 is March. Days past 31 roll over: `march(41)` is April 10 and
 * `march(61)` is April 30. The default hour is 5 PM, local time.
 */
const march = (day: number, hours = 17, minutes = 0) => new Date(2027, 2, day, hours, minutes).getTime();
/** A Wednesday. */
const NOW = march(10, 10);
/**
 * Late enough that the usual morning hours and 5 PM have passed, while 6:58 PM is still two
 * minutes ahead.
 */
const EVENING = march(10, 18, 56);
const SLOW = { timeout: 90_000 };
/**
 * A Thursday, which is why the weekly tests below start with that weekday selected.
 */
const TOMORROW = createOneTimeReminder(march(11));

interface EditorProps {
  fields: object;
  now: number;
  onUpdate: (reminder: object) => void;
}

function Editor({ fields, now, onUpdate }: EditorProps) {
  // `InlineReminders` sends analytics only for a task whose ID isn't `NOT_INITIALIZED_ID`, so the
  // event checks rely on a real ID here.
  const [task, setTask] = useState(() => TaskRecord.create({ id: 'a', ...fields }));
  return (
    <InlineReminders
      task={task}
      initialNow={now}
      onUpdate={(reminder) => {
        onUpdate(reminder);
        // Merging over the current task keeps its ID and title while the reminder fields are
        // replaced, as a store would do.
        setTask(TaskRecord.create({ ...task, ...reminder }));
      }}
    >
      {(controls) => (
        <>
          <InlineRemindersPanel {...controls}>{(content) => content}</InlineRemindersPanel>
          <button type="button" onClick={() => controls.setCustomOneTimeReminder()}>
            Once
          </button>
        </>
      )}
    </InlineReminders>
  );
}

function renderEditor(fields: object, now = NOW) {
  // The clock has to be set before rendering, because components read it on their first render.
  vi.setSystemTime(now);
  const onUpdate = vi.fn();
  const track = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <AnalyticsProvider analytics={{ track, getUtms: () => new Map() }}>
        <Editor fields={fields} now={now} onUpdate={onUpdate} />
        <ModalRoot />
      </AnalyticsProvider>
    </I18nProvider>,
  );
  // Keeps just the event names, in the order in which they were sent.
  return { onUpdate, getEvents: () => track.mock.calls.map(([name]) => name) };
}

/** Waits for the menu to stop sliding, because both tabs' buttons are in the DOM until then. */
async function clickButton(name: string): Promise<void> {
  await expect.poll(() => document.querySelector('.TabsReplacerContainer--isSliding'), SLOW).toBeNull();
  await button(name).click();
}

async function typeTime(text: string): Promise<void> {
  await page.getByRole('combobox', { name: 'Time' }).fill(text);
  // Enter takes the typed text into the picker. The reminder itself isn't set by it, so tests
  // still click "Set".
  await userEvent.keyboard('{Enter}');
}

test('sets a reminder to repeat every two weeks and keeps that rule when reopened', async () => {
  const { onUpdate, getEvents } = renderEditor(TOMORROW);
  await clickButton('Tomorrow, 5pm');
  await clickButton('Recurring');
  await page.getByRole('checkbox', { name: 'Weekly' }).click();
  // Monday joins Thursday, the weekday of the due date, so the rule covers both.
  await clickButton('Mo');
  await page.getByRole('combobox', { name: 'Repeat Every' }).selectOptions('2 Weeks');
  // A second click on the method that is already chosen must not reset the weekdays or the
  // interval.
  await page.getByRole('checkbox', { name: 'Weekly' }).click();
  await clickButton('Set');

  await expect.element(button(/^Every 2 weeks on Monday and Thursday/)).toBeVisible();
  // The series starts on Thursday, March 11. With a two-week interval the week of March 15 is
  // skipped, so the next occurrence is Monday, March 22.
  expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
    dueDate: march(11),
    alert: { repeatNextOccurrence: march(22) },
  });
  expect(getEvents().at(-1)).toBe('added_recurrence_weekly');

  await clickButton('Once');
  await clickButton('Recurring');
  await clickButton('Set');
  // Saving the same rule again emits nothing, so the count stays at the one call from above.
  expect(onUpdate).toHaveBeenCalledTimes(1);

  await page.getByRole('switch', { name: 'Remind me' }).click();
  // Switching the alarm off changes the alert type but keeps the rule, so the button below still
  // shows the two-week text.
  expect(onUpdate.mock.lastCall?.[0].alert).toMatchObject({ type: 'NONE', repeatInterval: 2 });

  await clickButton('Every 2 weeks on Monday and Thursday, 5pm');
  await clickButton('Delete');
  // Deleting clears the date as well as the repetition, and 0 stands for no due date.
  expect(onUpdate).toHaveBeenLastCalledWith({ alert: null, dueDate: 0, repeatingMethod: 'TASK_REPEAT_OFF' });
});

test('a recurrence can end on a picked day or after a number of occurrences', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Once');
  await clickButton('Recurring');
  await page.getByText('Task never ends', { exact: true }).click();
  // The end date offered first is the day after the start on March 11.
  await clickButton('Mar 12, 2027');
  await page.getByRole('dialog').getByText('20', { exact: true }).click();
  // This "Set" closes the date picker, and the one after it saves the series.
  await clickButton('Set');
  await expect.element(button('Mar 20, 2027')).toBeVisible();
  await clickButton('Set');
  expect(onUpdate.mock.lastCall?.[0].alert).toMatchObject({ repeatEndsOn: march(20) });

  await clickButton('Every day at 5:00PM');
  await page.getByRole('radio', { name: /number of occurrences/ }).click();
  await page.getByRole('combobox', { name: 'Ends after' }).selectOptions('3 occurrences');
  await clickButton('Set');
  // The count is stored together with an end date derived from it: a daily series from March 11
  // with 3 occurrences gets March 11 + 3 days = March 14.
  expect(onUpdate.mock.lastCall?.[0].alert).toMatchObject({
    repeatEndsAfterOccurrences: 3,
    repeatEndsOn: march(14),
  });
});

// The second case is a minute ahead of the 10:00 clock. It must stay at 10:01, although a passed
// time would be moved to 10:05. In the third case the due date must not turn into a reminder just
// because the menu was opened.
test.each([
  ['Set on an unchanged reminder', TOMORROW, ['Set']],
  ['Set on a reminder that rings in a minute', createOneTimeReminder(march(10, 10, 1)), ['Set']],
  ['Cancel on a task with a due date but no reminder', { dueDate: march(11) }, ['Cancel']],
  ['Cancel in the repeat menu', TOMORROW, ['Recurring', 'Cancel']],
])('%s changes nothing', async (_, fields, buttons) => {
  const { onUpdate } = renderEditor(fields);
  await clickButton('Once');
  for (const name of buttons) await clickButton(name);
  // Waiting for the dialog to go gives a late update the chance to arrive before the check.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(onUpdate).not.toHaveBeenCalled();
});

test('a double click only opens the next menu, whose buttons appear under the pointer', async () => {
  const { onUpdate } = renderEditor({});
  await clickButton('Once');
  await button('Recurring').dblClick();
  // The repeat menu must still be open, which shows that the second click didn't press "Set" or
  // "Cancel" in it.
  await expect.element(page.getByRole('checkbox', { name: 'Daily' })).toBeVisible();
  expect(onUpdate).not.toHaveBeenCalled();
});

test('a past reminder has its alarm switch disabled, and Set moves it to the earliest allowed time', async () => {
  const { onUpdate } = renderEditor(createOneTimeReminder(march(9)));
  await expect.element(page.getByRole('switch')).toBeDisabled();
  await clickButton('Once');
  await clickButton('Set');
  // Yesterday's 5 PM has passed at 10:00, so the result is five minutes from now, 10:05.
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(10, 10, 5));
});

// At 6:56 PM, 8:30 AM is valid for tomorrow but has passed for today, which gives 6:56 + 5 minutes
// = 7:01 PM. 6:58 PM is kept, because a time less than five minutes ahead can still ring.
test.each([
  ['8:30 AM', 'tomorrow', march(11, 8, 30)],
  ['8:30 AM', 'today', march(10, 19, 1)],
  ['6:58 PM', 'today', march(10, 18, 58)],
])('in the evening, %s and then %s is set to the right time', async (time, day, dueDate) => {
  const { onUpdate } = renderEditor({}, EVENING);
  await clickButton('Once');
  await typeTime(time);
  if (day === 'tomorrow') await page.getByRole('button', { name: 'March 11, 2027' }).click();
  await clickButton('Set');
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(dueDate);
});

test('a time that passes while the menu is open is replaced by one that can still ring', async () => {
  const { onUpdate } = renderEditor({}, EVENING);
  await clickButton('Once');
  await typeTime('6:58 PM');
  // The clock moves past the typed 6:58 PM while the menu is open. The replacement must count from
  // the moment of "Set", 6:59 + 5 minutes = 7:04 PM, and not from when the menu was opened.
  vi.setSystemTime(march(10, 18, 59));
  await clickButton('Set');
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(10, 19, 4));
});

// At 6:56 PM the picker can't simply keep today's hour. A reminder from March 9 at 8:30 AM passes
// its hour on to March 11, while a task without one gets 9:00 AM.
test.each([
  ['a reminder that has rung keeps its hour', createOneTimeReminder(march(9, 8, 30)), march(11, 8, 30)],
  ['a new reminder is set to the morning', {}, march(11, 9)],
])('when only another day is picked, %s', async (_, reminder, dueDate) => {
  const { onUpdate } = renderEditor(reminder, EVENING);
  await clickButton('Once');
  await page.getByRole('button', { name: 'March 11, 2027' }).click();
  await clickButton('Set');
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(dueDate);
});

// 7:30 AM on Wednesday, March 10 has passed, so the start moves one step of the chosen method: to
// March 11 for daily, and to Wednesday, March 17 for weekly.
test.each([
  ['Daily', march(11, 7, 30), march(12, 7, 30)],
  ['Weekly', march(17, 7, 30), march(24, 7, 30)],
])(
  'a series with the method "%s" that is set to 7:30 AM in the evening starts on its next day',
  async (method, dueDate, next) => {
    const { onUpdate } = renderEditor({}, EVENING);
    await clickButton('Once');
    await clickButton('Recurring');
    await page.getByLabelText('Starts On').click();
    await typeTime('7:30 AM');
    // Confirms the start while the method is still the default one. Choosing "Weekly" afterwards
    // must count from Wednesday again, not from the Thursday on which a daily series would start.
    await clickButton('Set');
    await page.getByRole('checkbox', { name: method }).click();
    await clickButton('Set');
    expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
      dueDate,
      alert: { repeatStartsOn: dueDate, repeatNextOccurrence: next },
    });
  },
);

test('a series keeps a passed hour that was typed before "Recurring" was chosen', async () => {
  const { onUpdate } = renderEditor({}, EVENING);
  await clickButton('Once');
  await typeTime('7:30 AM');
  await clickButton('Recurring');
  await clickButton('Set');
  // As a one-time reminder for today, the typed hour would be replaced by 7:01 PM. The series
  // keeps 7:30 AM and starts the next morning.
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(11, 7, 30));
});

test('an overdue series keeps its hour when another day is chosen', async () => {
  const repeatStartsOn = march(8, 7, 30);
  const alert = TaskAlertRecord.create({ ...ALARM_ON, repeatStartsOn });
  const repeatingMethod = TaskRepeatingMethod.TASK_REPEAT_DAY;
  // The series began on March 8 and has been due since March 9, so its hour lies in the past both
  // for its own day and for today.
  const { onUpdate } = renderEditor({ dueDate: march(9, 7, 30), alert, repeatingMethod }, EVENING);
  await clickButton('Once');
  await clickButton('Recurring');
  await page.getByLabelText('Starts On').click();
  await page.getByRole('button', { name: 'March 12, 2027' }).click();
  await clickButton('Set');
  await clickButton('Set');
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(12, 7, 30));
});

test('Enter takes a typed date, and a second Enter sets the reminder', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Once');
  const date = page.getByRole('textbox', { name: 'Date' });
  await date.fill('2027-03-20');
  await userEvent.keyboard('{Enter}');
  // The field shows an accepted date in another format, so a changed value means that the first
  // Enter has been handled. Without this wait the second Enter could come too early.
  await expect.element(date).not.toHaveValue('2027-03-20');
  expect(onUpdate).not.toHaveBeenCalled();
  await userEvent.keyboard('{Enter}');
  // Picking another day keeps the 5 PM of the existing reminder.
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(20));
});

test('a repetition starts at the time that was picked before', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Once');
  await page.getByRole('textbox', { name: 'Date' }).fill('2027-03-20');
  await userEvent.keyboard('{Enter}');
  await clickButton('Recurring');
  await clickButton('Set');
  // The day picked in the one-time menu was never saved, so it has to be carried over to the
  // repeat menu.
  expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
    dueDate: march(20),
    alert: { repeatStartsOn: march(20) },
  });
});

// The reminder rang at 9:00 and it is now 10:00. A daily series moves on to March 11, but the
// longer methods keep March 10 as their first day. For monthly, `march(10 + 31)` is April 10.
test.each([
  ['Daily', march(11, 9), march(12, 9)],
  ['Weekly', march(10, 9), march(17, 9)],
  ['Monthly', march(10, 9), march(10 + 31, 9)],
  ['Yearly', march(10, 9), new Date(2028, 2, 10, 9).getTime()],
])(
  'after a reminder has rung today, a series with the method "%s" starts on the right day',
  async (method, dueDate, next) => {
    const { onUpdate } = renderEditor(createOneTimeReminder(march(10, 9)));
    await clickButton('Once');
    await clickButton('Recurring');
    await page.getByRole('checkbox', { name: method }).click();
    await clickButton('Set');
    expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
      dueDate,
      alert: { repeatStartsOn: dueDate, repeatNextOccurrence: next },
    });
  },
);

test('another method keeps the start that was picked for the series', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Once');
  await clickButton('Recurring');
  await page.getByLabelText('Starts On').click();
  await page.getByRole('textbox', { name: 'Date' }).fill('2027-03-20');
  await userEvent.keyboard('{Enter}');
  await clickButton('Set');
  await page.getByRole('checkbox', { name: 'Monthly' }).click();
  await clickButton('Set');
  // March 20 was confirmed while the method was still daily, and switching to monthly must not put
  // March 11 back.
  expect(onUpdate.mock.lastCall?.[0].dueDate).toBe(march(20));
});

test('the weekday of a weekly series follows its start', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Once');
  await clickButton('Recurring');
  await page.getByRole('checkbox', { name: 'Weekly' }).click();
  await page.getByLabelText('Starts On').click();
  await page.getByRole('button', { name: 'March 19, 2027' }).click();
  await clickButton('Set');
  await clickButton('Set');
  // March 19 is a Friday, weekday 5. It replaces Thursday, which was selected when the series
  // still started on March 11.
  expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
    dueDate: march(19),
    alert: { repeatDays: createRepeatDays([5]) },
  });
});

test('a task still repeats after "Set" in the one-time menu if no time was picked', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Tomorrow, 5pm');
  await clickButton('Recurring');
  await clickButton('Set');
  expect(onUpdate).toHaveBeenCalledOnce();
  // The menu has to be gone before it is opened again, or the next clicks could hit the closing
  // dialog.
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await clickButton('Once');
  await clickButton('Set');
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  // The one-time menu returns the series unchanged if no time is picked, so there is no second
  // update and no question about ending it.
  expect(onUpdate).toHaveBeenCalledOnce();
});

test('a picked time ends the repetition of a task only after a question', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Tomorrow, 5pm');
  await clickButton('Recurring');
  await clickButton('Set');
  await clickButton('Once');
  await page.getByRole('textbox', { name: 'Date' }).fill('2027-03-20');
  // The first Enter takes the date, and the second submits the menu, which brings up the question.
  await userEvent.keyboard('{Enter}{Enter}');
  // A locator is resolved at each use, so this one also finds the question when it appears for the
  // second time.
  const question = page.getByRole('dialog').filter({ hasText: 'stops repeating' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(question).not.toBeInTheDocument();
  expect(onUpdate).toHaveBeenCalledOnce();
  // Cancelling the question leaves the menu open with the picked date, so "Set" asks again.
  await clickButton('Set');
  await question.getByRole('button', { name: 'OK' }).click();
  // Polls because the update follows only after the answer's promise has resolved.
  await expect.poll(() => onUpdate.mock.lastCall?.[0].repeatingMethod).toBe('TASK_REPEAT_OFF');
});

test('the focus moves into each menu and returns to the reminder on close', async () => {
  renderEditor(TOMORROW);
  // Focuses the control and presses a key instead of clicking, so the whole path is tested as a
  // keyboard user takes it.
  const pressKey = async (control: Locator, key: string) => {
    await expect.element(control).toBeVisible();
    control.element().focus();
    await userEvent.keyboard(key);
  };
  await pressKey(button('Tomorrow, 5pm'), '{Enter}');
  await expect.element(page.getByRole('textbox', { name: 'Date' })).toHaveFocus();
  // Waits until the dialog's focus lock is active, because moving on earlier would test the focus
  // during the transition.
  await expect.poll(() => document.querySelector('[data-focus-lock-disabled="false"]'), SLOW).toBeTruthy();
  await pressKey(button('Recurring'), '{Enter}');
  await expect.element(page.getByRole('checkbox', { name: 'Daily' })).toHaveFocus();

  // The first Escape only closes the list of the select.
  await pressKey(page.getByRole('combobox'), ' {Escape}');
  await expect.element(page.getByRole('combobox')).toHaveFocus();
  // With the list closed, this Escape closes the dialog, and the focus goes back to the button
  // that opened it.
  await userEvent.keyboard('{Escape}');
  await expect.element(button('Tomorrow, 5pm')).toHaveFocus();
});

test('setting a weekly rule moves the task to the first chosen weekday', async () => {
  const { onUpdate } = renderEditor(TOMORROW);
  await clickButton('Tomorrow, 5pm');
  await clickButton('Recurring');
  await page.getByRole('checkbox', { name: 'Weekly' }).click();
  // The last click turns off the weekday on which the task is due.
  for (const day of ['Mo', 'Sa', 'Th']) await clickButton(day);
  await clickButton('Set');
  // Monday and Saturday remain. Counting from Thursday, March 11, Saturday the 13th comes first
  // and Monday the 15th follows.
  expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
    dueDate: march(13),
    alert: { repeatStartsOn: march(13), repeatNextOccurrence: march(15) },
  });
});

// Both series are already past their first occurrences. The weekly one is due on March 17, so the
// occurrence of March 10 is done and must not return, although 6 PM today is still ahead. The
// monthly one started on January 31 and is due on April 30. Its next date must be May 31, not May
// 30, so the day has to come from the start of the series.
test.each([
  ['weekly', march(3), march(17), march(24)],
  // Occurrences on the last day of a month.
  ['monthly', new Date(2027, 0, 31, 17).getTime(), march(31 + 30), march(31 + 30 + 31)],
])(
  'another hour for a %s series that is under way brings back no completed task and keeps its day',
  async (method, repeatStartsOn, dueDate, next) => {
    const repeatingMethod =
      TaskRepeatingMethod[method === 'weekly' ? 'TASK_REPEAT_WEEK' : 'TASK_REPEAT_MONTH'];
    const alert = TaskAlertRecord.create({ ...ALARM_ON, repeatDays: createRepeatDays([3]), repeatStartsOn });
    const { onUpdate } = renderEditor({ dueDate, alert, repeatingMethod });
    await clickButton('Once');
    await clickButton('Recurring');
    await page.getByLabelText('Starts On').click();
    await typeTime('6:00 PM');
    await clickButton('Set');
    await clickButton('Set');
    // The hour changes from 5 PM to 6 PM, which is 3,600,000 ms, and the days must stay the same.
    const inAnHour = (time: number) => time + 3_600_000;
    expect(onUpdate.mock.lastCall?.[0]).toMatchObject({
      dueDate: inAnHour(dueDate),
      alert: { repeatNextOccurrence: inAnHour(next) },
    });
  },
);
