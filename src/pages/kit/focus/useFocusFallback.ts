import { useEffect } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { watchKeys } from './watchKeys';

/** Starts with the element itself. */
function getAncestors(element: Element): Element[] {
  const ancestors: Element[] = [];
  for (let next: Element | null = element; next; next = next.parentElement) ancestors.push(next);
  return ancestors;
}

/**
 * Moves the focus to the element that `findFallback` returns when a keyboard user's focused element is
 * removed and nothing else takes the focus. Mount it once per page. If `findFallback` returns null, it is
 * called again when the page changes, so a view that is still loading gets the focus too.
 *
 * `findFallback` receives what is left of the place in the page where the user was last, not counting popups.
 */
export function useFocusFallback(findFallback: (place: Element | undefined) => HTMLElement | null): void {
  const find = useStableCallback(findFallback);

  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    /** Null while the pointer is in use: a focus ring that appears by itself would distract. */
    let focused: Element | null = null;
    /** The element that last had the focus outside of popups, and its ancestors. */
    let place: readonly Element[] = [];
    let isKeyboard = false;
    let frame = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const getPause = watchKeys(controller.signal);
    const isLost = () => focused?.isConnected === false && document.activeElement === document.body;
    const recover = () => {
      // An open dialog restores the focus within itself.
      const isDialogOpen = document.querySelector('[aria-modal="true"]:not([inert] *)');
      if (!isLost() || isDialogOpen) return;
      const pause = getPause();
      clearTimeout(timer);
      if (pause > 0) timer = setTimeout(recover, pause);
      else find(place.find((element) => element.isConnected))?.focus({ preventScroll: true });
    };
    // Waits a frame, so that a component that knows a better target can focus it first.
    const observer = new MutationObserver(() => {
      if (!isLost()) return;
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(recover);
    });
    observer.observe(document.body, { childList: true, subtree: true });

    const remember = () => {
      if (isKeyboard && document.activeElement !== document.body) focused = document.activeElement;
    };
    const handleFocus = ({ target }: FocusEvent) => {
      remember();
      if (target instanceof Element && !target.closest('.PortalRoot')) place = getAncestors(target);
    };
    const handleKeyDown = () => {
      isKeyboard = true;
      remember();
    };
    const handlePointerDown = () => {
      isKeyboard = false;
      focused = null;
    };
    window.addEventListener('keydown', handleKeyDown, options);
    window.addEventListener('pointerdown', handlePointerDown, options);
    window.addEventListener('focusin', handleFocus, options);
    return () => {
      controller.abort();
      observer.disconnect();
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [find]);
}
