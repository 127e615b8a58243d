import { useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';

/**
 * Ends an animated phase that no event would end: a hidden window draws no frames, so the end of its
 * animations is never reported.
 */
export function useEndWhileHidden(isAnimating: boolean, end: () => void): void {
  const latest = useLatest(end);
  useEffect(() => {
    if (!isAnimating) return;
    const endIfHidden = () => {
      if (document.hidden) latest.current();
    };
    endIfHidden();
    document.addEventListener('visibilitychange', endIfHidden);
    return () => document.removeEventListener('visibilitychange', endIfHidden);
  }, [isAnimating, latest]);
}
