import { countryNames } from '../../../../i18n/catalogs/countryNames';

type CountryMessageId = keyof typeof countryNames;
/** An upper-case, two-letter ISO 3166-1 code. */
export type CountryCode = CountryMessageId extends `_.country-code-iso-3166-1.${infer Code}` ? Code : never;

export function getCountryMessageId(code: CountryCode): CountryMessageId {
  return `_.country-code-iso-3166-1.${code}`;
}

const codes = Object.keys(countryNames).map((id) => id.slice(-2) as CountryCode);

/** The United States comes first, followed by the other countries sorted by their English names. */
export const COUNTRY_CODES: readonly CountryCode[] = codes.sort(
  (a, b) =>
    Number(b === 'US') - Number(a === 'US') ||
    countryNames[getCountryMessageId(a)].localeCompare(countryNames[getCountryMessageId(b)], 'en'),
);
