/** Throw this in the default case of a `switch`, so that the compiler reports unhandled cases. */
export class UnreachableCaseError extends Error {
  override readonly name = 'UnreachableCaseError';

  constructor(value: never) {
    super(`Unreachable case: ${JSON.stringify(value)}`);
  }
}
