import { getCountryCode } from '../../../../i18n/timeZones/getCountryCode';
import { COUNTRY_CODES, type CountryCode } from './COUNTRY_CODES';

/** Returns the country of the system's time zone, or the United States if it is unknown. */
export function getInitialCountryCode(): CountryCode {
  const detected = getCountryCode()?.toUpperCase();
  return COUNTRY_CODES.find((code) => code === detected) ?? 'US';
}
