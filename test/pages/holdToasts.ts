import { onTestFinished } from 'vitest';
import { DISMISS_TIMEOUT } from '../../src/pages/kit/toasts/MiniToastNotificationsProvider';

/**
 * Keeps each toast until the next one appears, because a slow test would otherwise miss it or the button in it. The
 * returned function dismisses it earlier.
 */
export function holdToasts(): () => void {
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
    return -held.push(callback);
  };
  window.setTimeout = schedule as typeof window.setTimeout;
  onTestFinished(() => {
    // Otherwise the test has replaced the timers itself.
    if (window.setTimeout === (schedule as typeof window.setTimeout)) window.setTimeout = setTimeout;
  });
  return dismiss;
}
