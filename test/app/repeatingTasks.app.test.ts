/*
 * Checks that a repeating task keeps its rhythm when it becomes a card, and that a wrong check can
 * be taken back from three places. Both tests push a task from a test device, act in the window,
 * and pull to see what the service has stored. The dates are computed from the current time, which
 * is why the whole file runs in a zone where it is about noon.
 */
import { expect, test } from 'vitest';
import { button, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { chooseInSettings, clickInToast } from './userSteps';

stubMiddayTimeZone();

const WEEK = 7 * 86_400_000;

test('a repeating task goes on repeating after it was moved to a board', async () => {
  const account = await createTestAccount({});
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'kiln', spaceId: 'team', name: 'Kiln' });
  const dueDate = Date.now() + 3_600_000;
  // `repeatDays` holds one digit for each weekday, starting with Sunday. For a Wednesday
  // `getDay()` is 3, so '1' is padded to '0001' and then to '0001000'.
  const alert = {
    type: 'OFFSET',
    offset: 0,
    repeatEndType: 'REPEAT_END_NEVER',
    repeatStartsOn: dueDate,
    repeatDays: '1'.padStart(new Date(dueDate).getDay() + 1, '0').padEnd(7, '0'),
    repeatInterval: 1,
  };
  await device.push({
    section: [{ id: 'open', boardId: 'kiln', name: 'Open', position: '8000' }],
    tag: [{ id: 'hot', boardId: 'kiln', name: 'Hot' }],
    label: [{ id: 'label', name: 'Hot' }],
    task: [
      {
        id: 'fire',
        title: 'Fire the kiln',
        categoryId: device.all('category')[0]?.id,
        dueDate,
        alert,
        repeatingMethod: 'TASK_REPEAT_WEEK',
        labels: ['label'],
      },
    ],
  });
  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1280, height: 800 });
  await button(page, 'Fire the kiln').click();
  await page.locator('.TaskFields button').nth(1).click();
  for (const name of ['Kiln', 'Open', 'Confirm']) await button(page.getByRole('dialog'), name).click();
  await clickInToast(page, 'Open task');
  await button(page, 'Mark as complete').click();
  await button(page, 'Completed').waitFor();
  await page.keyboard.press('Escape');
  // Completing the card leaves it in the section and adds the next one, so the title is there
  // twice.
  await expectBoard(page, { Open: ['Fire the kiln', 'Fire the kiln'] });
  await device.pull();
  // The zero defaults keep a missing card from passing: with one card the difference is negative,
  // with none it is 0.
  const [first = 0, second = 0] = device
    .all('card')
    .map((stored) => Date.parse(String(stored.dueDate)))
    .sort((a, b) => a - b);
  // The difference can be exact to the millisecond because the stubbed `Etc/GMT` zones have no
  // daylight saving time.
  expect(second - first).toBe(WEEK);
});

test('a wrong check of a repeating task is undone in its list, in the calendar and in the completed tasks', async () => {
  const account = await createTestAccount({});
  const { device } = account;
  // `setMinutes` returns the start of the current hour in milliseconds. At 12:34 that is 12:00, so
  // the task is due at 14:00, always more than one hour ahead.
  const dueDate = new Date().setMinutes(0, 0, 0) + 7_200_000;
  const alert = { repeatEndType: 'REPEAT_END_NEVER', repeatStartsOn: dueDate, repeatInterval: 1 };
  const categoryId = device.all('category')[0]?.id;
  const task = { id: 'plants', title: 'Water plants', categoryId, dueDate, alert };
  await device.push({ task: [{ ...task, repeatingMethod: 'TASK_REPEAT_DAY' }] });
  const entry = { id: 'entry', referencedObjectId: 'plants', referencedObjectType: 0, date: Date.now() };
  await device.push({ myDayEntry: [{ ...entry, status: 0, visibilityStatus: 0, position: '8000' }] });
  /** Waits for the statuses of the open and checked tasks, and returns when the repeating one is due. */
  const expectStatuses = async (...statuses: string[]) => {
    // The statuses are sorted, so callers list them in alphabetical order. DONE and DELETED tasks
    // are left out, which makes an undone check end with a single 'UNCHECKED'.
    await expect
      .poll(async () => {
        await device.pull();
        const tasks = device.all('task').filter(({ status }) => status !== 'DONE' && status !== 'DELETED');
        return tasks.map(({ status }) => status).sort();
      })
      .toEqual(statuses);
    return device.all('task').find(({ id }) => id === 'plants')?.dueDate;
  };

  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1280, height: 800 });
  // Clicks the checkbox that is still in the opposite state. After a check two tasks share this
  // title, and the state tells them apart.
  const check = (isChecked: boolean, item = 'li') =>
    page.locator(item, { hasText: 'Water plants' }).getByRole('checkbox', { checked: !isChecked }).click();
  await check(true);
  // The check leaves a checked task behind and moves the repeating one to a later date. Undoing it
  // must give back the exact old date.
  expect(await expectStatuses('CHECKED', 'UNCHECKED')).toBeGreaterThan(dueDate);
  await check(false);
  expect(await expectStatuses('UNCHECKED')).toBe(dueDate);

  await check(true);
  await expectStatuses('CHECKED', 'UNCHECKED');
  await page.getByRole('link', { name: 'My Calendar' }).click();
  await page.getByRole('dialog', { name: 'Connect your calendar' }).waitFor();
  await page.keyboard.press('Escape');
  await check(false, '.MyCalendarItem');
  expect(await expectStatuses('UNCHECKED')).toBe(dueDate);

  await check(true, '.MyCalendarItem');
  await expectStatuses('CHECKED', 'UNCHECKED');
  // Deleting the checked task removes it from the open ones, so the undo has to start from the
  // settings this time.
  await page.locator('.MyCalendarItem--isChecked').getByRole('button', { name: 'Delete' }).click();
  await expectStatuses('UNCHECKED');
  await chooseInSettings(page, 'Done tasks');
  await page.getByRole('checkbox', { name: 'Restore: Water plants' }).click();
  // 'UNCHECKED' was the expected status before the restore as well, so a first read can return the
  // later date. The outer poll repeats until the date is back.
  await expect.poll(() => expectStatuses('UNCHECKED')).toBe(dueDate);
  // This reads what the last `expectStatuses` pulled. A DONE task left here would mean that the
  // restore had made a copy.
  expect(device.all('task').filter(({ status }) => status === 'DONE')).toEqual([]);
  expect(device.get('myDayEntry', 'entry')).toMatchObject({ status: 0 });
});
