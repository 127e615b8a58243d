import { type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { AnimationContext } from '../animation/AnimationContext';
import { rafBatch } from '../utils/rafBatch';

/**
 * Gives a field the focus when it is shown, or when the animation around it has ended.
 * Of several fields shown together the first one in the document gets it.
 */
export function useAutoFocus(ref: RefObject<HTMLElement | null>, isWanted: boolean): void {
  const { isAnimating } = useContext(AnimationContext);
  const wasShownMoving = useRef(isAnimating);
  const isTried = useRef(false);

  useLayoutEffect(() => {
    if (isAnimating || isTried.current) return;
    const tryOnce = () => {
      isTried.current = true;
      if (isWanted && ref.current && !isPassed(ref.current)) focusFirstMarked(ref.current);
    };
    if (wasShownMoving.current) return rafBatch(tryOnce);
    tryOnce();
  }, [isAnimating, isWanted, ref]);
}

/** The user is in a later field of the form already: the rest of a password would land in this one. */
function isPassed(element: HTMLElement): boolean {
  const later = element.closest('form')?.querySelector('input:focus, textarea:focus');
  return !!later && (element.compareDocumentPosition(later) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
}

function focusFirstMarked(element: HTMLElement): void {
  element.setAttribute('autofocus', '');
  // A mark that stayed would keep every field shown later from getting the focus.
  rafBatch(() => element.removeAttribute('autofocus'));
  if (document.querySelector('[autofocus]') !== element) return;
  element.focus();
  if (element instanceof HTMLTextAreaElement && element.selectionEnd === 0) {
    element.setSelectionRange(element.value.length, element.value.length);
  }
}
