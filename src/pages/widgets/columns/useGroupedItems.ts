import { useEffect, useMemo, useRef } from 'react';
import { type GroupBy, groupItemsByGroup, sortItems } from './groupItemsByGroup';
import type { GroupedItems, MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';

export interface GroupingOptions<Item> {
  items: ReadonlyMap<string, Item>;
  groups: ReadonlyMap<string, MultiColumnGroup>;
  groupBy: GroupBy<Item>;
  /** The order within a column. Must never return 0 for two different items. */
  sort: (a: Item, b: Item) => number;
}

/** Sorts the items into columns, reusing the previous result where possible. */
export function useGroupedItems<Item extends MultiColumnItem>({
  items,
  groups,
  groupBy,
  sort,
}: GroupingOptions<Item>): GroupedItems<Item> {
  const last = useRef<{
    items: typeof items;
    sort: typeof sort;
    sorted: readonly Item[];
    grouped: GroupedItems<Item>;
  }>(undefined);
  const sorted = useMemo(() => sortItems(items, sort, last.current), [items, sort]);
  const grouped = useMemo(
    () => groupItemsByGroup(sorted, groups.keys(), groupBy, last.current?.grouped),
    [sorted, groups, groupBy],
  );
  useEffect(() => {
    last.current = { items, sort, sorted, grouped };
  }, [items, sort, sorted, grouped]);
  return grouped;
}
