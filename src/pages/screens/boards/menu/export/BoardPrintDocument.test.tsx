import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createI18nFormats } from '../../../../../i18n/formatting/createI18nFormats';
import { englishLocaleData } from '../../../../../i18n/locale/englishLocaleData';
import { BoardPrintDocument } from './BoardPrintDocument';

test('amounts of money are printed as the board shows them', () => {
  const fee = { text: '1200.5 GBP', number: 1200.5, currency: 'GBP' };
  const rows = [{ cardId: 'glaze', isChecked: false, cells: [fee] }];
  const table = { columnTitles: ['Fee'], sections: [{ id: 'todo', name: 'To do', rows }] };
  const formats = createI18nFormats(englishLocaleData);
  render(<BoardPrintDocument name="Plan" membersCount={1} table={table} layout="table" formats={formats} />);
  expect(screen.queryByText('£1,200.50')).not.toBeNull();
});
