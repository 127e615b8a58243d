import { type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { belongsTo, findLayer, getLayerOpener } from '../overlays/layerOrigins';

/** Marks what is closing: the focus must not go back into it. */
export const CLOSING_ATTRIBUTE = 'data-closing';

/** The element, or what opened the popup around it once that is gone. */
function findFocusHome(element: Element | null): Element | null {
  if (!element || (element.isConnected && !element.closest(`[${CLOSING_ATTRIBUTE}]`))) return element;
  const layer = findLayer(element);
  return layer && findFocusHome(getLayerOpener(layer));
}

/**
 * When something closes that has the focus, puts the focus back where it was before. After an opening by mouse it
 * was nowhere: then whoever has gone on by keyboard gets to the opener.
 */
export function useReturnFocus(
  layer: RefObject<HTMLElement | null>,
  isOpen: boolean,
  getOpener: () => Element | null,
): void {
  // Read while rendering: a field inside takes the focus before any effect runs.
  const origin = useMemo(() => (isOpen ? document.activeElement : null), [isOpen]);
  const openOrigin = useRef<Element | null>(null);

  const findHome = useStableCallback(() => {
    const active = document.activeElement;
    if (!openOrigin.current || !active || !layer.current || !belongsTo(active, layer.current)) return null;
    const opener = active.matches(':focus-visible') ? getOpener() : null;
    const origin = openOrigin.current === document.body ? null : findFocusHome(openOrigin.current);
    // What was chosen may have replaced the control that had the focus.
    const home = origin ?? findFocusHome(opener);
    return home instanceof HTMLElement ? home : null;
  });

  // In the effect's cleanup React would put the focus back into what closes.
  useLayoutEffect(() => {
    if (!isOpen) findHome()?.focus({ preventScroll: true });
    openOrigin.current = origin;
  }, [isOpen, origin, findHome]);

  // Taken away while open: its focus lock still holds until the removal is over.
  useLayoutEffect(
    () => () => {
      const home = findHome();
      queueMicrotask(() => {
        if (document.activeElement === document.body) home?.focus({ preventScroll: true });
      });
    },
    [findHome],
  );
}
