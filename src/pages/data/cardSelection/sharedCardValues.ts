import { isSameDay, startOfDay } from 'date-fns';
import { isEqual } from 'es-toolkit';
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

/**
 * Returns the date that all cards have, or null if their dates differ. It has no time if only the days are the same.
 */
export function getSharedDate(
  cards: readonly CardRecord[],
  field: 'startDate' | 'dueDate',
): CardDateValue | null {
  const dates = cards.map((card) => (card[field] ? cardDueDateFromString(card[field]) : null));
  const [first] = dates;
  if (!first || !dates.every((date) => date && isSameDay(date.date, first.date))) return null;
  return dates.every((date) => isEqual(date, first))
    ? first
    : { date: startOfDay(first.date).getTime(), hasTime: false };
}
