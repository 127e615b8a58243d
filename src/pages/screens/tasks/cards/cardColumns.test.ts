/*
 * Checks which column a card falls into, which date it gets when moved, and how cards are sorted
 * within a column. Both sets of columns are built once, for 10 March 2027, and the clock is set to
 * 15:00 on that day. So 8:00 on the 10th has passed, while 20:00 is still ahead.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { I18nFormats } from '../../../../i18n/useI18n';
import { cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { CardRecord } from '../../../../model/records/CardRecord';
import { getMovedDates } from '../../../data/cards/correctCardDates';
import { createDayColumns, createDueDateColumns } from '../columns/timeColumns';
import { cardSorter, getCardColumn } from './cardColumns';

const TODAY = new Date(2027, 2, 10).getTime();
/**
 * String returns the message key unchanged, which is enough because no test here reads a column's
 * title.
 */
const formatMessage = String as I18nFormats['formatMessage'];
const ALL = createDueDateColumns(TODAY, formatMessage);
const DAYS = createDayColumns(TODAY, formatMessage);

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 2, 10, 15) }));
afterEach(() => void vi.useRealTimers());

const at = (day: number, hour: number) =>
  cardRecordDueDateToString({ date: new Date(2027, 2, day, hour).getTime(), hasTime: true });

test.each([
  ['2027-03-01', 'TODAY', '0'],
  [at(10, 23), 'TODAY', '0'],
  ['2027-03-11', 'TOMORROW', '1'],
  [at(16, 23), 'UPCOMING', '6'],
])('a card due %s is in %s and in day %s', (dueDate, ...expected) => {
  // Day columns are named by their distance from today: 23:00 on the 16th is in "6", and an
  // overdue card is in "0".
  const card = CardRecord.create({ id: 'a', dueDate });
  expect([getCardColumn(ALL, card), getCardColumn(DAYS, card)]).toEqual(expected);
});

test.each([
  [at(10, 8), 'TOMORROW', at(11, 8)],
  [at(12, 8), 'TODAY', at(10, 8)], // Already past, but a card's time is not moved forward.
  ['2027-03-10', 'UPCOMING', '2027-03-12'],
  [null, 'TODAY', '2027-03-10'],
  [at(10, 8), 'SOMEDAY', null],
  [at(10, 8), '6', at(16, 8)],
])('a card due %s that is moved to %s is due %s', (dueDate, groupId, expected) => {
  // The two sets share no IDs, so the ID alone tells which columns a case means.
  const columns = DAYS.groups.has(groupId) ? DAYS : ALL;
  const edits = getMovedDates(CardRecord.create({ id: 'a', dueDate }), columns.getDueDate(groupId));
  expect(edits).toEqual([{ id: 'a', key: 'dueDate', value: expected }]);
});

test('a column shows open cards by due date, then the checked ones', () => {
  const cards = [
    { id: 'checked', dueDate: '2027-03-01', isChecked: true },
    { id: 'evening', dueDate: at(10, 20) },
    { id: 'late', dueDate: '2027-03-09' },
  ].map((fields) => CardRecord.create(fields));
  // The checked card comes last although its date is the earliest.
  expect(cards.sort(cardSorter).map(({ id }) => id)).toEqual(['late', 'evening', 'checked']);
});
