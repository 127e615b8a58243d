/** -1, the answer of a search that found nothing, gives an unchanged copy. */
export function withoutIndex<Item>(array: readonly Item[], index: number): Item[] {
  return array.filter((_, i) => i !== index);
}
