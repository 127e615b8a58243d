import { useEffect, useRef } from 'react';

/** Like `useUnmount`, but takes a new callback only after painting. */
export function useUnmountEffect(callback: () => void): void {
  const latest = useRef(callback);
  useEffect(() => {
    latest.current = callback;
  });
  useEffect(() => () => latest.current(), []);
}
