import { once } from 'es-toolkit';
import { logError } from '../../base/logError';
import { getSystemTimeZone } from './getSystemTimeZone';
import { TIMEZONES } from './TIMEZONES';

/** Zones such as "UTC" and "Etc/GMT-8", which servers and containers often use. */
const ZONE_WITHOUT_COUNTRY = /^(Etc\/|UTC$|GMT$)/;

/**
 * Returns the user's country (ISO 3166-1, lower case), derived from the system time zone, or null if it is
 * unknown. The result of the first call is cached.
 */
export const getCountryCode = once((): string | null => {
  const timeZone = getSystemTimeZone();
  const country = TIMEZONES[timeZone];
  if (!country && !ZONE_WITHOUT_COUNTRY.test(timeZone))
    logError(`getCountryCode(): "${timeZone}" is an unknown`);
  return country?.toLowerCase() ?? null;
});
