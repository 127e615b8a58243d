import { useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';

/**
 * Calls `end` if the window is hidden during an animation. A hidden window renders no frames, so the browser
 * never reports the end of the animation. Where one animation can directly replace another, `animation` names the
 * running one.
 */
export function useEndWhileHidden(animation: boolean | string | number, end: () => void): void {
  const latest = useLatest(end);
  useEffect(() => {
    if (!animation) return;
    const endIfHidden = () => {
      if (document.hidden) latest.current();
    };
    endIfHidden();
    document.addEventListener('visibilitychange', endIfHidden);
    return () => document.removeEventListener('visibilitychange', endIfHidden);
  }, [animation, latest]);
}
