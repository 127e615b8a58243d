import { createContext, type ReactNode, useContext, useMemo } from 'react';

/** Names and numbers, never what people wrote. */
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
  /** The campaign that the application was opened from. */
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

/** Null outside a provider. */
export function useAnalytics(): AnalyticsContextValue | null {
  return useContext(AnalyticsContext);
}
