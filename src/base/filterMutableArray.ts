/** Filters the array in place. */
export function filterMutableArray<Item>(array: Item[], keep: (item: Item, index: number) => boolean): void {
  const kept = array.filter(keep);
  array.length = 0;
  for (const item of kept) array.push(item);
}
