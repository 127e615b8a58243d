/*
 * Checks in a browser that a half-typed task survives an update of the user's details. `PageState`
 * keys its provider by user ID, so a change of e-mail alone must leave the text field mounted.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../test/pages/renderApplication';
import { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';

test('a new e-mail address leaves what the user is typing in place', async () => {
  const { desktop } = await renderApplication({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
  });
  await page.getByRole('button', { name: 'Add Task' }).first().click();
  const field = page.getByRole('textbox', { name: 'Add Task' });
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard('Buy');
  desktop.userDetails = UserDetailsRecord.create({ ...desktop.userDetails, email: 'new@example.com' });
  await act(async () => desktop.emitAuthEvent('userDetailsUpdate'));
  // The field is not focused again, so these keys arrive only if it kept its focus.
  await userEvent.keyboard(' milk');
  await expect.element(field).toHaveTextContent('Buy milk');
});
