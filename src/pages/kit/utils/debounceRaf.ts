/** Returns a function that calls `run` once in the next animation frame, with the latest arguments. */
export function debounceRaf<This, Parameters extends unknown[]>(
  run: (this: This, ...parameters: Parameters) => void,
): ((this: This, ...parameters: Parameters) => void) & { cancel(): void } {
  let pending: { readonly receiver: This; readonly parameters: Parameters } | undefined;
  let frame = 0;

  function debounced(this: This, ...parameters: Parameters): void {
    if (!pending) {
      frame = requestAnimationFrame(() => {
        const call = pending;
        pending = undefined;
        if (call) run.apply(call.receiver, call.parameters);
      });
    }
    pending = { receiver: this, parameters };
  }

  return Object.assign(debounced, {
    cancel() {
      cancelAnimationFrame(frame);
      pending = undefined;
    },
  });
}
