import { type RefObject, useLayoutEffect, useMemo } from 'react';
import { useLatest } from '../hooks/useLatest';
import { belongsTo, findLayer, getLayerOpener } from './layerOrigins';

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
  const latestGetOpener = useLatest(getOpener);

  useLayoutEffect(() => {
    if (!isOpen) return;
    return () => {
      const active = document.activeElement;
      if (!active || !layer.current || !belongsTo(active, layer.current)) return;
      const wasSomewhere = origin && origin !== document.body;
      const opener = active.matches(':focus-visible') ? latestGetOpener.current() : null;
      const home = findFocusHome(wasSomewhere ? origin : opener);
      if (home instanceof HTMLElement) home.focus({ preventScroll: true });
    };
  }, [isOpen, layer, origin, latestGetOpener]);
}
