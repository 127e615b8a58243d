import { type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { AnimationContext } from '../animation/AnimationContext';
import { findLayer } from '../overlays/layerOrigins';
import { rafBatch } from '../utils/rafBatch';

/**
 * Focuses a field when it mounts, even if an ancestor is still animating, so that no key is lost. If several
 * fields mount together, the first in document order gets the focus. `isEnabled` can be a function, to decide
 * at that moment.
 */
export function useAutoFocus(ref: RefObject<HTMLElement | null>, isEnabled: boolean | (() => boolean)): void {
  const { isAnimating } = useContext(AnimationContext);
  const hasTried = useRef(false);
  const isToBeRevealed = useRef(false);

  useLayoutEffect(() => {
    if (!ref.current || hasTried.current) return;
    const canFocus = typeof isEnabled === 'function' ? isEnabled() : isEnabled;
    // A field that is enabled while its dialog is still opening gets the focus, too.
    hasTried.current = canFocus || !isAnimating;
    const scope = isAnimating ? 'form, [role="dialog"]' : 'form';
    if (!canFocus || isLaterFieldFocused(ref.current, scope)) return;
    focusFirstMarked(ref.current, isAnimating);
    isToBeRevealed.current = isAnimating;
  }, [isAnimating, isEnabled, ref]);

  useLayoutEffect(() => {
    if (isAnimating || !isToBeRevealed.current) return;
    isToBeRevealed.current = false;
    if (document.activeElement === ref.current) ref.current?.scrollIntoView({ block: 'nearest' });
  }, [isAnimating, ref]);
}

/**
 * Whether the user is already in a later field of the same form or dialog. Taking the focus then could put the
 * rest of a password or note into the wrong field.
 */
function isLaterFieldFocused(element: HTMLElement, scope: string): boolean {
  // A page that slides out is already inert, but its field keeps the focus for a moment.
  const later = element.closest(scope)?.querySelector(':is(input, textarea):focus:not([inert] *)');
  return !!later && (element.compareDocumentPosition(later) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
}

function focusFirstMarked(element: HTMLElement, isAnimating: boolean): void {
  element.setAttribute('autofocus', '');
  // If the attribute stayed, it would keep fields that mount later from getting the focus.
  rafBatch(() => element.removeAttribute('autofocus'));
  // A dialog can mount together with fields of the page behind it.
  const layer = findLayer(element) ?? document;
  if (layer.querySelector('[autofocus]:not([inert] *)') !== element) return;
  // Scrolling would move an ancestor that is still sliding in.
  element.focus({ preventScroll: isAnimating });
  ignoreCurrentKey();
  if (element instanceof HTMLTextAreaElement && element.selectionEnd === 0) {
    element.setSelectionRange(element.value.length, element.value.length);
  }
}

const KEY_ENDS = ['keydown', 'keyup'] as const;

/** Keeps the key whose `keydown` handler has shown a field from being typed into that field. */
function ignoreCurrentKey(): void {
  // Until the next key, more calls add nothing, because the listeners are always the same functions.
  window.addEventListener('keypress', preventDefault, true);
  for (const type of KEY_ENDS) window.addEventListener(type, stopIgnoringKey, true);
}

function preventDefault(event: Event): void {
  event.preventDefault();
}

function stopIgnoringKey(): void {
  window.removeEventListener('keypress', preventDefault, true);
  for (const type of KEY_ENDS) window.removeEventListener(type, stopIgnoringKey, true);
}
