import { useEffect, useState } from 'react';

/**
 * Returns the value once it has been unchanged for `delay` milliseconds, and the previous result until then.
 * To debounce a function, use `useDebounceCallback`; to delay a save, use `usePendingWrite`.
 */
export function useDebounce<Value>(value: Value, delay = 300): Value {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), delay);
    return () => clearTimeout(timer);
  }, [value, delay]);
  return settled;
}
