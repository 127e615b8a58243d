import { type MouseEvent, useRef } from 'react';

/**
 * Returns a function that creates the handlers for an element which reacts when the pointer comes to it. They ignore an
 * element that appears under a resting pointer, for example because a dialog above it has closed.
 */
export function useApproach() {
  const isNew = useRef(false);
  return (onApproach: (event: MouseEvent) => void) => ({
    onMouseEnter() {
      isNew.current = true;
    },
    onMouseMove(event: MouseEvent) {
      // For a resting pointer, the browser reports a move by no distance.
      if (!isNew.current || (event.movementX === 0 && event.movementY === 0)) return;
      isNew.current = false;
      onApproach(event);
    },
  });
}
