import { useCallback } from 'react';
import { useLatest } from './useLatest';

/** A function that stays the same one and always calls the latest callback. Not for calls while rendering. */
export function useStableCallback<Parameters extends unknown[], Result>(
  callback: (...parameters: Parameters) => Result,
): (...parameters: Parameters) => Result {
  const latest = useLatest(callback);
  return useCallback((...parameters: Parameters) => latest.current(...parameters), [latest]);
}
