import { DISMISS_TIMEOUT } from '../../src/pages/kit/toasts/MiniToastNotificationsProvider';

/** In milliseconds. In the end, a toast must stop covering what the test clicks next. */
const LONG_TIMEOUT = 10 * DISMISS_TIMEOUT;

/**
 * Keeps each toast for longer or until the next one appears, because a slow test would otherwise miss it or the button in
 * it. `dismiss` ends the current one at once, and `release` restores the timers.
 */
export function holdToasts(): { dismiss: () => void; release: () => void } {
  const held: (() => void)[] = [];
  const dismiss = () => {
    for (const callback of held.splice(0)) callback();
  };
  const { setTimeout } = window;
  const schedule = (callback: () => void, delay?: number, ...values: unknown[]) => {
    // Other timers have the same delay.
    if (delay !== DISMISS_TIMEOUT || callback.name !== 'dismiss')
      return setTimeout(callback, delay, ...values);
    dismiss();
    held.push(callback);
    return setTimeout(callback, LONG_TIMEOUT);
  };
  window.setTimeout = schedule as typeof window.setTimeout;
  const release = () => {
    // Otherwise the test has replaced the timers itself.
    if (window.setTimeout === (schedule as typeof window.setTimeout)) window.setTimeout = setTimeout;
  };
  return { dismiss, release };
}
