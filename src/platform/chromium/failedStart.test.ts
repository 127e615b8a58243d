import { expect, onTestFinished, test } from 'vitest';
import { createTestShell } from './testShell';

test.each([
  ['its bridge cannot be created', 'throw new Error("No response")', ''],
  ['one of its scripts is missing', '', '<script type="module" src="/missing.js"></script>'],
])('a page emits "crashed" once if %s', async (_, bridge, html) => {
  const { shell, pages, end } = createTestShell({ bridge });
  onTestFinished(end);
  pages.set('/page.html', `${html}<script src="/also-missing.js"></script>`);
  const window = await shell.createWindow({
    url: 'https://localhost/page.html',
    title: 'Test',
    width: 800,
    height: 600,
  });
  let crashes = 0;
  window.on('crashed', () => {
    crashes++;
  });
  await new Promise<void>((resolve) => window.on('ready-to-show', resolve));
  await expect.poll(() => crashes).toBe(1);
  expect(window.isPageCrashed).toBe(true);
});
