import { SharedRecords } from '../../data/store/SharedRecords';
import type { GroupedItems, MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';

/** With more differences than this, a full sort is faster than applying them one by one. */
const MAX_INCREMENTAL_CHANGES = 32;

/** Returns the ID of the item's column, or several IDs for an item that is shown in several columns. */
export type GroupBy<Item> = (item: Item) => string | readonly string[];

export interface GroupingOptions<Item> {
  items: ReadonlyMap<string, Item>;
  groups: ReadonlyMap<string, MultiColumnGroup>;
  groupBy: GroupBy<Item>;
  /** The order within a column. Must never return 0 for two different items. */
  sort: (a: Item, b: Item) => number;
}

export interface Grouping<Item> extends GroupingOptions<Item> {
  readonly grouped: GroupedItems<Item>;
}

/**
 * Sorts the items into their columns. A column that is unchanged since `last` keeps its array, and if only a
 * few items have changed, the others aren't sorted or grouped again.
 */
export function groupItemsByGroup<Item extends MultiColumnItem>(
  options: GroupingOptions<Item>,
  last?: Grouping<Item>,
): GroupedItems<Item> {
  const { items, groups, groupBy, sort } = options;
  if (last?.groups !== groups || last.groupBy !== groupBy || last.sort !== sort) {
    return groupAll(options, last?.grouped);
  }
  const [removed, added] = [subtract(last.items, items), subtract(items, last.items)];
  if (removed.length + added.length > MAX_INCREMENTAL_CHANGES) return groupAll(options, last.grouped);

  const grouped = new Map(last.grouped);
  const changeColumns = (item: Item, change: (column: readonly Item[]) => Item[]) => {
    for (const id of new Set([groupBy(item)].flat())) {
      const column = grouped.get(id);
      if (column) grouped.set(id, change(column));
    }
  };
  for (const item of removed) changeColumns(item, (column) => column.toSpliced(column.indexOf(item), 1));
  for (const item of added) {
    changeColumns(item, (column) => column.toSpliced(findSortedIndex(column, item, sort), 0, item));
  }
  return grouped;
}

/** Returns the items that `others` lacks or holds in another version. */
function subtract<Item extends MultiColumnItem>(
  items: ReadonlyMap<string, Item>,
  others: ReadonlyMap<string, Item>,
): Item[] {
  if (items instanceof SharedRecords && others instanceof SharedRecords) return items.subtract(others);
  return [...items.values()].filter((item) => others.get(item.id) !== item);
}

function findSortedIndex<Item>(sorted: readonly Item[], item: Item, sort: (a: Item, b: Item) => number) {
  let [low, high] = [0, sorted.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (sort(sorted[middle] as Item, item) < 0) low = middle + 1;
    else high = middle;
  }
  return low;
}

function groupAll<Item>(
  { items, groups, groupBy, sort }: GroupingOptions<Item>,
  last: GroupedItems<Item> | undefined,
): GroupedItems<Item> {
  const grouped = new Map(Array.from(groups.keys(), (id) => [id, [] as Item[]]));
  for (const item of [...items.values()].sort(sort)) {
    const ids = groupBy(item);
    if (typeof ids === 'string') grouped.get(ids)?.push(item);
    else for (const id of new Set(ids)) grouped.get(id)?.push(item);
  }
  return new Map(
    Array.from(grouped, ([id, column]) => {
      const before = last?.get(id);
      const isSame =
        before?.length === column.length && column.every((item, index) => item === before[index]);
      return [id, isSame ? before : column];
    }),
  );
}
