/*
 * Runs the options modal in a real browser and checks what becomes of its draft when it is closed,
 * hidden with the page or saved. Each test waits for the focus to reach a new row before it types
 * or pastes, because the keys and the paste event go to whatever element is active.
 */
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
  // The letters land in the blank row because it has the focus. With a name in it the draft
  // differs from the empty list, so Escape has to ask.
  await userEvent.keyboard('Celadon{Escape}');
  await expect.element(question).toBeVisible();
  // The form has a Cancel button of its own, and the one in the question comes after it.
  await button('Cancel').last().click();
  await expect.element(question).not.toBeInTheDocument();
  await expect.element(page.getByPlaceholder('Add option')).toHaveValue('Celadon');
  expect(onClose).not.toHaveBeenCalled();

  // A blank row without a colour doesn't count as an option, so the draft equals the value again
  // and Escape closes at once.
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
  // The state holds one blank row at this point, yet the draft that is handed over has no options.
  expect(onPageHide).toHaveBeenCalledWith(props.value);
});

test('a pasted list becomes one option for each line', async () => {
  const onSave = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  const options = [{ id: 'ash', name: 'Ash', color: 'red' }];
  render(
    <DropdownOptionsModal isVisible value={{ name: 'Glaze', options }} onClose={() => {}} onSave={onSave} />,
    { wrapper },
  );
  // Builds the paste event by hand, so the system clipboard isn't needed. It must bubble, since
  // the handler sits on the element around the rows.
  const paste = (text: string) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', text);
    const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
    document.activeElement?.dispatchEvent(event);
  };
  await button('Add option').click();
  await expect.element(page.getByPlaceholder('Add option').last()).toHaveFocus();
  // The blank second row becomes Celadon and one row is added for Tenmoku. The empty lines and the
  // dash leave no trace.
  paste('Celadon\r\n\r\n- Tenmoku\r\n');
  await expect.element(page.getByPlaceholder('Add option').nth(2)).toHaveValue('Tenmoku');
  await page.getByPlaceholder('Add option').first().click();
  // Ash has a name, so it stays and the two lines go in behind it, which moves Tenmoku from index
  // 2 to index 4.
  paste('Shino\nOribe');
  await expect.element(page.getByPlaceholder('Add option').nth(4)).toHaveValue('Tenmoku');
  await button('Save').click();
  const saved = onSave.mock.calls[0]?.[0].options;
  // Pasting into the row of Ash must not cost it its id or its colour.
  expect(saved[0]).toEqual(options[0]);
  expect(saved.map(({ name }: { name: string }) => name)).toEqual([
    'Ash',
    'Shino',
    'Oribe',
    'Celadon',
    'Tenmoku',
  ]);
});
