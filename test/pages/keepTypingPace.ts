import { userEvent } from 'vitest/browser';

/** In milliseconds. What the page does sooner also happens between two keys of a fast typist. */
const KEY_INTERVAL = 100;
/** How much slower the page's clock runs between keys. If it stood still, a loop that waits for it would never end. */
const SLOWDOWN = 100;

/** When the current call began to type, in the time of `performance.now()`. Null while none does. */
let typingStart: number | null = null;

/** Starts the timers that wait for the last key, by the IDs that the page knows. */
const waiting = new Map<number, () => void>();
/** The IDs of the timers that started late, by the IDs that the page knows. */
const lateTimers = new Map<number, number>();
let timerCount = 0;

// These stay in place between the calls, so a test's fake timers replace and restore them like the browser's own.
const { setTimeout, clearTimeout } = window;
const readTime = performance.now.bind(performance);
const replacements = {
  setTimeout(callback: TimerHandler, delay = 0, ...values: unknown[]) {
    if (typingStart === null || delay < KEY_INTERVAL) return setTimeout(callback, delay, ...values);
    timerCount += 1;
    const id = -timerCount;
    waiting.set(id, () => lateTimers.set(id, setTimeout(callback, delay, ...values)));
    return id;
  },
  clearTimeout(id?: number) {
    if (!waiting.delete(Number(id))) clearTimeout(lateTimers.get(Number(id)) ?? id);
    lateTimers.delete(Number(id));
  },
};
Object.assign(window, replacements);
performance.now = () => {
  const time = readTime();
  return typingStart === null ? time : typingStart + (time - typingStart) / SLOWDOWN;
};

window.addEventListener(
  'keydown',
  (event) => {
    if (typingStart !== null) Object.defineProperty(event, 'timeStamp', { value: typingStart });
  },
  { capture: true },
);

/**
 * Lets the page take the keys of one call as typed without a pause, however long a busy machine needs for each. A text
 * would otherwise be saved before it is complete, or a second Enter would no longer belong to the first.
 */
function keepPace<Parameters extends unknown[]>(press: (...parameters: Parameters) => Promise<void>) {
  return async (...parameters: Parameters) => {
    typingStart = readTime();
    try {
      await press(...parameters);
    } finally {
      typingStart = null;
      for (const start of waiting.values()) start();
      waiting.clear();
    }
  };
}
userEvent.keyboard = keepPace(userEvent.keyboard);
userEvent.type = keepPace(userEvent.type);
