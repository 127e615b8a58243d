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
 * Calls the handler for every click, touch or focus outside the element that receives the returned props.
 * Content that the element renders in a portal counts as inside.
 *
 * Prefer `useOutSideClick`, which closes nested popups one at a time. Use this hook when moving the focus
 * away must also count.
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
    // The click that mounted the element may still be bubbling to the document.
    const timer = setTimeout(listen, 0);
    return () => {
      clearTimeout(timer);
      controller.abort();
    };
  }, [latest]);

  return useMemo(() => ({ onClick: markInside, onTouchStart: markInside, onFocus: markInside }), []);
}
