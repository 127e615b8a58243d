/** What a cancelled task gives. */
export const CANCEL = Symbol('CANCEL');

export interface CancellableTask<Result> {
  readonly promise: Promise<Result | typeof CANCEL>;
  /** Ends the task at its next `yield`; a step under way goes on until there. */
  cancel(): void;
}

/** Runs steps that may wait for the user, such as a sign-in in the browser. Each `yield` is a point to stop at. */
export function createCancellableTask<Result>(
  steps: () => AsyncGenerator<void, Result, void>,
): CancellableTask<Result> {
  let isCancelled = false;
  const run = async (): Promise<Result | typeof CANCEL> => {
    const task = steps();
    while (!isCancelled) {
      const step = await task.next();
      if (step.done) return step.value;
    }
    return CANCEL;
  };
  return {
    promise: run(),
    cancel() {
      isCancelled = true;
    },
  };
}
