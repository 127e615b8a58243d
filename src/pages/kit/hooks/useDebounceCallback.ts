import { useMemo, useRef } from 'react';

export interface DebouncedCallback<Parameters extends unknown[]> {
  (...parameters: Parameters): void;
  cancel(): void;
}

/** Calls back once `delay` milliseconds have passed since the last call. A waiting call outlives the component: what was typed last still arrives. */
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
