import type { GroupedItems, MultiColumnItem } from './MultiColumnGroup';

/** The column of an item, or all of them for one that stands in several. */
export type GroupBy<Item> = (item: Item) => string | readonly string[];

/**
 * The items in order. Those that `last` holds keep their order of then before they are sorted:
 * after an edit among thousands, that is one comparison for each in place of a dozen.
 */
export function sortItems<Item extends MultiColumnItem>(
  items: ReadonlyMap<string, Item>,
  sort: (a: Item, b: Item) => number,
  last: { items: ReadonlyMap<string, Item>; sorted: readonly Item[] } | undefined,
): readonly Item[] {
  const sorted = last?.sorted.filter((item) => items.get(item.id) === item) ?? [];
  for (const item of items.values()) if (last?.items.get(item.id) !== item) sorted.push(item);
  return sorted.sort(sort);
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
