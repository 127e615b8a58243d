import { useEffect } from 'react';

/** Reloads the page after the given number of milliseconds. With undefined, it doesn't. */
export function useReloadAfter(delay: number | undefined): void {
  useEffect(() => {
    if (delay === undefined) return;
    const timer = setTimeout(() => location.reload(), delay);
    return () => clearTimeout(timer);
  }, [delay]);
}
