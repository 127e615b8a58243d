import { useCallback, useEffect, useRef } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { OPEN_DIALOG } from '../modals/OPEN_DIALOG';
import { FOCUSABLE, findNearestTabStop } from './tabStops';
import { CLOSING_ATTRIBUTE } from './useReturnFocus';
import { watchTyping } from './watchTyping';

/** Starts with the element itself. */
function getAncestors(element: Element): Element[] {
  const ancestors: Element[] = [];
  for (let next: Element | null = element; next; next = next.parentElement) ancestors.push(next);
  return ancestors;
}

/** Where in the page the user was last, not counting popups. */
export interface FocusPlace {
  /** The element that had the focus or, if it has been removed, the innermost ancestor that is left. */
  readonly element: Element | undefined;
  /** What was next to the removed part of the page: first what followed it, then what preceded it. */
  readonly neighbours: readonly Element[];
  /** If the element was in a pane with `data-focus-scope`: the nearest control that is left there. */
  readonly nearestInPane: HTMLElement | undefined;
}

/**
 * Moves the focus to the element that `findFallback` returns when a keyboard user's focused element is
 * removed and nothing else takes the focus. Mount it once per page. If `findFallback` returns null, it is
 * called again when the page changes, so a view that is still loading gets the focus too.
 *
 * Returns a function that gives up the focus, as if the focused element had been removed.
 */
export function useFocusFallback(findFallback: (place: FocusPlace) => HTMLElement | null): () => void {
  const find = useStableCallback(findFallback);
  const giveUp = useRef(() => {});

  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    /** Null while the pointer is in use: a focus ring that appears by itself would distract. */
    let focused: Element | null = null;
    /** What the pointer has last pressed. */
    let pressed: Element | null = null;
    /** The element that last had the focus outside of popups, and its ancestors. */
    let place: readonly Element[] = [];
    let neighbours: readonly Element[] = [];
    let paneControls: HTMLElement[] = [];
    let paneIndex = -1;
    let isKeyboard = false;
    let hasGivenUp = false;
    let frame = 0;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const isGone = () =>
      focused !== null && (!focused.isConnected || focused.closest(`[${CLOSING_ATTRIBUTE}]`) !== null);
    const isLost = () => (hasGivenUp || isGone()) && document.activeElement === document.body;
    const focusFallback = () => {
      const element = place.find(({ isConnected }) => isConnected);
      const nearestInPane = findNearestTabStop(paneControls, paneIndex);
      const fallback = find({ element, neighbours, nearestInPane });
      fallback?.focus({ preventScroll: true });
      return fallback !== null;
    };
    const recover = () => {
      // An open dialog restores the focus within itself.
      const isDialogOpen = document.querySelector(OPEN_DIALOG);
      if (!isLost() || isDialogOpen || typing.isInterrupted()) return;
      const pause = typing.getPause();
      clearTimeout(timer);
      if (pause > 0) timer = setTimeout(recover, pause);
      else focusFallback();
    };
    /** The place can disappear while the focus is still in a dialog, for example one that confirms a deletion. */
    const findNeighbours = (changes: readonly MutationRecord[]) => {
      if (place[0]?.isConnected !== false) return;
      for (const { removedNodes, nextSibling, previousSibling } of changes) {
        if ([...removedNodes].some((node) => place.includes(node as Element)))
          neighbours = [nextSibling, previousSibling].filter((node) => node instanceof Element);
      }
    };
    // Waits a frame, so that a component that knows a better target can focus it first.
    const scheduleRecovery = () => {
      if (!isLost()) return;
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(recover);
    };
    const typing = watchTyping(controller.signal, scheduleRecovery);
    const observer = new MutationObserver((changes) => {
      findNeighbours(changes);
      scheduleRecovery();
    });
    observer.observe(document.body, { childList: true, subtree: true });

    giveUp.current = () => {
      hasGivenUp = true;
      place = [];
      neighbours = [];
      paneControls = [];
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
      scheduleRecovery();
    };

    const remember = () => {
      if (isKeyboard && document.activeElement !== document.body) focused = document.activeElement;
    };
    const handleFocus = ({ target }: FocusEvent) => {
      hasGivenUp = false;
      remember();
      if (!(target instanceof HTMLElement) || target.closest('.PortalRoot')) return;
      place = getAncestors(target);
      neighbours = [];
      const pane = target.closest('[data-focus-scope]');
      paneControls = pane ? [...pane.querySelectorAll<HTMLElement>(FOCUSABLE)] : [];
      paneIndex = paneControls.indexOf(target);
    };
    const handleKeyDown = (event: KeyboardEvent) => {
      isKeyboard = true;
      remember();
      // After a click on a button that has closed its dialog, the browser would go on from the end of the page.
      const isAtEnd = pressed?.isConnected === false && document.activeElement === document.body;
      const isTab = event.key === 'Tab' && !event.altKey && !event.ctrlKey && !event.metaKey;
      if (isTab && isAtEnd && !document.querySelector(OPEN_DIALOG) && focusFallback()) event.preventDefault();
    };
    const handlePointerDown = ({ target }: PointerEvent) => {
      isKeyboard = false;
      hasGivenUp = false;
      focused = null;
      pressed = target instanceof Element ? target : null;
    };
    window.addEventListener('keydown', handleKeyDown, options);
    window.addEventListener('pointerdown', handlePointerDown, options);
    window.addEventListener('focusin', handleFocus, options);
    // A closing dialog loses the focus before its animation has ended.
    window.addEventListener('focusout', scheduleRecovery, options);
    return () => {
      controller.abort();
      observer.disconnect();
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [find]);
  return useCallback(() => giveUp.current(), []);
}
