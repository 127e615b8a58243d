/** Milliseconds in which a user who wants to type at once has begun. */
const START_DELAY = 1000;
/** Milliseconds without a key after which they have finished. */
const TYPING_PAUSE = 2000;

/**
 * Runs the callback once the user isn't typing: a new board has the cursor in the name of its first section, and the tour
 * would take the focus. Returns a function that cancels it.
 */
export function afterTyping(callback: () => void): () => void {
  const controller = new AbortController();
  const { signal } = controller;
  const start = () => {
    controller.abort();
    callback();
  };
  let timer = setTimeout(start, START_DELAY);
  const postpone = () => {
    clearTimeout(timer);
    timer = setTimeout(start, TYPING_PAUSE);
  };
  window.addEventListener('keydown', postpone, { capture: true, signal });
  signal.addEventListener('abort', () => clearTimeout(timer));
  return () => controller.abort();
}
