/*
 * Tests the order of cards within sections: dropping them at an index, breaking ties between equal
 * positions and sorting a section. Cards are single letters, so an order reads as a string such as
 * "abc". The tests pass the returned updates to `writeToTestStore` and read the order back with
 * `getSectionCards`, so they check what a user would see and not the exact positions.
 */
import { expect, test } from 'vitest';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { createTestStore, writeToTestStore } from '../store/testStore';
import { getSectionCards } from './getSectionCards';
import { SortBy } from './SortBy';
import { repositionCards } from './useSyncRepositionCards';
import { sortSection } from './useSyncSortSection';

const SECTIONS = [
  { id: 'left', boardId: 'board' },
  { id: 'right', boardId: 'board' },
];

const createStore = (records: Parameters<typeof createTestStore>[0]) =>
  Object.assign(createTestStore(records), { updateVersion: 0 });
/**
 * Positions are hexadecimal and four apart, 8000, 8004, 8008, which leaves room to insert a card
 * between neighbours.
 */
const createCards = (sectionId: string, ids: string) =>
  [...ids].map((id, index) => ({ id, sectionId, position: (0x8000 + index * 4).toString(16) }));
const getOrder = (store: SyncStoreSnapshot, sectionId: string) =>
  getSectionCards(store, sectionId)
    .map(({ id }) => id)
    .join('');
/** Hides the cards with an upper-case ID. */
const filter = ({ id }: CardRecord) => id === id.toLowerCase();

// "abc|de" stands for the left and right sections. The index counts the visible cards without the
// moved ones: a at 1 in "abc" lands between b and c. An index below or beyond the range means the
// top or the end. The last column names the cards written, which are only the moved ones.
test.each([
  ['abc|de', 'a', 'left', 1, 'bac|de', 'a'],
  ['abc|de', 'c', 'left', -1, 'cab|de', 'c'],
  ['abc|de', 'a', 'right', 9, 'bc|dea', 'a'],
  ['abc|', 'b', 'right', 0, 'ac|b', 'b'],
  ['abc|de', 'cae', 'right', 0, 'b|caed', 'cae'],
  ['abc|de', 'xa', 'right', 1, 'bc|dae', 'a'], // x was deleted meanwhile
  ['abc|dXYe', 'a', 'right', 1, 'bc|daXYe', 'a'],
  ['abc|de', 'b', 'left', 1, 'abc|de', ''],
  ['aXbYc|', 'b', 'left', 1, 'aXbYc|', ''], // it doesn't pass the hidden cards
])('%s: moving %s to %s at %i gives %s', (before, ids, sectionId, index, after, written) => {
  const [left = '', right = ''] = before.split('|');
  const store = createStore({
    section: SECTIONS,
    card: [...createCards('left', left), ...createCards('right', right)],
  });
  const updates = repositionCards(store, { cardIds: [...ids], sectionId, index, filter });
  writeToTestStore(store, updates);
  expect(`${getOrder(store, 'left')}|${getOrder(store, 'right')}`).toBe(after);
  // No updates and an empty list of cards both count as nothing written.
  expect(updates?.card?.map(({ id }) => id).join('') ?? '').toBe(written);
});

// There is no position between two equal ones, and the other rows have missing positions or one at
// the low end. The test therefore checks only where x lands, and not which other cards are
// written.
test.each([
  [['8000', '8000', '8000', '9000'], 1, 'axbcd'],
  [['7000', '8000', '8000', '8000'], 3, 'abcxd'],
  [[null, null, null, '8000'], 0, 'xabcd'],
  [[null, null, null, '8000'], 2, 'abxcd'],
  [['0000', '8000', '8004', '8008'], 0, 'xabcd'],
])('a card dropped among the positions %j at %i lands there', (positions, index, expected) => {
  const card = positions.map((position, i) => ({ id: 'abcd'.charAt(i), sectionId: 'left', position }));
  const store = createStore({ section: SECTIONS, card: [...card, ...createCards('right', 'x')] });
  writeToTestStore(store, repositionCards(store, { cardIds: ['x'], sectionId: 'left', index }));
  expect(getOrder(store, 'left')).toBe(expected);
});

test('nothing is moved into an archived section, and an archived card stays where it is', () => {
  const store = createStore({
    section: [...SECTIONS, { id: 'old', boardId: 'board', status: SectionStatus.ARCHIVED }],
    card: [...createCards('left', 'a'), { id: 'z', sectionId: 'left', status: CardStatus.ARCHIVED }],
  });
  expect(repositionCards(store, { cardIds: ['a'], sectionId: 'old', index: 0 })).toBeUndefined();
  expect(repositionCards(store, { cardIds: ['z'], sectionId: 'right', index: 0 })).toBeUndefined();
});

// The cards are listed as c, b, a, so the result can't come from their order in the store.
// Creation dates 1 and 2 put a before b, and c with date 0 goes last.
test('cards with equal positions have the same order on every device, with unsent cards last', () => {
  const card = [
    { id: 'c', creationDate: 0 },
    { id: 'b', creationDate: 2 },
    { id: 'a', creationDate: 1 },
  ].map((values) => ({ ...values, sectionId: 'left', position: '8000' }));
  expect(getOrder(createStore({ card }), 'left')).toBe('abc');
});

/**
 * The entries belong to cards a to d by index. Card a lacks the optional values, and the tag of c
 * is missing from the sorted tags, so both share the last rank.
 */
const FIELDS: Partial<CardRecord>[] = [
  { name: 'pear', creationDate: 3 },
  { name: 'Fig', creationDate: 1, dueDate: '2030-05-02', tags: ['late'], owners: ['bo'] },
  { name: 'fig', creationDate: 4, tags: ['deleted'] },
  { name: 'Apple', creationDate: 2, dueDate: '2030-04-02T09:00Z', tags: ['late', 'early'], owners: ['ada'] },
];

// Names ignore case, so "Fig" and "fig" are equal and b stays before c. Card d has both tags and
// is ranked by "early", the first in the sorted list, although its own list starts with "late".
test.each([
  ['due date', SortBy.dueDate, 'dbac'],
  ['creation date', SortBy.creationDate, 'bdac'],
  ['name', SortBy.name, 'dbca'],
  ['tag', SortBy.tags([{ id: 'early' }, { id: 'late' }]), 'dbac'],
  ['assignee', SortBy.assignee([{ publicUserId: 'bo' }, { publicUserId: 'ada' }]), 'bdac'],
])('sorting by %s keeps equal cards in order, and writes nothing the second time', (_, compare, expected) => {
  const store = createStore({
    card: createCards('left', 'abcd').map((card, i) => ({ ...card, ...FIELDS[i] })),
  });
  writeToTestStore(store, sortSection(store, { sectionId: 'left', compare }));
  expect(getOrder(store, 'left')).toBe(expected);
  // The section is already in order, so a repeated sort must not produce updates to sync.
  expect(sortSection(store, { sectionId: 'left', compare })).toBeUndefined();
});
