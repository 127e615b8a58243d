import { type SyntheticEvent, useEffect, useMemo } from 'react';
import { useLatest } from '../hooks/useLatest';

type InteractionEvent = MouseEvent | TouchEvent | FocusEvent;

const insideEvents = new WeakSet<Event>();

const markInside = (event: SyntheticEvent) => void insideEvents.add(event.nativeEvent);

export interface InsideEventHandlers {
  onClick: (event: SyntheticEvent) => void;
  onTouchStart: (event: SyntheticEvent) => void;
  onFocus: (event: SyntheticEvent) => void;
}

/**
 * Calls the handler for every click, touch and entry of the focus that did not pass through the element
 * which gets the returned properties. What the element draws in a portal counts as inside.
 */
export function useOnInteractionOutside(handler: (event: InteractionEvent) => void): InsideEventHandlers {
  const latest = useLatest(handler);

  useEffect(() => {
    const controller = new AbortController();
    const listen = () => {
      const handle = (event: InteractionEvent) => {
        if (!insideEvents.has(event)) latest.current(event);
      };
      const { signal } = controller;
      document.addEventListener('click', handle, { signal });
      document.addEventListener('touchstart', handle, { signal, passive: true });
      document.addEventListener('focusin', handle, { signal });
    };
    // The press that made the element appear is still on its way up.
    const timer = setTimeout(listen, 0);
    return () => {
      clearTimeout(timer);
      controller.abort();
    };
  }, [latest]);

  return useMemo(() => ({ onClick: markInside, onTouchStart: markInside, onFocus: markInside }), []);
}
