/*
 * Uses a text field's context menu by mouse and by keyboard, with real key presses sent through
 * the display.
 */
import { expect, test } from 'vitest';
import { createTestAccount } from '../app/startApplication';
import { expectWindows, focusMainWindow, MAIN, startBareDesktop, startOnDesktop } from './startDesktop';

test('the menu of a text field copies and pastes, and leaves the focus in the field', async () => {
  const desktop = await startBareDesktop();
  const account = await createTestAccount({ seed: 'demo' });
  const { application } = await startOnDesktop(desktop, { account });
  const { page } = application;
  await focusMainWindow(desktop, application);
  const field = page.locator('.TaskEditPaneDetails textarea').first();
  await field.click();
  const title = await field.inputValue();

  await desktop.press('ctrl+a');
  await field.click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'Copy' }).click();
  // End drops the selection, so pasting appends to the title instead of replacing it. Shift+F10
  // reaches the field only if the first menu gave the focus back.
  await desktop.press('End', 'shift+F10');
  await expect.poll(() => page.getByRole('menuitem').allTextContents()).toEqual(['Paste', 'Select all']);
  await desktop.press('Down', 'Return');
  await expect.poll(() => field.inputValue()).toBe(title + title);
  await page.getByRole('menu').waitFor({ state: 'detached' });
  await expectWindows(desktop, MAIN);
});
