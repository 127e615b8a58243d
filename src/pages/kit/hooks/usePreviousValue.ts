import { useLayoutEffect, useRef } from 'react';

/** The value of the previous rendering, and `first` in the first one: pass the value itself there if that counts as no change. */
export function usePreviousValue<Value>(value: Value): Value | undefined;
export function usePreviousValue<Value>(value: Value, first: Value): Value;
export function usePreviousValue<Value>(value: Value, first?: Value): Value | undefined {
  const previous = useRef(first);
  useLayoutEffect(() => {
    previous.current = value;
  });
  return previous.current;
}
