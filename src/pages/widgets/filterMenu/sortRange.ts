/** Compares two timestamps for an ascending sort; null sorts last. */
export function sortRange(a: number | null, b: number | null): number {
  if (a === null || b === null) return Number(a === null) - Number(b === null);
  return a - b;
}
