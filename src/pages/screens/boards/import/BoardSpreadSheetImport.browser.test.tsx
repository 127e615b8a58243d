import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { range } from 'es-toolkit';
import { afterEach, expect, test } from 'vitest';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { BoardSpreadSheetImport } from './BoardSpreadSheetImport';
import '../../../kit/tokens.css';

afterEach(cleanup);

test('Enter moves to the next row at once, so that no key pressed right after it goes to the previous one', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <BoardSpreadSheetImport isBusy={false} onSubmit={() => {}} onDismiss={() => {}} />
    </I18nProvider>,
  );
  const first = await screen.findByRole('textbox', { name: 'Title 1' });
  act(() => first.focus());
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', 'Bowl\n'.repeat(60));
  fireEvent(first, new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  for (const row of range(2, 50)) {
    fireEvent.keyDown(document.activeElement as Element, { key: 'Enter' });
    expect(document.activeElement?.ariaLabel).toBe(`Title ${row}`);
  }
});
