import { noTranslate } from '../../../../i18n/catalogs/noTranslate';

type CountryMessageId = Extract<keyof typeof noTranslate, `_.country-code-iso-3166-1.${string}`>;
/** An upper-case, two-letter ISO 3166-1 code. */
export type CountryCode = CountryMessageId extends `_.country-code-iso-3166-1.${infer Code}` ? Code : never;

export function getCountryMessageId(code: CountryCode): CountryMessageId {
  return `_.country-code-iso-3166-1.${code}`;
}

const codes = Object.keys(noTranslate).flatMap(
  (id) => (/^_\.country-code-iso-3166-1\.(..)$/.exec(id)?.[1] as CountryCode | undefined) ?? [],
);

/** The United States comes first, followed by the other countries sorted by their English names. */
export const COUNTRY_CODES: readonly CountryCode[] = codes.sort(
  (a, b) =>
    Number(b === 'US') - Number(a === 'US') ||
    noTranslate[getCountryMessageId(a)].localeCompare(noTranslate[getCountryMessageId(b)], 'en'),
);
