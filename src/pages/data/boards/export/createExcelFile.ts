import writeExcelFile, { type Cell } from 'write-excel-file/browser';
import type { BoardTable } from './createBoardTable';
import type { ExportCell } from './ExportCell';

/** Excel reports a file with longer texts as damaged. */
const MAX_TEXT_LENGTH = 32_767;

const COLUMN_WIDTH = 18;
const TITLE_COLUMN_WIDTH = 44;

function toExcelCell({ text, number, numberFormat, date }: ExportCell): Cell {
  if (date) {
    // Excel has no time zones and the library writes UTC, so the local time is passed as if it were UTC.
    const value = new Date(date.hasTime ? `${text.replace(' ', 'T')}Z` : text);
    return { value, type: Date, format: date.hasTime ? 'yyyy-mm-dd hh:mm' : 'yyyy-mm-dd' };
  }
  if (number !== undefined) {
    return { value: number, type: Number, ...(numberFormat && { format: numberFormat }) };
  }
  return text ? { value: text.slice(0, MAX_TEXT_LENGTH), type: String } : null;
}

export function createExcelFile(
  { columnTitles, sections }: BoardTable,
  isRightToLeft: boolean,
): Promise<Blob> {
  const header = columnTitles.map((value): Cell => ({ value, type: String, fontWeight: 'bold' }));
  const rows = sections.flatMap((section) => section.rows.map(({ cells }) => cells.map(toExcelCell)));
  return writeExcelFile([header, ...rows], {
    columns: columnTitles.map((_, index) => ({ width: index === 1 ? TITLE_COLUMN_WIDTH : COLUMN_WIDTH })),
    stickyRowsCount: 1,
    rightToLeft: isRightToLeft,
  }).toBlob();
}
