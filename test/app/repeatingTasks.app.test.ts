import { expect, test } from 'vitest';
import { button, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { clickInToast } from './userSteps';

stubMiddayTimeZone();

const WEEK = 7 * 86_400_000;

test('a repeating task goes on repeating after it was moved to a board', async () => {
  const account = await createTestAccount({});
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'kiln', spaceId: 'team', name: 'Kiln' });
  const dueDate = Date.now() + 3_600_000;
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
  await expectBoard(page, { Open: ['Fire the kiln', 'Fire the kiln'] });
  await device.pull();
  const [first = 0, second = 0] = device
    .all('card')
    .map((stored) => Date.parse(String(stored.dueDate)))
    .sort((a, b) => a - b);
  expect(second - first).toBe(WEEK);
});
