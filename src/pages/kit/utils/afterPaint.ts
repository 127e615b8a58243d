import { rafBatch } from './rafBatch';

/** Resolves after the browser has painted the next frame, so that a spinner is visible before long work starts. */
export function waitForPaint(): Promise<void> {
  return new Promise((resolve) => {
    afterPaint(resolve);
  });
}

/** Runs the callback after the browser has painted the next frame. Returns a function that cancels it. */
export function afterPaint(callback: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancelFrame = rafBatch(() => {
    timer = setTimeout(callback);
  });
  return () => {
    cancelFrame();
    clearTimeout(timer);
  };
}
