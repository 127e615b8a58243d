import { type RefObject, useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';
import { getLayerOpener, LAYER_CLASSNAME } from '../overlays/layerOrigins';
import { ACTIVE_FOCUS_LOCK } from './focusLock';
import { listTabStops } from './tabStops';

/** Whether the element is the opener of another popup that contains tab stops. */
function opensTabStops(element: Element): boolean {
  const layers = [...document.querySelectorAll(`.${LAYER_CLASSNAME}`)];
  return layers.some((layer) => getLayerOpener(layer)?.contains(element) && listTabStops(layer).length > 0);
}

function moveFocus(event: KeyboardEvent, popup: Element, opener: HTMLElement): void {
  const { activeElement } = document;
  const stops = listTabStops(popup);
  const [first] = stops;
  if (!first || !activeElement || popup.querySelector(ACTIVE_FOCUS_LOCK)) return;

  if (event.shiftKey) {
    if (activeElement !== first) return;
    event.preventDefault();
    opener.focus();
  } else if (opener.contains(activeElement)) {
    event.preventDefault();
    first.focus();
  } else if (activeElement === stops.at(-1) && !opensTabStops(activeElement)) {
    // The browser's default action then moves the focus to the element after the opener.
    opener.focus();
  }
}

/**
 * Puts a popup directly after its opener in the tab order, although it is rendered at the end of the page.
 */
export function useTabOrder(
  popup: RefObject<HTMLElement | null>,
  isOpen: boolean,
  getOpener: () => Element | null,
): void {
  const latestGetOpener = useLatest(getOpener);

  useEffect(() => {
    if (!isOpen) return;
    const handleKeyDown = (event: KeyboardEvent) => {
      const opener = latestGetOpener.current();
      if (event.key !== 'Tab' || event.defaultPrevented) return;
      if (popup.current && opener instanceof HTMLElement) moveFocus(event, popup.current, opener);
    };
    document.addEventListener('keydown', handleKeyDown);
    return () => document.removeEventListener('keydown', handleKeyDown);
  }, [isOpen, popup, latestGetOpener]);
}
