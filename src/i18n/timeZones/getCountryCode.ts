import { once } from 'es-toolkit';
import { logError } from '../../base/logError';
import { getSystemTimeZone } from './getSystemTimeZone';
import { TIMEZONES } from './TIMEZONES';

/** The user's country (ISO 3166-1, lower case) as the time zone of the first call tells it; null when unknown. */
export const getCountryCode = once((): string | null => {
  const timeZone = getSystemTimeZone();
  const country = TIMEZONES[timeZone];
  if (!country) logError(`getCountryCode(): "${timeZone}" is an unknown`);
  return country?.toLowerCase() ?? null;
});
