/*
 * Tests `importCards` by the updates it returns, for a board that has a section with a card and
 * for one without sections. Both tests share one store, as neither writes the updates to it.
 */
import { expect, test } from 'vitest';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { createTestStore } from '../store/testStore';
import { importCards } from './useSyncImportCards';

const store = createTestStore({
  section: [{ id: 'inbox', boardId: 'orders' }],
  card: [{ id: 'old', sectionId: 'inbox', name: 'Old', position: '9000' }],
}) as unknown as SyncStoreSnapshot;

test('imported cards follow the existing ones in their order, and a title that is too long continues in the note', () => {
  const cards = [
    { title: 'x'.repeat(2000), note: 'blue', dueDate: '2027-03-05' },
    { title: 'b' },
    { title: 'c' },
  ];
  const { card = [] } = importCards(store, { boardId: 'orders', sectionId: 'inbox', cards });
  // The existing card comes first, so the comparison also proves that the imported ones follow it.
  const positions = ['9000', ...card.map(({ position }) => position)];
  expect(positions.toSorted(Positioning2.comparePositions)).toEqual(positions);
  // Sorting keeps equal positions in place, so the check above would miss duplicates.
  expect(new Set(positions).size).toBe(4);
  expect(card[0]).toMatchObject({ sectionId: 'inbox', dueDate: '2027-03-05', pendingInitialSync: true });
  expect(card.map(({ name }) => name.length)).toEqual([CARD_TITLE_MAX_LENGTH, 1, 1]);
  // The note receives the whole title and not just the part cut off, then a blank line and the
  // original note.
  expect(card.map(({ note }) => note)).toEqual([`${'x'.repeat(2000)}\n\nblue`, '', '']);
});

test('a board without sections gets one for the imported cards', () => {
  const { section, card } = importCards(store, {
    boardId: 'empty',
    sectionId: undefined,
    cards: [{ title: 'a' }],
  });
  expect(section).toMatchObject([{ boardId: 'empty', name: 'import', position: '8000' }]);
  // The card must refer to the section created in the same updates.
  expect(card).toMatchObject([{ sectionId: section?.[0]?.id, position: '8000' }]);
});
