import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';

/** A value in the form that `useSyncExternalStore` reads. */
export interface Subscription<Value> {
  readonly getCurrentValue: () => Value;
  readonly subscribe: (listener: () => void) => () => void;
}

/** The initial value is computed on the first read. */
export function createSubscription<Value>(
  getInitialValue: () => Value,
): Subscription<Value> & { set(value: Value): void } {
  const emitter = createSingleEventEmitter();
  let current: { value: Value } | undefined;
  return {
    getCurrentValue() {
      current ??= { value: getInitialValue() };
      return current.value;
    },
    subscribe: emitter.on,
    set(value) {
      current = { value };
      emitter.emit();
    },
  };
}
