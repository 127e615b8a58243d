import type { CalendarProvider } from '../records/CalendarProviderRecord';

/** In minutes. */
export interface RefreshQuota extends Readonly<Record<CalendarProvider, number>> {
  /** How often everything is read again while the window is visible. 0 turns this off. */
  readonly global_idle_refresh_rate_minutes: number;
}

/** Used until the experiment provides other values. Without any, changes by others would never appear. */
const DEFAULT_QUOTA: RefreshQuota = {
  global_idle_refresh_rate_minutes: 5,
  google: 1,
  microsoft: 1,
  apple: 5,
};

export function readRefreshQuota(properties: Readonly<Record<string, unknown>>): RefreshQuota {
  const read = (name: keyof RefreshQuota) => {
    const value = properties[name];
    return typeof value === 'number' ? value : DEFAULT_QUOTA[name];
  };
  return {
    global_idle_refresh_rate_minutes: read('global_idle_refresh_rate_minutes'),
    google: read('google'),
    microsoft: read('microsoft'),
    apple: read('apple'),
  };
}

export function hasElapsed(minutes: number, since: number, now: number): boolean {
  return Math.floor(Math.max(0, now - since) / 60_000) >= minutes;
}
