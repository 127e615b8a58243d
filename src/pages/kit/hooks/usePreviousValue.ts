import { useLayoutEffect, useRef } from 'react';

/**
 * Returns the value from the previous render, or `first` during the first render. Pass the value itself as
 * `first` if the first render should not count as a change.
 */
export function usePreviousValue<Value>(value: Value): Value | undefined;
export function usePreviousValue<Value>(value: Value, first: Value): Value;
export function usePreviousValue<Value>(value: Value, first?: Value): Value | undefined {
  const previous = useRef(first);
  useLayoutEffect(() => {
    previous.current = value;
  });
  return previous.current;
}
