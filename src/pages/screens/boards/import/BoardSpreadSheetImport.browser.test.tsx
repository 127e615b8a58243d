/*
 * Exercises the import grid in a real browser, because focus, text selection and scrolling are
 * what these tests are about. The first test goes through the dialog with a store, while the
 * others render the grid alone with the English texts. Rows get in through a synthetic paste event
 * on a cell, and the results are read from the textareas, the focused element or the mocks.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { range } from 'es-toolkit';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { BoardRecord } from '../../../../model/records/BoardRecord';
import { BoardSpreadSheetImport } from './BoardSpreadSheetImport';
import { TasksToolbarImportFromSpreadsheet } from './TasksToolbarImportFromSpreadsheet';
import '../../../kit/tokens.css';

afterEach(cleanup);

/**
 * A synthetic paste inserts nothing by itself, so the text arrives only if the grid's own handler
 * takes it. That needs a tab or a line break in `text`.
 */
function pasteInto(cell: HTMLElement, text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  fireEvent(cell, new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

test('Escape closes an empty grid, and asks before it discards pasted rows', async () => {
  const close = vi.fn();
  const { wrapper } = await createStoreWrapper({});
  const board = BoardRecord.create({ id: 'plan' });
  render(<TasksToolbarImportFromSpreadsheet isVisible board={board} onClose={close} />, { wrapper });
  const first = await screen.findByRole('textbox', { name: 'Title 1' });
  // Keys go to the focused element, so Escape has to wait until the first cell has the focus.
  await waitFor(() => expect(document.activeElement).toBe(first));
  await userEvent.keyboard('{Escape}');
  expect(close).toHaveBeenCalledTimes(1);

  // `close` is a mock and `isVisible` stays true, so the same dialog is still there for the second
  // half.
  pasteInto(first, 'Bowl\nVase\n');
  await userEvent.keyboard('{Escape}');
  expect(close).toHaveBeenCalledTimes(1);
  await userEvent.click(await screen.findByRole('button', { name: 'Yes' }));
  expect(close).toHaveBeenCalledTimes(2);
});

test('a date that has only one possible order decides how the other rows are read', async () => {
  const submit = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <BoardSpreadSheetImport isBusy={false} onSubmit={submit} onDismiss={() => {}} onDiscard={() => {}} />
    </I18nProvider>,
  );
  const first = await screen.findByRole('textbox', { name: 'Title 1' });
  // 05.01.2027 could be read either way, but 31.12.2026 fits only with the day first, so the first
  // date becomes January 5. The empty second cell is the description.
  pasteInto(first, 'Miete\t\t05.01.2027\nBericht\t\t31.12.2026\n');
  await userEvent.click(screen.getByRole('button', { name: 'Continue' }));
  expect(submit.mock.lastCall?.[0]).toMatchObject([{ dueDate: '2027-01-05' }, { dueDate: '2026-12-31' }]);
});

test('typing replaces the text of a cell reached with Tab or a click; a second click places the caret', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <BoardSpreadSheetImport isBusy={false} onSubmit={() => {}} onDismiss={() => {}} onDiscard={() => {}} />
    </I18nProvider>,
  );
  const [first, second, third] = await Promise.all(
    [1, 2, 3].map((row) => screen.findByRole<HTMLTextAreaElement>('textbox', { name: `Title ${row}` })),
  );
  if (!first || !second || !third) throw new Error('unreachable');
  pasteInto(first, 'Bowl\tround\nVase\nMug\n');
  await userEvent.click(first);
  // The click selected 'Bowl', so 'Cup' replaces it. Tab then selects 'round', which 'flat'
  // replaces.
  await userEvent.keyboard('Cup{Tab}flat');
  expect(first.value).toBe('Cup');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Description 1' }).value).toBe('flat');

  await userEvent.click(second);
  // This click hits the cell that already has the focus, so it leaves a caret, and 's' extends
  // 'Vase' instead of replacing it.
  await userEvent.click(second);
  await userEvent.keyboard('{End}s');
  expect(second.value).toBe('Vases');
  await userEvent.click(third);
  // The focus returns from another window.
  await userEvent.keyboard('{End}s');
  third.blur();
  // No cell loses the focus at this moment, so the grid selects nothing and '!' lands at the caret
  // behind 'Mugs'.
  third.focus();
  await userEvent.keyboard('!');
  expect(third.value).toBe('Mugs!');

  pasteInto(third, 'Mug\t\tsoon\n');
  // The click hits the message under the cell, not the textarea. The grid passes the focus on and
  // selects 'soon', which the typed date replaces.
  await userEvent.click(screen.getByText('Due date format not recognized'));
  await userEvent.keyboard('1/9/2027');
  expect(screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Due date 3' }).value).toBe('1/9/2027');
});

test('Enter moves to the next row at once, so that no key pressed right after it goes to the previous one', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <BoardSpreadSheetImport isBusy={false} onSubmit={() => {}} onDismiss={() => {}} onDiscard={() => {}} />
    </I18nProvider>,
  );
  const first = await screen.findByRole('textbox', { name: 'Title 1' });
  act(() => first.focus());
  // With sixty rows, the loop reaches cells that are rendered only after scrolling.
  pasteInto(first, 'Bowl\n'.repeat(60));
  // `range` leaves out its end, so the rows 2 to 49 are checked.
  for (const row of range(2, 50)) {
    fireEvent.keyDown(document.activeElement as Element, { key: 'Enter' });
    // Nothing is awaited between key and check, so the focus has to move while the key event is
    // handled.
    expect(document.activeElement?.ariaLabel).toBe(`Title ${row}`);
  }
});
