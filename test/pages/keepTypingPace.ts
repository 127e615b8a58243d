import { userEvent } from 'vitest/browser';

/** In milliseconds. What the page does sooner also happens between two keys of a fast typist. */
const KEY_INTERVAL = 100;

/** When the page's clock stopped, in the time of `performance.now()`. Null while it runs. */
let stopTime: number | null = null;

/** The IDs of the timers that started late, by the IDs that the page knows. */
const lateTimers = new Map<number, number>();
let timerCount = 0;

const { clearTimeout } = window;
window.clearTimeout = (id) => {
  clearTimeout(lateTimers.get(Number(id)) ?? id);
  lateTimers.delete(Number(id));
};

window.addEventListener(
  'keydown',
  (event) => {
    if (stopTime !== null) Object.defineProperty(event, 'timeStamp', { value: stopTime });
  },
  { capture: true },
);

/** Stops the page's clock until the returned function is called. Longer timers start only then. */
function stopClock(): () => void {
  const time = performance.now();
  const { setTimeout, clearTimeout } = window;
  const waiting = new Map<number, () => void>();
  const schedule = (callback: TimerHandler, delay = 0, ...values: unknown[]) => {
    if (delay < KEY_INTERVAL) return setTimeout(callback, delay, ...values);
    timerCount += 1;
    const id = -timerCount;
    waiting.set(id, () => lateTimers.set(id, setTimeout(callback, delay, ...values)));
    return id;
  };
  const clear = (id?: number) => {
    if (!waiting.delete(Number(id))) clearTimeout(id);
  };
  stopTime = time;
  performance.now = () => time;
  Object.assign(window, { setTimeout: schedule, clearTimeout: clear });
  return () => {
    stopTime = null;
    Reflect.deleteProperty(performance, 'now');
    Object.assign(window, { setTimeout, clearTimeout });
    for (const start of waiting.values()) start();
  };
}

/**
 * Lets the page take the keys of one call as typed without a pause, however long a busy machine needs for each. A text
 * would otherwise be saved before it is complete, or a second Enter would no longer belong to the first.
 */
function keepPace<Parameters extends unknown[]>(press: (...parameters: Parameters) => Promise<void>) {
  return async (...parameters: Parameters) => {
    const resume = stopClock();
    try {
      await press(...parameters);
    } finally {
      resume();
    }
  };
}
userEvent.keyboard = keepPace(userEvent.keyboard);
userEvent.type = keepPace(userEvent.type);
