type Listener<Value> = (value: Value) => void;

export interface SingleEventEmitter<Value> {
  /** Returns the function that unsubscribes. */
  on(listener: Listener<Value>): () => void;
  /** Unsubscribes after the next value. */
  once(listener: Listener<Value>): () => void;
  /** Removes all listeners if called without an argument. */
  off(listener?: Listener<Value>): void;
  emit(value: Value): void;
  listenerCount(): number;
  /** Buffers emitted values until `run` finishes, and discards them if it throws or rejects. */
  transaction(run: () => Promise<unknown>): Promise<void>;
  transaction(run: () => void): void;
}

export function createSingleEventEmitter<Value = void>(): SingleEventEmitter<Value> {
  const listeners = new Set<Listener<Value>>();
  const onceListeners = new Set<Listener<Value>>();
  let buffered: Value[] = [];
  let openTransactions = 0;

  const off = (listener?: Listener<Value>): void => {
    if (listener) {
      listeners.delete(listener);
      onceListeners.delete(listener);
    } else {
      listeners.clear();
      onceListeners.clear();
    }
  };

  const on = (listener: Listener<Value>): (() => void) => {
    listeners.add(listener);
    return () => off(listener);
  };

  const emit = (value: Value): void => {
    if (openTransactions > 0) {
      buffered.push(value);
      return;
    }
    for (const listener of listeners) listener(value);
    for (const listener of onceListeners) listeners.delete(listener);
    onceListeners.clear();
  };

  const endTransaction = (): void => {
    openTransactions--;
    if (openTransactions > 0) return;
    const released = buffered;
    buffered = [];
    for (const value of released) emit(value);
  };

  const failTransaction = (error: unknown): never => {
    buffered = [];
    openTransactions--;
    throw error;
  };

  function transaction(run: () => Promise<unknown>): Promise<void>;
  function transaction(run: () => void): void;
  function transaction(run: () => unknown): Promise<void> | void {
    openTransactions++;
    let running: PromiseLike<unknown> | undefined;
    try {
      running = run() as typeof running;
    } catch (error) {
      return failTransaction(error);
    }
    if (typeof running?.then !== 'function') return endTransaction();
    return Promise.resolve(running).then(endTransaction, failTransaction);
  }

  return {
    on,
    once(listener) {
      onceListeners.add(listener);
      return on(listener);
    },
    off,
    emit,
    listenerCount: () => listeners.size,
    transaction,
  };
}
