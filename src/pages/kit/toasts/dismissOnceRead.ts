/** Milliseconds for which the user can read a toast that has a button. */
export const READING_TIME = 8000;

/** Milliseconds between two looks at whether the pointer or the focus has left the toast. */
const HOLD_INTERVAL = 1000;

/** Keys that don't act on the page: they lead to the toast's buttons or silence a screen reader. */
const PASSIVE_KEYS: readonly string[] = ['Tab', 'Shift', 'Control', 'Alt', 'Meta'];

/**
 * Calls `dismiss` once the user has had time to read the toast, but not while the pointer or the focus is on it. The time
 * begins when the toast appears or, if the user may be away, with the next click or key. With `atNextInput`, the toast
 * also waits for a click or key elsewhere. Returns a function that stops this.
 */
export function dismissOnceRead(
  toast: HTMLElement,
  leaves: 'onceRead' | 'atNextInput',
  dismiss: () => void,
): () => void {
  const controller = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isRead = false;
  let isWaiting = leaves === 'atNextInput';

  const leave = () => {
    isRead = true;
    clearTimeout(timer);
    if (isWaiting) return;
    const isHeld = toast.matches(':hover') || toast.contains(document.activeElement);
    if (isHeld) timer = setTimeout(leave, HOLD_INTERVAL);
    else dismiss();
  };
  const startReading = () => {
    timer ??= setTimeout(leave, READING_TIME);
  };
  const handleInput = (event: Event) => {
    if (event instanceof KeyboardEvent && PASSIVE_KEYS.includes(event.key)) return;
    if (event.target instanceof Node && toast.contains(event.target)) return;
    isWaiting = false;
    if (isRead) leave();
    else startReading();
  };

  // The browser remembers the last click or key for a few seconds.
  if (navigator.userActivation?.isActive) startReading();
  for (const type of ['pointerdown', 'keydown']) {
    window.addEventListener(type, handleInput, { capture: true, signal: controller.signal });
  }
  return () => {
    controller.abort();
    clearTimeout(timer);
  };
}
