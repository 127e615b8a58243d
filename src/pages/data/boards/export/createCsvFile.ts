import { unparse } from 'papaparse';
import type { BoardTable } from './createBoardTable';

/** Without a byte order mark, Excel doesn't read the file as UTF-8. */
const BYTE_ORDER_MARK = '\uFEFF';

/**
 * Spreadsheets run a text that starts like this as a formula, unless it is a phone number such as "+49 30 901820". The
 * library's own pattern misses later lines.
 */
const FORMULA = /^(?:[=\-@\t\r]|\+(?!\d+ [\d -]+$))/;

export function createCsvFile({ columnTitles, sections }: BoardTable): Blob {
  const rows = sections.flatMap((section) =>
    // A number isn't marked as text, even if it is negative.
    section.rows.map(({ cells }) =>
      cells.map(({ text, number }) => (String(number) === text ? number : text)),
    ),
  );
  const csv = unparse([columnTitles, ...rows], { escapeFormulae: FORMULA });
  return new Blob([BYTE_ORDER_MARK, csv], { type: 'text/csv;charset=utf-8' });
}
