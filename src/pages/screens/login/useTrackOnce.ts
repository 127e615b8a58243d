import { useRef } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';

/** Returns a function that tracks each event at most once while the component is mounted. */
export function useTrackOnce(): (eventName: string) => void {
  const analytics = useAnalytics();
  const tracked = useRef(new Set<string>());
  return (eventName) => {
    if (tracked.current.has(eventName)) return;
    tracked.current.add(eventName);
    analytics?.track(eventName);
  };
}
