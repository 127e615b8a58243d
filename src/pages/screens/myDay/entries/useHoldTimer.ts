/*
 * Keeps a one-shot timer in a ref, so starting or stopping it causes no render.
 */
import { useEffect, useMemo, useRef } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/** Calls `onElapsed` once, `delay` milliseconds after `start`. Further starts do nothing until `stop`. */
export function useHoldTimer(delay: number, onElapsed: () => void): { start(): void; stop(): void } {
  const handleElapsed = useStableCallback(onElapsed);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const controls = useMemo(
    () => ({
      start() {
        // The id stays set after the timer has fired, so `??=` also blocks a second call until
        // `stop`.
        timer.current ??= setTimeout(handleElapsed, delay);
      },
      stop() {
        clearTimeout(timer.current);
        timer.current = undefined;
      },
    }),
    [delay, handleElapsed],
  );
  // Clears a pending timer on unmount, or when a new `delay` replaces the controls.
  useEffect(() => controls.stop, [controls]);
  return controls;
}
