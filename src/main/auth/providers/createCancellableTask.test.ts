import { expect, test } from 'vitest';
import { CANCEL, createCancellableTask } from './createCancellableTask';

test.each([
  [false, ['open', 'wait'], 'token'],
  [true, ['open'], CANCEL],
])(
  'stops at the next yield only if cancelled (cancelled: %s)',
  async (isCancelled, expectedSteps, result) => {
    const steps: string[] = [];
    const task = createCancellableTask(async function* () {
      steps.push(await Promise.resolve('open'));
      yield;
      steps.push('wait');
      return 'token';
    });
    if (isCancelled) task.cancel();

    expect(await task.promise).toBe(result);
    expect(steps).toEqual(expectedSteps);
  },
);
