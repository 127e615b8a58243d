/*
 * Checks the way from copied spreadsheet text to cards: the text is split into cells, a row of
 * headings is dropped or used to order the columns, the cells fill a grid, and its rows are
 * checked and their dates read. The tables call these functions directly, each with its own input.
 * What the cases share is moment's global locale, which is set once before them, and the two date
 * readings below.
 */
import 'moment/locale/de';
import moment from 'moment';
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import {
  areMonthsFirst,
  arrangeColumns,
  checkRow,
  EMPTY_ROW,
  fillCells,
  type ImportRow,
  parseDay,
  parsePastedCells,
  removeHeadings,
} from './importCells';

/** March 5, 2027, at a local hour. */
const toText = (hour: number) => `${new Date(2027, 2, 5, hour).toISOString().slice(0, 16)}Z`;
/**
 * `isMonthFirst` decides only where the numbers allow both orders. The month names of `locale` are
 * tried first, then the English ones, so "5-Mar-2027" is read with `GERMAN` too.
 */
const AMERICAN = { isMonthFirst: true, locale: 'en' };
const GERMAN = { isMonthFirst: false, locale: 'de' };

// Importing a locale file also makes it moment's global locale, so English has to be set again.
beforeAll(() => void moment.locale('en'));

test.each([
  [
    'a\tb\r\nc\td\r\n',
    [
      ['a', 'b'],
      ['c', 'd'],
    ],
  ],
  ['"two\nlines"\t"say ""hi"""', [['two\nlines', 'say "hi"']]],
  // An inch mark is not a quotation.
  [
    '"5 plates\tblue\nbowl\tred',
    [
      ['"5 plates', 'blue'],
      ['bowl', 'red'],
    ],
  ],
  ['bowls, plates; cups', [['bowls, plates; cups']]],
  // The quotation marks of one cell say nothing about the others.
  [
    '"Undo" is broken\t\r\nRedo\t"Steps:\n1. open ""File"""\r\n"Save"\t"x" or "y"',
    [
      ['"Undo" is broken', ''],
      ['Redo', 'Steps:\n1. open "File"'],
      ['Save', '"x" or "y"'],
    ],
  ],
  ['', [['']]],
])('%j is split into cells', (text, cells) => {
  // One line break at the end is dropped before splitting, so "a\tb\r\nc\td\r\n" gives two rows
  // and not a third, empty one. An empty text still gives one row with one empty cell.
  expect(parsePastedCells(text)).toEqual(cells);
});

test.each([
  ['Title\tDescription\tDue date\tStart date\tOwner', 0, 1],
  ['titel\t\tFällig am', 0, 1],
  ['Due date\tStart date', 2, 1],
  ['Title\tBlue', 0, 2],
  // A column of tasks, not of descriptions.
  ['Description', 0, 2],
  ['\t', 0, 2],
])('of %j and another row, pasted into column %i, %i remain', (first, column, expected) => {
  const headings = ['Titel', 'Beschreibung', 'Fällig am', 'Startdatum'];
  // Each heading is compared with the name of the column it would land in: "Due date" pasted into
  // column 2 matches, but "Description" in column 0 doesn't. "Owner" lies beyond the grid and is
  // ignored.
  expect(removeHeadings(parsePastedCells(`${first}\nBowl`), headings, column)).toHaveLength(expected);
});

test.each([
  ['Client\tNotes\tDeadline\nAnn\t\t5/3/2027\nBob\t\t', 0, 2],
  ['Deadline\n5-Mar', 2, 1],
  ['Task\tNotes\tDate due\nAnn\t\t5/3/2027', 0, 1],
  ['Ann\t\tno deadline\nBob\t\t5/3/2027', 0, 2],
  ['Ann\t\tASAP\nBob\t\t5/3/2027', 0, 2],
  ['Ann\t\t32/3/2027\nBob\t\t5/3/2027', 0, 2],
  ['Ann\t\t5/3/2027\nBob\t\t5/4/2027', 0, 2],
])(
  'a name for dates is a heading, but no other text above a date: of %j, pasted into column %i, %i remain',
  (text, column, expected) => {
    expect(removeHeadings(parsePastedCells(text), [], column)).toHaveLength(expected);
  },
);

// Null means that the table is left as it is. In "Name, Task, Due", "task" is the clearer title,
// so column 1 becomes the title and "Ann" goes to the end. A lone "Deadline" column gives null
// because nothing is left for a title.
test.each([
  // Without this, the dates would become descriptions, and no error would say so.
  ['Task\tDue date\nBowl\t31/01/2027', ['Bowl', '', '31/01/2027', '']],
  ['Client\tDeadline\tColour\nBowl\t5-Mar\tblue', ['Bowl', '', '5-Mar', '', 'blue']],
  [
    'Abschnitt\tTitel\tNotiz\tErledigt\tStartdatum\tFällig am\nOfen\tBowl\tblue\tNein\t\t2027-03-05 14:30',
    ['Bowl', 'blue', '2027-03-05 14:30', '', 'Ofen', 'Nein'],
  ],
  ['Name\tTask\tDue\nAnn\tBowl\t5-Mar', ['Bowl', '', '5-Mar', '', 'Ann']],
  ['Deadline\n5-Mar', null],
  ['Task\tDue date', null],
  ['Title\tDescription\tDue date\nBowl\tblue\t5-Mar', null],
  ['Client\tColour\tDeadline\nBowl\tblue\t5-Mar', null],
  ['Save the date\tblue\nBowl\tred', null],
  ['Bowl\tdue Friday\nCup\t5-Mar', null],
])('the columns of %j are put into the order of the grid', (text, row) => {
  const names = [['Titel'], ['Notiz'], ['Fällig am'], ['Startdatum']];
  expect(arrangeColumns(parsePastedCells(text), names, AMERICAN)).toEqual(row && [row]);
});

test('pasted cells replace those from the focused one on, and texts without a column are counted', () => {
  const first: ImportRow = ['Bowl', 'blue', '', ''];
  // Pasting starts at column 2, so "x" and "1" fit, "2" and "3" are lost, and the blank fifth cell
  // isn't counted. The grid grows from one row to three.
  expect(fillCells([first], [['x', '1', '2', '3', ' '], ['y']], { row: 1, column: 2 })).toEqual({
    rows: [first, ['', '', 'x', '1'], ['', '', 'y', '']],
    lost: 2,
  });
});

test.each([
  ['2027-03-05', AMERICAN, '2027-03-05'],
  ['3/5/2027', AMERICAN, '2027-03-05'],
  ['5.3.27', GERMAN, '2027-03-05'],
  ['2027/3/5', GERMAN, '2027-03-05'],
  ['Mar 5, 2027', AMERICAN, '2027-03-05'],
  ['5. März 2027', GERMAN, '2027-03-05'],
  ['05-Mar-27', AMERICAN, '2027-03-05'],
  ['Friday, March 5, 2027', AMERICAN, '2027-03-05'],
  ['Mar 05, 2027', AMERICAN, '2027-03-05'],
  ['Monday, March 5, 2027', AMERICAN, null],
  ['Freitag, 5. März 2027', GERMAN, '2027-03-05'],
  ['5-Mar-2027', GERMAN, '2027-03-05'],
  ['31.2.2027', GERMAN, null],
  ['13/5/2027', AMERICAN, '2027-05-13'], // only one order is possible
  ['31.2.2027', AMERICAN, null],
  ['5.3.', GERMAN, null],
  ['soon', AMERICAN, null],
  ['2027-03-05 14:00', AMERICAN, null],
])('%s is read as %o: %s', (text, reading, day) => {
  // The weekday must fit the date: March 5, 2027 is a Friday, so "Monday" gives null. A time gives
  // null as well, because `checkRow` removes it before calling `parseDay`.
  expect(parseDay(text, reading)).toBe(day);
});

test.each([
  [new Date(2026, 11, 30), ['2027-01-13', '2026-12-12', '2027-03-05']],
  [new Date(2027, 0, 5), ['2027-01-13', '2026-12-12', '2027-03-05']],
  [new Date(2027, 4, 5), ['2027-01-13', '2027-12-12', '2027-03-05']],
])('a day without a year is the next one, or one of the last months: on %s', (now, expected) => {
  // Only `Date` is faked, which is all that moment needs to find the current year.
  vi.useFakeTimers({ now, toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  expect(['13-Jan', 'Dec 12', '5. März'].map((text) => parseDay(text, GERMAN))).toEqual(expected);
  // Numbers with a slash take another path through `parseDay` than names of months, but must get
  // the same years.
  expect(['1/13', '12/12', '3/5'].map((text) => parseDay(text, AMERICAN))).toEqual(expected);
});

test.each<[ImportRow, object, string[]]>([
  [[' Bowl ', 'blue ', '2027-03-05', ''], { title: 'Bowl', note: 'blue', dueDate: '2027-03-05' }, []],
  [['two\nlines', '', '', ''], { title: 'two lines' }, []],
  [['Bowl', '', '3/5/2027 17:00', ''], { dueDate: toText(17) }, []],
  [['Bowl', '', '3/5/2027 5:00 PM', '3/5/2027 0:00'], { dueDate: toText(17), startDate: '2027-03-05' }, []],
  [['Bowl', '', '2027-03-05T00:00:00', ''], { dueDate: '2027-03-05' }, []],
  [[' ', 'a note', '', ''], {}, ['title']],
  [['Bowl', '', 'soon', 'later'], {}, ['dueDate', 'startDate']],
  [['Bowl', '', '', '2027-03-05'], {}, ['dueDate']],
  [['Bowl', '', '2027-03-04', '2027-03-05'], {}, ['dueDate']],
])('the row %j gives a card or marks its wrong cells', (row, card, wrong) => {
  const checked = checkRow(row, AMERICAN);
  // Sorted, because `checkRow` notes a wrong start date before a wrong due date.
  expect(Object.keys(checked.errors).sort()).toEqual(wrong);
  if (wrong.length === 0) expect(checked.card).toMatchObject(card);
  else expect(checked.card).toBeNull();
});

test.each([
  [['05.01.2027', '31.12.2026'], true, false],
  [['1/5/2027', '12/31/2026'], false, true],
  [['05/01/2027', '2026-12-31'], true, true],
  [['05.01.2027', '2026-12-31'], true, false],
  [['5.1.27', '2026-12-31'], true, true],
  [['05.01.2027', '02.03.2027'], false, false],
  [['05.01.2027', '31.12.2026', '12.31.2026'], true, true],
])(
  'the dates %j of a user with isMonthFirst = %s are read with isMonthFirst = %s',
  (dates, user, expected) => {
    // The empty row has no dates and must not influence the order. 31 can't be a month, so
    // "31.12.2026" overrules an American user, while two dates that contradict each other leave
    // the choice to the user.
    expect(areMonthsFirst([EMPTY_ROW, ...dates.map((date) => ['Bowl', '', date, ''] as const)], user)).toBe(
      expected,
    );
  },
);

test('a blank row is neither a card nor an error', () => {
  // The missing title is no error here, as `checkRow` returns before its checks if all cells are
  // blank.
  expect(checkRow(EMPTY_ROW, AMERICAN)).toEqual({ card: null, errors: {} });
});
