import { once } from 'es-toolkit';

/**
 * Returns the IANA name of the system time zone. It is not cached, because it changes when the user travels.
 */
export function getSystemTimeZone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** Caches the time zone of the first call, for values that must not change while the application runs. */
export const getSystemTimeZoneOnce = once(getSystemTimeZone);
