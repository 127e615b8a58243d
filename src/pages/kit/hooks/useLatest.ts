import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Returns a ref to the value from the last committed render, for use in effects, timers and listeners. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const ref = useRef(value);
  useLayoutEffect(() => {
    ref.current = value;
  });
  return ref;
}
