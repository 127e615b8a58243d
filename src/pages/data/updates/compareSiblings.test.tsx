import { useAtomValue } from 'jotai';
import { expect, test } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { cardChecklistSelectors } from '../checklists/cardChecklistSelectors';
import { groceryCardsState } from '../grocery/grocerySelectors';

const PLACE = { cardId: 'card', checklistId: 'list', grocerySectionId: 'fruit', position: '8000' };
/** Each member's own item was in the store first. */
const ITEMS = [
  { ...PLACE, id: 'apples', creationDate: 2 },
  { ...PLACE, id: 'pears', creationDate: 1 },
  { ...PLACE, id: 'dates', creationDate: 2 },
];

test.each([
  ['one member', ITEMS],
  ['the other member', ITEMS.toReversed()],
])('items that two members have added at the same moment are in the same order for %s', async (_, items) => {
  const records = {
    card: [{ id: 'card' }],
    cardChecklist: [{ id: 'list', cardId: 'card' }],
    checklistItem: items,
    grocerySection: [{ id: 'fruit' }],
    groceryCard: items,
  };
  const { result } = await renderWithRecords(records, () => [
    useAtomValue(cardChecklistSelectors.withItemsByCardId('card'))[0]?.items,
    useAtomValue(groceryCardsState.bySectionId('fruit')),
  ]);
  const expected = ['pears', 'apples', 'dates'];
  expect(result.current.map((list) => list?.map(({ id }) => id))).toEqual([expected, expected]);
});
