import { isPassiveEventListenersSupperted } from './browserSupport';
import { rafBatch } from './rafBatch';

const listeners = new Set<() => void>();
let isScheduled = false;

function notify(): void {
  isScheduled = false;
  for (const listener of listeners) listener();
}

function handleResize(): void {
  if (isScheduled) return;
  isScheduled = true;
  rafBatch(notify);
}

/**
 * Calls the callback after the window is resized, at most once per frame. Returns an unsubscribe function.
 */
export function windowResizeListener(callback: () => void): () => void {
  if (listeners.size === 0) {
    window.addEventListener(
      'resize',
      handleResize,
      isPassiveEventListenersSupperted() ? { passive: true } : false,
    );
  }
  listeners.add(callback);
  return () => {
    listeners.delete(callback);
    if (listeners.size === 0) window.removeEventListener('resize', handleResize);
  };
}
