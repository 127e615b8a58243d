import { useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';

/**
 * Calls `end` if the window is hidden during an animation. A hidden window renders no frames, so the browser
 * never reports the end of the animation.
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
