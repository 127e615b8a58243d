import { type ElementRef, useOutSideEvent } from './useOutSideEvent';

const EVENT_NAMES = ['pointerdown'] as const;

/** Closes what is open: calls the handler for a press outside all the elements, as `useOutSideEvent` does. */
export function useOutSideClick(
  refs: ElementRef | readonly ElementRef[],
  handler: ((event: PointerEvent) => void) | undefined,
  root?: Element,
): void {
  useOutSideEvent(EVENT_NAMES, refs, handler, root);
}
