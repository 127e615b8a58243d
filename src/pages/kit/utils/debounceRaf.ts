import { rafBatch } from './rafBatch';

/** Returns a function that calls `run` once in the next animation frame, with the latest arguments. */
export function debounceRaf<This, Parameters extends unknown[]>(
  run: (this: This, ...parameters: Parameters) => void,
): ((this: This, ...parameters: Parameters) => void) & { cancel(): void } {
  let pending: { readonly receiver: This; readonly parameters: Parameters } | undefined;
  let cancelFrame: (() => void) | undefined;

  function debounced(this: This, ...parameters: Parameters): void {
    if (!pending) {
      cancelFrame = rafBatch(() => {
        const call = pending;
        pending = undefined;
        if (call) run.apply(call.receiver, call.parameters);
      });
    }
    pending = { receiver: this, parameters };
  }

  return Object.assign(debounced, {
    cancel() {
      cancelFrame?.();
      pending = undefined;
    },
  });
}
