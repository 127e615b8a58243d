import { useEffect, useRef } from 'react';

interface PointerGesture {
  onMove: (event: PointerEvent) => void;
  /** Also called if the user presses Escape or the component disappears. */
  onEnd: () => void;
  /** Called after `onEnd` when the pointer is released. */
  onRelease: () => void;
}

/** Returns a function that follows a pressed pointer until it is released. */
export function usePointerGesture(): (gesture: PointerGesture) => void {
  const stop = useRef<(() => void) | null>(null);
  useEffect(() => () => stop.current?.(), []);

  return ({ onMove, onEnd, onRelease }) => {
    const controller = new AbortController();
    const { signal } = controller;
    const finish = () => {
      controller.abort();
      stop.current = null;
      onEnd();
    };
    stop.current = finish;
    const release = () => {
      finish();
      onRelease();
    };
    const cancelByKey = (event: KeyboardEvent) => {
      event.stopPropagation();
      if (event.key === 'Escape') finish();
      // A shortcut would open a dialog or another view under the pressed pointer.
      else event.preventDefault();
    };
    window.addEventListener('pointermove', onMove, { signal });
    window.addEventListener('pointercancel', finish, { signal });
    window.addEventListener('pointerup', release, { signal });
    window.addEventListener('keydown', cancelByKey, { signal, capture: true });
  };
}
