import { useDismissingPress } from './useDismissingPress';
import { type ElementRef, useOutSideEvent } from './useOutSideEvent';

// The key is released after it has moved the focus.
const EVENT_NAMES = ['pointerdown', 'keyup'] as const;

/**
 * Calls the handler on a pointer-down outside all the elements, and when Tab has moved the focus out of them. This is
 * the default way to close a popup, and keeps the press that closes it from also clicking what is below. For other event
 * types, and for the rules on nested popups, see `useOutSideEvent`.
 */
export function useOutSideClick(
  refs: ElementRef | readonly ElementRef[],
  handler: (() => void) | undefined,
  root?: Element,
): void {
  const handleEvent = (event: Event) => {
    if (event.type === 'pointerdown' || (event as KeyboardEvent).key === 'Tab') handler?.();
  };
  useOutSideEvent(EVENT_NAMES, refs, handler && handleEvent, root);
  useDismissingPress(handler !== undefined);
}
