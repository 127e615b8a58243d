export interface MemoizedOnce<This, Parameters extends unknown[], Result> {
  (this: This, ...parameters: Parameters): Result;
  clearCache(): void;
}

const isSame = (a: unknown, b: unknown) => a === b || (Number.isNaN(a) && Number.isNaN(b));

/** Caches the most recent call only: calling again with the same arguments returns the cached result. */
export function memoizeOnce<This, Parameters extends unknown[], Result>(
  fn: (this: This, ...parameters: Parameters) => Result,
): MemoizedOnce<This, Parameters, Result> {
  let last: { parameters: Parameters; result: Result } | null = null;

  function memoized(this: This, ...parameters: Parameters): Result {
    const isKnown =
      last?.parameters.length === parameters.length &&
      last.parameters.every((parameter, index) => isSame(parameter, parameters[index]));
    if (!last || !isKnown) last = { parameters, result: fn.apply(this, parameters) };
    return last.result;
  }

  return Object.assign(memoized, {
    clearCache: () => {
      last = null;
    },
  });
}
