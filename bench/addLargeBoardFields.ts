/*
 * Gives a large board custom fields and field values through the account's device. Each definition
 * is saved before the values that refer to its ID are pushed in batches, and a pull comes last.
 */
import { randomUUID } from 'node:crypto';
import { chunk } from 'es-toolkit';
import type { LargeBoard } from './createLargeBoard';

const BATCH_SIZE = 2_000;

const STAGES = [
  { id: 'planned', name: 'Planned', color: '#fd7a4c' },
  { id: 'done', name: 'Done', color: '#2dc2a8' },
];
const FIELDS = [
  { name: 'Stage', type: 'DROPDOWN', properties: { dropdownOptions: STAGES }, value: null },
  { name: 'Price', type: 'CURRENCY', value: { currency: 'EUR', amount: 96 } },
  { name: 'Pieces', type: 'NUMBER', value: { number: 4 } },
  { name: 'Progress', type: 'PROGRESS', value: { progress: 40 } },
  { name: 'Rating', type: 'RATING', value: { rating: 3 } },
  { name: 'Shelf', type: 'TEXT', value: { text: 'Left, at the top' } },
];

/** Adds six custom fields to the board and fills them on every second card. */
export async function addLargeBoardFields({ account, boardId, cardIds }: LargeBoard): Promise<void> {
  const { device } = account;
  const cards = cardIds.flat().filter((_, index) => index % 2 === 0);
  for (const { value, ...field } of FIELDS) {
    const id = randomUUID();
    await device.post('/me/custom_fields/save', { ...field, id, boardId, creationDate: Date.now() });
    // Stage has no value, so its cells stay empty until one is chosen, and the loop goes on to
    // Price.
    if (!value) continue;
    const values = cards.map((cardId) => ({ id: randomUUID(), cardId, customFieldId: id, value }));
    // With 5,000 cards, the 2,500 values of a field make one batch of 2,000 and one of 500.
    for (const batch of chunk(values, BATCH_SIZE)) await device.push({ customFieldValue: batch });
  }
  await device.pull();
}
