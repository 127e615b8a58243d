import { createContext, type ReactNode, useContext, useMemo } from 'react';

/** Extra fields of an event. They may hold names and numbers, but never text that the user wrote. */
export interface AnalyticsExtras {
  extra_str1?: string;
  extra_str2?: string;
  extra_str3?: string;
  extra_double1?: number;
  extra_double2?: number;
  extra_double3?: number;
}

export interface AnalyticsTracker {
  track(eventName: string, extras?: AnalyticsExtras): void;
  /** Returns the `utm_*` parameters of the URL that the application was opened with. */
  getUtms(): ReadonlyMap<string, string>;
}

interface AnalyticsContextValue extends Pick<AnalyticsTracker, 'track'> {
  UTM: { source: string | null };
}

const AnalyticsContext = createContext<AnalyticsContextValue | null>(null);

interface AnalyticsProviderProps {
  analytics: AnalyticsTracker;
  children?: ReactNode;
}

export function AnalyticsProvider({ analytics, children }: AnalyticsProviderProps) {
  const value = useMemo<AnalyticsContextValue>(
    () => ({
      UTM: { source: analytics.getUtms().get('utm_source') ?? null },
      track: (eventName, extras) => analytics.track(eventName, extras),
    }),
    [analytics],
  );
  return <AnalyticsContext value={value}>{children}</AnalyticsContext>;
}

/** Returns null outside an `AnalyticsProvider`. */
export function useAnalytics(): AnalyticsContextValue | null {
  return useContext(AnalyticsContext);
}
