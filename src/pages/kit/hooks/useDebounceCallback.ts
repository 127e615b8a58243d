import { useMemo, useRef } from 'react';

export interface DebouncedCallback<Parameters extends unknown[]> {
  (...parameters: Parameters): void;
  cancel(): void;
}

/**
 * Returns a function that runs the callback `delay` milliseconds after the last call. A pending call still
 * runs after unmount, but is lost if the page unloads first; use `usePendingWrite` to save data.
 */
export function useDebounceCallback<Parameters extends unknown[]>(
  callback: (...parameters: Parameters) => void,
  delay: number,
): DebouncedCallback<Parameters> {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  return useMemo(() => {
    const cancel = () => clearTimeout(timer.current);
    const debounced = (...parameters: Parameters) => {
      cancel();
      timer.current = setTimeout(() => callback(...parameters), delay);
    };
    return Object.assign(debounced, { cancel });
  }, [callback, delay]);
}
