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

/** How often in a row a title must be seen to count. On a busy machine, it takes a moment to correct one. */
const LOOKS = 6;

/** Collects the titles that the taskbar shows for longer than a moment. */
function recordTitles(desktop: TestDesktop): Set<string> {
  const titles = new Set<string>();
  let isRunning = true;
  const record = async () => {
    let looks = new Map<string, number>();
    while (isRunning) {
      const seen = (await desktop.listWindows()).map(({ id, title }) => ({ title, key: `${id} ${title}` }));
      looks = new Map(seen.map(({ key }) => [key, (looks.get(key) ?? 0) + 1]));
      for (const { key, title } of seen) if (looks.get(key) === LOOKS) titles.add(title);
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
