import { type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { belongsTo, findLayer, getLayerOpener } from '../overlays/layerOrigins';
import { isTypingIn } from './watchTyping';

/** Marks an element that is closing, so that the focus is never returned into it. */
export const CLOSING_ATTRIBUTE = 'data-closing';

/** Returns the element or, if it is removed or closing, the opener of the popup that contained it. */
function findFocusTarget(element: Element | null): Element | null {
  if (!element || (element.isConnected && !element.closest(`[${CLOSING_ATTRIBUTE}]`))) return element;
  const layer = findLayer(element);
  return layer && findFocusTarget(getLayerOpener(layer));
}

/**
 * When a layer closes while it has the focus, restores the focus to the previously focused element. If
 * nothing was focused (after opening with the mouse) and the user has since used the keyboard, the opener
 * gets the focus. With `prefersOpener` it always does after keyboard use.
 */
export function useReturnFocus(
  layer: RefObject<HTMLElement | null>,
  isOpen: boolean,
  getOpener: () => Element | null,
  prefersOpener = false,
): void {
  // Read during render, because a field inside the layer takes the focus before this hook's effects run.
  const origin = useMemo(() => (isOpen ? document.activeElement : null), [isOpen]);
  const openOrigin = useRef<Element | null>(null);
  /** Many callers no longer know the opener when they close the layer. */
  const lastOpener = useRef<Element | null>(null);
  const rememberOpener = useStableCallback(() => {
    lastOpener.current = isOpen ? getOpener() : null;
  });

  // A click on a button inside takes the focus from it.
  const wasBlurred = useRef(false);
  useLayoutEffect(() => {
    const { current: element } = layer;
    if (!isOpen || !element) return;
    const controller = new AbortController();
    const handleBlur = ({ relatedTarget }: FocusEvent) => {
      wasBlurred.current = relatedTarget === null;
    };
    element.addEventListener('focusout', handleBlur, { signal: controller.signal });
    return () => controller.abort();
  }, [isOpen, layer]);

  const findTarget = useStableCallback(() => {
    const active = document.activeElement;
    if (!openOrigin.current || !active || !layer.current) return null;
    const isKeyAfterClick =
      wasBlurred.current && active === document.body && window.event instanceof KeyboardEvent;
    if (!isKeyAfterClick && !belongsTo(active, layer.current)) return null;
    // Somebody else has closed the layer. What the user goes on typing must not press the opener.
    if (isTypingIn(active)) return null;
    let opener = getOpener() ?? lastOpener.current;
    // Inside another dialog, its focus lock would move the focus to the close button, and Enter would close it.
    const isKeyboardUsed = isKeyAfterClick || active.matches(':focus-visible');
    if (!isKeyboardUsed && !opener?.closest('[aria-modal="true"]')) opener = null;
    const origin = openOrigin.current === document.body ? null : findFocusTarget(openOrigin.current);
    // The user's action may have removed the previously focused control.
    const target = prefersOpener ? (findFocusTarget(opener) ?? origin) : (origin ?? findFocusTarget(opener));
    return target instanceof HTMLElement ? target : null;
  });

  // This can't be done in an effect cleanup: React would move the focus back into the closing layer.
  useLayoutEffect(() => {
    if (!isOpen) {
      findTarget()?.focus({ preventScroll: true });
      // A closing layer is inert, but the browser would leave the focus in it until the next frame.
      const active = document.activeElement;
      if (active instanceof HTMLElement && layer.current?.inert && layer.current.contains(active))
        active.blur();
    }
    openOrigin.current = origin;
    rememberOpener();
    wasBlurred.current = false;
  }, [isOpen, origin, findTarget, rememberOpener, layer]);

  // Handles unmounting while open. The focus lock is active until the removal completes, hence the microtask.
  useLayoutEffect(
    () => () => {
      const target = findTarget();
      queueMicrotask(() => {
        if (document.activeElement === document.body) target?.focus({ preventScroll: true });
      });
    },
    [findTarget],
  );
}
