/*
 * Inspects what lies outside a single board: the calendar's periods, two custom views, the dialogs
 * for new boards, the header's layers and three separate windows. The main window's inspector
 * lasts for the whole test. Each further window gets an inspector of its own, whose problems are
 * copied into the first, so one assertion covers them all.
 */
import { expect, test } from 'vitest';
import { button } from '../boardSteps';
import { stubMiddayTimeZone } from '../stubMiddayTimeZone';
import { ScreenInspector } from './ScreenInspector';
import { closeAll, sidebar, startDemo } from './startDemo';

stubMiddayTimeZone();

test('the calendar, reports, header and other windows work in both themes', async () => {
  const { account, page, desktop, inspector } = await startDemo();
  const dialog = page.getByRole('dialog').last();
  await sidebar(page).getByRole('link', { name: 'My Calendar' }).click();
  for (const period of ['Day', 'Month', 'Agenda', 'Week']) {
    await page.getByRole('combobox', { name: 'Period' }).click();
    const periods = page.getByRole('listbox', { name: 'Period' });
    await periods.getByRole('option', { name: period, exact: true }).click();
    // The same event has to appear in every period, so its text shows that the chosen one has been
    // drawn.
    await inspector.inspect(`My Calendar, ${period}`, page.getByText('Our bowls in the gallery window'));
  }
  await button(page, 'Create').click();
  await inspector.inspect('event form', dialog);
  await closeAll(page);

  for (const report of ['Finished lately', 'Hours at the kiln']) {
    await button(page, 'Custom views').click();
    await button(page, report).click();
    await inspector.inspect(report, page.getByRole('heading', { name: report }));
  }
  for (const item of ['Create a board', 'Create from templates']) {
    await button(page, 'Add new board').first().click();
    await button(page, item).click();
    await inspector.inspect(item, dialog);
    await closeAll(page);
  }
  for (const [name, content] of [
    ['Add a new list', dialog],
    ['Notifications, some unread', dialog],
    ['Search', page.locator('.AppHeaderSearchPopover')],
  ] as const) {
    await button(page, name).first().click();
    await inspector.inspect(name, content);
    // The search popover is not among the layers that closeAll counts, so it needs an Escape of
    // its own.
    await page.keyboard.press('Escape');
    await closeAll(page);
  }

  const cardId = account.device.all('card')[0]?.id;
  for (const [name, open] of Object.entries({
    // While another window has the focus, the main window hears of this only later.
    'time tracker': () => account.device.post('/me/time_trackers/start', { cardId }),
    'new task': () => desktop.clickTray(),
    preferences: () => desktop.clickTrayMenu('Preferences'),
  })) {
    // The wait for the new window begins before the action that opens it, otherwise a window that
    // opens quickly could be missed.
    const [opened] = await Promise.all([page.context().waitForEvent('page'), open()]);
    await opened.getByRole('main').waitFor();
    // Errors are noticed only from here on, since an inspector listens to a single page.
    const windowInspector = await ScreenInspector.create(opened);
    await windowInspector.inspect(name, opened.getByRole('button'));
    // Without this copy, the final assertion would miss the problems of the other windows.
    inspector.problems.push(...windowInspector.problems);
  }
  expect(inspector.problems).toEqual([]);
});
