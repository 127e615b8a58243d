import { once } from 'es-toolkit';

/** The system's time zone by its IANA name, as it is now: people travel. */
export function getSystemTimeZone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** The zone at the first call, for what must not change while the program runs. */
export const getSystemTimeZoneOnce = once(getSystemTimeZone);
