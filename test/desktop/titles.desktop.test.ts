import { expect, onTestFinished, test } from 'vitest';
import {
  expectActive,
  findNewTaskPage,
  focusMainWindow,
  MAIN,
  NEW_TASK,
  startDesktop,
  startOnDesktop,
} from './startDesktop';
import type { TestDesktop } from './TestDesktop';

const PREFERENCES = 'Preferences';

/** Collects the titles that the taskbar shows. One that is corrected before the next look at it doesn't count. */
function recordTitles(desktop: TestDesktop): Set<string> {
  const titles = new Set<string>();
  let isRunning = true;
  const record = async () => {
    let previous = new Map<string, string>();
    while (isRunning) {
      const current = new Map((await desktop.listWindows()).map(({ id, title }) => [id, title]));
      for (const [id, title] of current) if (previous.get(id) === title) titles.add(title);
      previous = current;
    }
  };
  const recorded = record();
  onTestFinished(() => {
    isRunning = false;
    return recorded;
  });
  return titles;
}

test('the taskbar never shows the address of a page that is loading', async () => {
  const desktop = await startDesktop();
  const titles = recordTitles(desktop);
  const { application } = await startOnDesktop(desktop);
  await desktop.waitForTrayIcon();
  await desktop.press('ctrl+alt+a');
  // A window that is still loading would take the focus back.
  await (await findNewTaskPage(application)).locator('textarea:focus').waitFor();
  await desktop.press('Escape');
  await focusMainWindow(desktop, application);
  await desktop.press('ctrl+comma');
  await expectActive(desktop, PREFERENCES);
  await expect.poll(() => [...titles].sort()).toEqual([PREFERENCES, MAIN, NEW_TASK]);
});
