import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { areObjectsShallowEqual } from '../../../base/areObjectsShallowEqual';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import type { CustomViewCardEntry, CustomViewGroup, CustomViewGroupHeading } from './CustomViewGroup';

/**
 * Puts the columns that the user has arranged first, in that order, followed by the others in their own order.
 * `order` also keeps the IDs of columns that are absent at the moment, because they may return.
 */
export function orderGroups(
  groups: readonly CustomViewGroup[],
  storedOrder: readonly string[],
): { groups: readonly CustomViewGroup[]; order: readonly string[]; hasNewIds: boolean } {
  const stored = new Set(storedOrder);
  const newIds = groups.map(({ id }) => id).filter((id) => !stored.has(id));
  const order = [...storedOrder, ...newIds];
  const ranks = new Map(order.map((id, rank) => [id, rank]));
  const getRank = ({ id }: CustomViewGroup) => ranks.get(id) ?? order.length;
  return { groups: [...groups].sort((a, b) => getRank(a) - getRank(b)), order, hasNewIds: newIds.length > 0 };
}

/** Applies a new order of the shown columns to the stored one, in which the absent columns keep their places. */
export function reorderStoredIds(storedOrder: readonly string[], shownIds: readonly string[]): string[] {
  const shown = new Set(shownIds);
  const rest = [...shownIds];
  const reordered = storedOrder.map((id) => (shown.has(id) ? (rest.shift() ?? id) : id));
  return [...reordered, ...rest];
}

/** Counts a card once for each of its assignees in each column. */
export function countCardsByMember(groups: readonly CustomViewGroup[]): ReadonlyMap<string, number> {
  const counts = new Map<string, number>();
  for (const { cards } of groups) {
    for (const { card } of cards) {
      for (const id of card.owners ?? []) counts.set(id, (counts.get(id) ?? 0) + 1);
    }
  }
  return counts;
}

function isSameEntry(a: CustomViewCardEntry, b: CustomViewCardEntry): boolean {
  return (
    a.card === b.card &&
    a.section === b.section &&
    a.board === b.board &&
    a.subGroup?.value === b.subGroup?.value
  );
}

function isSameHeading(a: CustomViewGroupHeading, b: CustomViewGroupHeading): boolean {
  if (a.type !== CustomViewType.DUE_DATE || b.type !== CustomViewType.DUE_DATE)
    return areObjectsShallowEqual(a, b);
  return areObjectsShallowEqual(a.interval, b.interval);
}

/** Lets an edit re-render only what it changes: the other columns keep their identity, and so do the other cards. */
export function reuseUnchangedGroups(
  groups: readonly CustomViewGroup[],
  last: readonly CustomViewGroup[],
): readonly CustomViewGroup[] {
  const lastById = new Map(last.map((group) => [group.id, group]));
  return groups.map((group) => {
    const previous = lastById.get(group.id);
    if (!previous) return group;
    const entries = new Map(previous.cards.map((entry) => [entry.id, entry]));
    const cards = group.cards.map((entry) => {
      const known = entries.get(entry.id);
      return known && isSameEntry(entry, known) ? known : entry;
    });
    const isUnchanged =
      areArraysShallowEqual(cards, previous.cards) && isSameHeading(group.heading, previous.heading);
    return isUnchanged ? previous : { ...group, cards };
  });
}
