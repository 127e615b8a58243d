import { useEffect, useMemo, useRef } from 'react';
import { type GroupBy, groupItemsByGroup, sortItems } from './groupItemsByGroup';
import type { GroupedItems, MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';

export interface GroupingOptions<Item> {
  items: ReadonlyMap<string, Item>;
  groups: ReadonlyMap<string, MultiColumnGroup>;
  groupBy: GroupBy<Item>;
  /** The order inside a column. Only an item and itself may be equal. */
  sort: (a: Item, b: Item) => number;
}

/** The items by column. Each grouping starts from the one before. */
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
