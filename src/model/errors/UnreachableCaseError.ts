/** A value outside a closed set. As the last case of a choice it also makes the compiler find missing ones. */
export class UnreachableCaseError extends Error {
  override readonly name = 'UnreachableCaseError';

  constructor(value: never) {
    super(`Unreachable case: ${JSON.stringify(value)}`);
  }
}
