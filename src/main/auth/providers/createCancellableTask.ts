/** The result of a cancelled task. */
export const CANCEL = Symbol('CANCEL');

export interface CancellableTask<Result> {
  readonly promise: Promise<Result | typeof CANCEL>;
  /** Stops the task at its next `yield`. The step that is currently running is not interrupted. */
  cancel(): void;
}

/** Runs a generator as a task that can be cancelled at each `yield`, such as a sign-in in the browser. */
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
