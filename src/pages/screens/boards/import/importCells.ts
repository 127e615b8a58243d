import { parseISO, set } from 'date-fns';
// biome-ignore lint/style/noRestrictedImports: parses dates
import moment from 'moment';
import { isBlankString } from '../../../../base/isBlankString';
import type { MessageId } from '../../../../i18n/MessageId';
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import type { ImportedCard } from '../../../data/cards/useSyncImportCards';
import { hasMonthFirst } from '../../../kit/pickers/date/hasMonthFirst';

export const IMPORT_COLUMNS = ['title', 'description', 'dueDate', 'startDate'] as const;
export type ImportColumn = (typeof IMPORT_COLUMNS)[number];

/** The texts of a row's cells, in the order of `IMPORT_COLUMNS`. */
export type ImportRow = readonly [title: string, description: string, dueDate: string, startDate: string];

export const EMPTY_ROW: ImportRow = ['', '', '', ''];

interface CheckedRow {
  /** Null if the row is blank or has an error. */
  readonly card: ImportedCard | null;
  readonly errors: Readonly<Partial<Record<ImportColumn, MessageId>>>;
}

/**
 * A cell and what ends it. Spreadsheets put a cell in quotation marks if it has several lines, and double the marks in
 * it. Marks that don't enclose the whole cell, as in `"Undo" is broken`, are part of its text.
 */
const CELL = /(?:"([^"]*(?:""[^"]*)*)"|([^\t\r\n]*))(\t|\r?\n|\r|$)/gy;

/** Splits copied spreadsheet cells into rows. */
export function parsePastedCells(text: string): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  for (const [, quoted, plain = '', end] of text.replace(/\r?\n$/, '').matchAll(CELL)) {
    row.push(quoted?.replaceAll('""', '"') ?? plain);
    if (end === '\t') continue;
    rows.push(row);
    row = [];
    if (end === '') break;
  }
  return rows;
}

const DUE_DATE_COLUMN = IMPORT_COLUMNS.indexOf('dueDate');
const ENGLISH_HEADINGS = ['title', 'description', 'due date', 'start date'];
/** What people call a column of dates, but not "No deadline" or "Due Friday", which a task can have. */
const DATE_HEADING =
  /^ *(?!no )(?:\p{L}+ ){0,2}(?:dates?|due(?: by| on)?|deadline|datum|termin|frist|fällig|échéance|fecha|data|scadenza|prazo|l[ií]mite)[ :]*$/iu;

/**
 * Leaves out the first row if it contains headings: the names of the columns into which it is pasted, in English or in the
 * user's language, or any other name for a column of dates.
 */
export function removeHeadings(
  cells: readonly (readonly string[])[],
  headings: readonly string[],
  firstColumn: number,
): readonly (readonly string[])[] {
  const [first = [], ...others] = cells;
  const isHeading = (text: string, index: number) => {
    const column = firstColumn + index;
    const name = text.trim().toLowerCase();
    return !name || name === ENGLISH_HEADINGS[column] || name === headings[column]?.toLowerCase();
  };
  const texts = first.slice(0, IMPORT_COLUMNS.length - firstColumn);
  const areHeadings =
    (!texts.every(isBlankString) && texts.every(isHeading)) ||
    texts.some((text, index) => firstColumn + index >= DUE_DATE_COLUMN && DATE_HEADING.test(text));
  return others.length > 0 && areHeadings ? others : cells;
}

/** What people call these columns, the clearest name first: beside "Task", a "Name" is a person's. */
const COMMON_NAMES = [
  ['title', 'task', 'task name', 'name'],
  ['description', 'note', 'notes', 'details', 'comments'],
  ['due date', 'due', 'deadline', 'end date', 'end'],
  ['start date', 'start'],
];

/**
 * Puts the columns of a whole table into the order of the grid if their headings are in another one, as in "Task, Due
 * date, Notes". Columns without a place in the grid come last. `names` are further headings of each column. Returns null
 * if the columns already are where they belong, or the first row contains no headings.
 */
export function arrangeColumns(
  [first = [], ...rows]: readonly (readonly string[])[],
  names: readonly (readonly string[])[],
  reading: DateReading,
): string[][] | null {
  const isDate = (text = '') =>
    isBlankString(text) || parseDay(text.trim().replace(TIME, ''), reading) !== null;
  const hasDates = (index: number) =>
    rows.some((row) => !isBlankString(row[index] ?? '')) && rows.every((row) => isDate(row[index]));
  const headings = first.map((text) => text.trim().toLowerCase());
  const places = IMPORT_COLUMNS.map((_, column) => {
    const known = [
      ...(names[column] ?? []).map((name) => name.toLowerCase()),
      ...(COMMON_NAMES[column] ?? []),
    ];
    return known.map((name) => headings.indexOf(name)).find((index) => index !== -1) ?? -1;
  });
  if (places[DUE_DATE_COLUMN] === -1) {
    places[DUE_DATE_COLUMN] = first.findIndex(
      (text, index) => !places.includes(index) && DATE_HEADING.test(text) && hasDates(index),
    );
  }
  const found = places.filter((index) => index !== -1);
  if (rows.length === 0 || (found.length < 2 && !found.some(hasDates))) return null;
  if (places.every((index, column) => index === -1 || index === column)) return null;
  const others = first.flatMap((_, index) => (places.includes(index) ? [] : index));
  if (places[0] === -1) places[0] = others.shift() ?? -1;
  if (places[0] === -1) return null;
  return rows.map((row) => [...places, ...others].map((index) => row[index] ?? ''));
}

/** Writes the cells into the grid from a position on. `lost` counts the texts to the right of the last column. */
export function fillCells(
  rows: readonly ImportRow[],
  cells: readonly (readonly string[])[],
  start: { row: number; column: number },
): { rows: ImportRow[]; lost: number } {
  const filled = [...rows];
  while (filled.length < start.row + cells.length) filled.push(EMPTY_ROW);
  let lost = 0;
  for (const [offset, texts] of cells.entries()) {
    const row = [...(filled[start.row + offset] ?? EMPTY_ROW)];
    for (const [index, text] of texts.entries()) {
      const column = start.column + index;
      if (column < IMPORT_COLUMNS.length) row[column] = text;
      else if (!isBlankString(text)) lost++;
    }
    filled[start.row + offset] = row as unknown as ImportRow;
  }
  return { rows: filled, lost };
}

export interface DateReading {
  /** Whether the month is before the day. */
  readonly isMonthFirst: boolean;
  readonly locale: string;
}

const TIME = /(?<=\d)(?:T|,? +)(\d{1,2}):(\d\d)(?::\d\d)?(?: ?([ap])m)?$/i;

/** Adds the time of a spreadsheet's date such as "05/03/2027 17:00". Midnight stands for a whole day. */
function addTime(day: string, text: string): string {
  const [, hour, minutes, half] = TIME.exec(text) ?? [];
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hour);
  const hasTime = hours < 24 && (hours > 0 || Number(minutes) > 0);
  if (!hasTime) return day;
  return cardRecordDueDateToString({
    date: set(parseISO(day), { hours, minutes: Number(minutes) }).getTime(),
    hasTime,
  });
}

/** Whether a date such as 31.12.2026 has the month first. Undefined if it could be read in both ways, or isn't numeric. */
function findOrder(text: string): boolean | undefined {
  const date = text.trim().replace(TIME, '');
  const [first = '', second = ''] = (NUMERIC_DATE.exec(date) ?? SHORT_DATE.exec(date))?.slice(1) ?? [];
  return first.length === 4 ? undefined : hasMonthFirst(first, second);
}

/** Where dates are written like this, the day is first. Velmo's own dates with dots have two digits for the year. */
const DATE_WITH_DOTS = /^\s*\d{1,2}\.\s*\d{1,2}\.\s*\d{4}\s*$/;

/**
 * Whether the dates of a spreadsheet have the month first. It can come from another country than the user, so the dates
 * that have only one possible order decide for the others. Without such dates, or if they disagree, the user's own order
 * applies, unless the dots of a date suggest another one.
 */
export function areMonthsFirst(rows: readonly ImportRow[], isUsersOrder: boolean): boolean {
  const dates = rows.flatMap(([, , due, start]) => [due, start]);
  const orders = new Set(dates.map(findOrder));
  if (orders.has(true) !== orders.has(false)) return orders.has(true);
  return isUsersOrder && (orders.has(true) || !dates.some((text) => DATE_WITH_DOTS.test(text)));
}

export function checkRow(row: ImportRow, reading: DateReading): CheckedRow {
  const [title, note, dueText, startText] = row.map((text) => text.trim()) as unknown as ImportRow;
  if (row.every(isBlankString)) return { card: null, errors: {} };
  const dueDate = parseDay(dueText.replace(TIME, ''), reading);
  const startDate = parseDay(startText.replace(TIME, ''), reading);
  const errors: Partial<Record<ImportColumn, MessageId>> = {};
  if (!title) errors.title = '_.BoardSpreadSheetImport.error.invalid-title';
  if (startText && !startDate) errors.startDate = '_.BoardSpreadSheetImport.error.invalid-start-date';
  if (dueText && !dueDate) errors.dueDate = '_.BoardSpreadSheetImport.error.invalid-due-date';
  else if (startText && !dueDate) errors.dueDate = '_.BoardSpreadSheetImport.error.no-due-date';
  else if (startDate && dueDate && startDate > dueDate)
    errors.dueDate = '_.BoardSpreadSheetImport.error.invalid-due-date-earlier';
  const isValid = Object.keys(errors).length === 0;
  return {
    card: isValid
      ? {
          title: title.replace(/\s*\n\s*/g, ' '),
          note,
          dueDate: dueDate && addTime(dueDate, dueText),
          startDate,
        }
      : null,
    errors,
  };
}

const NUMERIC_DATE = /^(\d{1,4})[-./ ]+(\d{1,2})[-./ ]+(\d{1,4})\.?$/;
/** As spreadsheets display "3/5" in some formats. */
const SHORT_DATE = /^(\d{1,2})\/(\d{1,2})$/;
/** The dates that spreadsheets display with the month's name, as in "5-Mar-27" and "Friday, March 5, 2027". */
const NAMED_MONTHS = ['D MMM', 'D MMMM', 'MMM D', 'MMMM D', 'dddd D MMMM', 'dddd MMMM D'].flatMap((day) => [
  `${day} YYYY`,
  `${day} YY`,
]);

/** The same without a year, as spreadsheets display what was typed as "13/1". */
const YEARLESS = ['D MMM', 'D MMMM', 'MMM D', 'MMMM D'];

/** In December, "13-Jan" is next year's, and in January, "12-Dec" is last year's. */
function chooseYear(day: moment.Moment): string {
  if (day.isBefore(moment().subtract(6, 'months'))) day.add(1, 'year');
  else if (day.isAfter(moment().add(9, 'months'))) day.subtract(1, 'year');
  return day.locale('en').format('YYYY-MM-DD');
}

/** Returns the day as "yyyy-MM-dd", or null if the text isn't a date. */
export function parseDay(text: string, { isMonthFirst, locale }: DateReading): string | null {
  const numbers = NUMERIC_DATE.exec(text)?.slice(1);
  if (!numbers) {
    const [, first, second] = SHORT_DATE.exec(text) ?? [];
    if (first && second) {
      const order = (findOrder(text) ?? isMonthFirst) ? 'M D' : 'D M';
      const day = moment(`${first} ${second}`, order);
      return day.isValid() ? chooseYear(day) : null;
    }
    const date = text
      .replace(/[-.,/\s]+/g, ' ')
      .trim()
      .replace(/(?<!\d)0(?=\d )/, '');
    // The spreadsheet can be in English, whatever the user's language is.
    const named = [locale, 'en'].map((language) => moment(date, NAMED_MONTHS, language, true));
    const valid = named.find((day) => day.isValid());
    if (valid) return valid.locale('en').format('YYYY-MM-DD');
    const yearless = [locale, 'en'].map((language) => moment(date, YEARLESS, language, true));
    const day = yearless.find((day) => day.isValid());
    return day ? chooseYear(day) : null;
  }
  const [first = '', second = '', third = ''] = numbers;
  const [year, month, day] =
    first.length === 4
      ? [first, second, third]
      : (findOrder(text) ?? isMonthFirst)
        ? [third, first, second]
        : [third, second, first];
  if (year.length !== 4 && year.length !== 2) return null;
  const iso = [year.padStart(4, '20'), month.padStart(2, '0'), day.padStart(2, '0')].join('-');
  return moment(iso, 'YYYY-MM-DD', true).isValid() ? iso : null;
}
