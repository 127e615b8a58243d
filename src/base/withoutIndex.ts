/** Returns an unchanged copy for an index of -1, so the result of `findIndex` can be passed directly. */
export function withoutIndex<Item>(array: readonly Item[], index: number): Item[] {
  return array.filter((_, i) => i !== index);
}
