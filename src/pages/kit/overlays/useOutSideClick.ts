import { type ElementRef, useOutSideEvent } from './useOutSideEvent';

const EVENT_NAMES = ['pointerdown'] as const;

/**
 * Calls the handler on a pointer-down outside all the elements. This is the default way to close a popup. For
 * other event types, and for the rules on nested popups, see `useOutSideEvent`.
 */
export function useOutSideClick(
  refs: ElementRef | readonly ElementRef[],
  handler: ((event: PointerEvent) => void) | undefined,
  root?: Element,
): void {
  useOutSideEvent(EVENT_NAMES, refs, handler, root);
}
