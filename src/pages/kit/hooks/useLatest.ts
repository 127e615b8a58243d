import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Holds the value of the last finished rendering: effects, timers and listeners read it when they run. */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const ref = useRef(value);
  useLayoutEffect(() => {
    ref.current = value;
  });
  return ref;
}
