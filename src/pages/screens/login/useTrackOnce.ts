import { useRef } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';

/** Counts each event once for as long as its screen is shown. */
export function useTrackOnce(): (eventName: string) => void {
  const analytics = useAnalytics();
  const tracked = useRef(new Set<string>());
  return (eventName) => {
    if (tracked.current.has(eventName)) return;
    tracked.current.add(eventName);
    analytics?.track(eventName);
  };
}
