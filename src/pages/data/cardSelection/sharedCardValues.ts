import { type CardDateValue, cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';

/** Splits the tags or owners of several cards into those that all cards have and those that only some have. */
export function getSharedIds(cards: readonly CardRecord[], field: 'tags' | 'owners') {
  const counts = new Map<string, number>();
  for (const card of cards) {
    for (const id of new Set(card[field])) counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  const ids = [...counts.keys()];
  return {
    shared: ids.filter((id) => counts.get(id) === cards.length),
    partial: ids.filter((id) => counts.get(id) !== cards.length),
  };
}

/** Returns the date that all cards have, or null if their dates differ. */
export function getSharedDate(
  cards: readonly CardRecord[],
  field: 'startDate' | 'dueDate',
): CardDateValue | null {
  const text = cards[0]?.[field];
  return text && cards.every((card) => card[field] === text) ? cardDueDateFromString(text) : null;
}
