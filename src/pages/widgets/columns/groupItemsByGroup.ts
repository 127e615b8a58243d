import type { GroupedItems, MultiColumnItem } from './MultiColumnGroup';

/** With more changed items than this, sorting all of them is quicker. */
const MOST_PLACED_SINGLY = 8;

/** The column of an item, or all of them for one that stands in several. */
export type GroupBy<Item> = (item: Item) => string | readonly string[];

/**
 * The items in order. After an edit among thousands, only what differs from `last` is given a new place.
 */
export function sortItems<Item extends MultiColumnItem>(
  items: ReadonlyMap<string, Item>,
  sort: (a: Item, b: Item) => number,
  last: { items: ReadonlyMap<string, Item>; sort: typeof sort; sorted: readonly Item[] } | undefined,
): readonly Item[] {
  const all = [...items.values()];
  if (last?.sort !== sort) return all.sort(sort);
  const changed = all.filter((item) => last.items.get(item.id) !== item);
  if (changed.length > MOST_PLACED_SINGLY) return all.sort(sort);
  const isNothingGone = last.sorted.length + changed.length === all.length;
  const sorted = isNothingGone ? [...last.sorted] : last.sorted.filter((item) => items.get(item.id) === item);
  for (const item of changed) {
    const next = sorted.findIndex((other) => sort(item, other) < 0);
    sorted.splice(next === -1 ? sorted.length : next, 0, item);
  }
  return sorted;
}

/** Deals sorted items out to their columns. A column that holds what it held in `last` stays the same list. */
export function groupItemsByGroup<Item>(
  sorted: readonly Item[],
  groupIds: Iterable<string>,
  groupBy: GroupBy<Item>,
  last?: GroupedItems<Item>,
): GroupedItems<Item> {
  const grouped = new Map(Array.from(groupIds, (id) => [id, [] as Item[]]));
  for (const item of sorted) {
    const ids = groupBy(item);
    if (typeof ids === 'string') grouped.get(ids)?.push(item);
    else for (const id of new Set(ids)) grouped.get(id)?.push(item);
  }
  return new Map(
    Array.from(grouped, ([id, items]) => {
      const before = last?.get(id);
      const isSame = before?.length === items.length && items.every((item, index) => item === before[index]);
      return [id, isSame ? before : items];
    }),
  );
}
