/*
 * Groups again only when items, groups, groupBy or sort changes identity, and passes the last
 * committed grouping together with its options to groupItemsByGroup.
 */
import { useEffect, useMemo, useRef } from 'react';
import { type Grouping, type GroupingOptions, groupItemsByGroup } from './groupItemsByGroup';
import type { GroupedItems, MultiColumnItem } from './MultiColumnGroup';

/** Sorts the items into columns, reusing the previous result where possible. */
export function useGroupedItems<Item extends MultiColumnItem>({
  items,
  groups,
  groupBy,
  sort,
}: GroupingOptions<Item>): GroupedItems<Item> {
  const last = useRef<Grouping<Item>>(undefined);
  const grouping = useMemo(() => {
    const options = { items, groups, groupBy, sort };
    return { ...options, grouped: groupItemsByGroup(options, last.current) };
  }, [items, groups, groupBy, sort]);
  // Stored after the commit, so a render that React discards can't become the previous result.
  useEffect(() => {
    last.current = grouping;
  }, [grouping]);
  return grouping.grouped;
}
