import { useCallback } from 'react';
import { useLatest } from './useLatest';

/** Returns a function with a stable identity that calls the latest callback. Don't call it during render. */
export function useStableCallback<Parameters extends unknown[], Result>(
  callback: (...parameters: Parameters) => Result,
): (...parameters: Parameters) => Result {
  const latest = useLatest(callback);
  return useCallback((...parameters: Parameters) => latest.current(...parameters), [latest]);
}
