export interface Asap {
  /** Runs the callback in a microtask. Returns an ID for `clearNextMicroTask`. */
  setNextMicroTask(callback: () => void): number;
  clearNextMicroTask(id: number): void;
}

export function createAsap(): Asap {
  let lastId = 0;
  const scheduled = new Set<number>();
  return {
    setNextMicroTask(callback) {
      const id = ++lastId;
      scheduled.add(id);
      queueMicrotask(() => {
        if (scheduled.delete(id)) callback();
      });
      return id;
    },
    clearNextMicroTask(id) {
      scheduled.delete(id);
    },
  };
}
