/*
 * Plays the main process by broadcasting save states, and checks the notice, the dialog and the
 * answers that go back.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';

test('says that changes can’t be saved until they are, and asks before Velmo quits', async () => {
  const answers: unknown[] = [];
  const { desktop } = await renderApplication(
    { category: [{ id: 'home', name: 'Home', isDefault: true }] },
    (fake) => {
      const { send } = fake;
      fake.send = (message, ...parameters) => {
        // Collects the answers in the order of sending, while the original send still handles
        // them.
        if (message === DesktopIpcAction.SAVE_STATUS_ANSWER) answers.push(...parameters);
        send.call(fake, message, ...parameters);
      };
    },
  );
  const setStatus = (isFailing: boolean, isQuitting: boolean) =>
    act(() => desktop.broadcast(DesktopIpcAction.SAVE_STATUS_CHANGE, { isFailing, isQuitting }));
  const notice = page.getByText('can’t save your changes on this computer');

  setStatus(true, false);
  await expect.element(notice).toBeVisible();
  setStatus(true, true);
  await expect.element(page.getByRole('dialog', { name: 'Quit without saving?' })).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Cancel' })).toHaveFocus();
  await userEvent.keyboard('{Escape}');
  await page.getByRole('button', { name: 'Quit anyway' }).click();
  // Showing the dialog sends asking, Escape sends stay and the button sends quit. The dialog is
  // still there after Escape because its visibility follows the broadcast state, which hasn't
  // changed.
  expect(answers).toEqual(['asking', 'stay', 'quit']);

  setStatus(false, false);
  await expect.element(notice).not.toBeInTheDocument();
});
