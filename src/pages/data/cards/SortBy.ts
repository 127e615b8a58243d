import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';

export type CardComparator = (a: CardRecord, b: CardRecord) => number;

const LAST = Number.MAX_SAFE_INTEGER;

function byKey(getKey: (card: CardRecord) => number): CardComparator {
  return (a, b) => getKey(a) - getKey(b);
}

/** Ranks a card by the first of `sortedIds` that it has. */
function byRank(sortedIds: readonly string[], getIds: (card: CardRecord) => readonly string[] | null) {
  return byKey((card) => {
    const rank = sortedIds.findIndex((id) => getIds(card)?.includes(id));
    return rank === -1 ? LAST : rank;
  });
}

/** The orders into which a section can be sorted. Cards that lack the value come last. */
export const SortBy = {
  dueDate: byKey(({ dueDate }) => (dueDate ? cardDueDateFromString(dueDate).date : LAST)),
  creationDate: byKey(({ creationDate }) => creationDate),
  name: ((a, b) => a.name.toLowerCase().localeCompare(b.name.toLowerCase())) as CardComparator,
  tags: (sortedTags: readonly { readonly id: string }[]) =>
    byRank(
      sortedTags.map(({ id }) => id),
      ({ tags }) => tags,
    ),
  assignee: (sortedMembers: readonly { readonly publicUserId: string }[]) =>
    byRank(
      sortedMembers.map(({ publicUserId }) => publicUserId),
      ({ owners }) => owners,
    ),
};
