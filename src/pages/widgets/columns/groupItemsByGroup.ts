import type { GroupedItems, MultiColumnItem } from './MultiColumnGroup';

/** With more changed items than this, a full sort is faster than inserting them one by one. */
const MAX_INCREMENTAL_CHANGES = 8;

/** Returns the ID of the item's column, or several IDs for an item that is shown in several columns. */
export type GroupBy<Item> = (item: Item) => string | readonly string[];

/** Sorts the items. If only a few differ from `last`, they are inserted into the previous order instead. */
export function sortItems<Item extends MultiColumnItem>(
  items: ReadonlyMap<string, Item>,
  sort: (a: Item, b: Item) => number,
  last: { items: ReadonlyMap<string, Item>; sort: typeof sort; sorted: readonly Item[] } | undefined,
): readonly Item[] {
  const all = [...items.values()];
  if (last?.sort !== sort) return all.sort(sort);
  const changed = all.filter((item) => last.items.get(item.id) !== item);
  if (changed.length > MAX_INCREMENTAL_CHANGES) return all.sort(sort);
  const hasOnlyAdditions = last.sorted.length + changed.length === all.length;
  const sorted = hasOnlyAdditions
    ? [...last.sorted]
    : last.sorted.filter((item) => items.get(item.id) === item);
  for (const item of changed) {
    const next = sorted.findIndex((other) => sort(item, other) < 0);
    sorted.splice(next === -1 ? sorted.length : next, 0, item);
  }
  return sorted;
}

/** Distributes sorted items to their columns. A column that is unchanged since `last` keeps its array. */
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
