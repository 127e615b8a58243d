import { type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { AnimationContext } from '../animation/AnimationContext';
import { rafBatch } from '../utils/rafBatch';

/**
 * Focuses a field when it mounts or, if an ancestor is animating, when that animation ends. If several fields
 * mount together, the first in document order gets the focus. `isEnabled` can be a function, to decide at
 * that moment.
 */
export function useAutoFocus(ref: RefObject<HTMLElement | null>, isEnabled: boolean | (() => boolean)): void {
  const { isAnimating } = useContext(AnimationContext);
  const mountedWhileAnimating = useRef(isAnimating);
  const hasTried = useRef(false);

  useLayoutEffect(() => {
    if (isAnimating || hasTried.current) return;
    const tryOnce = () => {
      hasTried.current = true;
      if (!(typeof isEnabled === 'function' ? isEnabled() : isEnabled)) return;
      const scope = mountedWhileAnimating.current ? 'form, [role="dialog"]' : 'form';
      if (ref.current && !isLaterFieldFocused(ref.current, scope)) focusFirstMarked(ref.current);
    };
    if (mountedWhileAnimating.current) return rafBatch(tryOnce);
    tryOnce();
  }, [isAnimating, isEnabled, ref]);
}

/**
 * Whether the user is already in a later field of the same form or dialog. Taking the focus then could put the
 * rest of a password or note into the wrong field.
 */
function isLaterFieldFocused(element: HTMLElement, scope: string): boolean {
  const later = element.closest(scope)?.querySelector('input:focus, textarea:focus');
  return !!later && (element.compareDocumentPosition(later) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
}

function focusFirstMarked(element: HTMLElement): void {
  element.setAttribute('autofocus', '');
  // If the attribute stayed, it would keep fields that mount later from getting the focus.
  rafBatch(() => element.removeAttribute('autofocus'));
  if (document.querySelector('[autofocus]') !== element) return;
  element.focus();
  if (element instanceof HTMLTextAreaElement && element.selectionEnd === 0) {
    element.setSelectionRange(element.value.length, element.value.length);
  }
}
