import { type MouseEvent, useRef } from 'react';
import { useDebounceCallback } from './useDebounceCallback';
import { useUnmount } from './useUnmount';

/** Milliseconds that the pointer must stay still. */
const REST_DELAY = 250;

const run = (callback: () => void) => callback();

/**
 * For elements whose details open when the pointer comes to them and rests there. Details that opened for a passing
 * pointer would take the click that is meant for what they cover. Like `useApproach`, this ignores an element that
 * appears under a resting pointer.
 */
export function usePointerRest() {
  const isNew = useRef(false);
  const runSoon = useDebounceCallback(run, REST_DELAY);
  useUnmount(runSoon.cancel);
  /** Nothing opens until the pointer comes to the element again. */
  const cancel = () => {
    isNew.current = false;
    runSoon.cancel();
  };
  const createHandlers = (onRest: (element: Element) => void, onLeave: () => void) => ({
    onMouseEnter() {
      isNew.current = true;
    },
    onMouseMove({ currentTarget, movementX, movementY }: MouseEvent) {
      // For a resting pointer, the browser reports a move by no distance.
      if (!isNew.current || (movementX === 0 && movementY === 0)) return;
      runSoon(() => {
        isNew.current = false;
        onRest(currentTarget);
      });
    },
    onMouseLeave() {
      cancel();
      onLeave();
    },
  });
  return { createHandlers, cancel };
}
