import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { DropdownOptionsModal } from './DropdownOptionsModal';

afterEach(cleanup);

const question = page.getByRole('dialog', { name: 'Are you sure?' });

test('Escape asks before it drops typed options, but not if there are none', async () => {
  const onClose = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  const value = { name: 'Glaze', options: [] };
  render(<DropdownOptionsModal isVisible value={value} onClose={onClose} onSave={() => {}} />, { wrapper });
  // The row of the first option is already there.
  await expect.element(page.getByPlaceholder('Add option')).toHaveFocus();
  await userEvent.keyboard('Celadon{Escape}');
  await expect.element(question).toBeVisible();
  await button('Cancel').last().click();
  await expect.element(question).not.toBeInTheDocument();
  await expect.element(page.getByPlaceholder('Add option')).toHaveValue('Celadon');
  expect(onClose).not.toHaveBeenCalled();

  await page.getByPlaceholder('Add option').fill('');
  await userEvent.keyboard('{Escape}');
  expect(onClose).toHaveBeenCalledOnce();
});

test('the row that waits for the first option is not kept when the page closes', async () => {
  const onPageHide = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  const props = { isVisible: true, value: { name: 'Glaze', options: [] }, onClose() {}, onSave() {} };
  render(<DropdownOptionsModal {...props} onPageHide={onPageHide} />, { wrapper });
  await expect.element(page.getByPlaceholder('Add option')).toHaveFocus();
  window.dispatchEvent(new Event('pagehide'));
  expect(onPageHide).toHaveBeenCalledWith(props.value);
});
