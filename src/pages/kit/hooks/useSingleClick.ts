import { useDebounceCallback } from './useDebounceCallback';
import { useStableCallback } from './useStableCallback';
import { useUnmount } from './useUnmount';

/** How long a click waits for the second one of a double click, in milliseconds. */
const DOUBLE_CLICK_MS = 300;

/** Returns a function to call on a click. It runs the callback soon afterwards, unless the user presses again. */
export function useSingleClick(callback: () => void): () => void {
  const runSoon = useDebounceCallback(useStableCallback(callback), DOUBLE_CLICK_MS);
  useUnmount(runSoon.cancel);
  return () => {
    runSoon();
    // What the click opens must not cover what the user presses next, for example another card or a text field.
    window.addEventListener('pointerdown', runSoon.cancel, { capture: true, once: true });
  };
}
