/** A hidden window renders no frames, so callbacks run after this many milliseconds instead. */
const FRAMELESS_DELAY = 100;

interface Entry {
  callback: () => void;
}

interface Batch {
  entries: Set<Entry>;
  cancelFrame: () => void;
}

function requestFrame(run: () => void): () => void {
  const cancel = () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
  const runOnce = () => {
    cancel();
    run();
  };
  const frame = requestAnimationFrame(runOnce);
  const timer = setTimeout(runOnce, FRAMELESS_DELAY);
  return cancel;
}

function createRafBatch() {
  let openBatch: Batch | null = null;

  const runBatch = (batch: Batch) => {
    openBatch = null;
    for (const entry of batch.entries) {
      batch.entries.delete(entry);
      try {
        entry.callback();
      } catch (error) {
        // Report the error instead of throwing it, so that the rest of the batch still runs.
        reportError(error);
      }
    }
  };

  const startBatch = (): Batch => {
    const batch: Batch = { entries: new Set(), cancelFrame: requestFrame(() => runBatch(batch)) };
    return batch;
  };

  return (callback: () => void): (() => void) => {
    openBatch ??= startBatch();
    const batch = openBatch;
    const entry: Entry = { callback };
    batch.entries.add(entry);
    return () => {
      if (!batch.entries.delete(entry) || batch.entries.size > 0 || batch !== openBatch) return;
      batch.cancelFrame();
      openBatch = null;
    };
  };
}

/**
 * Runs the callback on the next animation frame, in one batch with all other callbacks. Returns a function
 * that cancels the callback. Prefer this to `requestAnimationFrame`, which never fires in a hidden window.
 */
export const rafBatch = createRafBatch();
