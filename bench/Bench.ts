/** The argument of every benchmark file: `export default async function (bench: Bench) { … }`. */
export interface Bench {
  /** Calls `run` several times, then prints and returns the median duration in milliseconds. */
  measure(
    name: string,
    goal: string,
    run: () => unknown,
    options?: { runs?: number; warmUps?: number },
  ): Promise<number>;
  /** Prints a value that was measured elsewhere, such as inside a page. */
  report(name: string, goal: string, value: number, unit: string): void;
}

export function median(values: readonly number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = sorted.length >> 1;
  return sorted.length % 2
    ? (sorted[middle] ?? NaN)
    : ((sorted[middle - 1] ?? NaN) + (sorted[middle] ?? NaN)) / 2;
}
