/*
 * Shared start and cleanup for the tests of the screens. The inspector is created only once the
 * main area is visible, because it works on the loaded document.
 */
import type { Page } from 'playwright';
import { expect } from 'vitest';
import { createTestAccount, startApplication } from '../startApplication';
import { ScreenInspector } from './ScreenInspector';

export const sidebar = (page: Page) => page.locator('.AppSidebar');

/** Closes the open dialogs, menus and drawers, one with each Escape. */
export async function closeAll(page: Page): Promise<void> {
  // Each round counts before it presses Escape, so two layers give 2, 1 and 0. With nothing open,
  // no key is pressed.
  await expect
    .poll(
      async () => {
        const count = await page.locator('.DropdownMenu, .Drawer, [role="dialog"]').count();
        if (count > 0) await page.keyboard.press('Escape');
        return count;
      },
      { timeout: 90_000 },
    )
    .toBe(0);
}

/** Starts the application with the demo data. */
export async function startDemo() {
  const account = await createTestAccount({ seed: 'demo' });
  const application = await startApplication({ account });
  const { page } = application;
  await page.getByRole('main').waitFor();
  return { ...application, account, page, inspector: await ScreenInspector.create(page) };
}
