import { cleanDecimalText, parseDecimal } from './decimalText';

interface Money {
  readonly amount: number;
  /** An ISO 4217 code. */
  readonly currency: string;
}

/** As in the Arabic abbreviation of riyal. */
const DOT_IN_WORD = /(?<=\p{L})\.(?=\p{L})/gu;
/** As in "95,- €" and "95.–". */
const NO_CENTS = /(?<=\d)[.,][-–—]+/u;

/**
 * Reads an amount, such as "12.50", "€ 1.200" or "80 EUR". A sign or code beside the number chooses the currency, which
 * is otherwise `currency`. Returns null if the number is invalid, or if it isn't clear which currency is meant.
 */
export function parseMoney(typed: string, currency: string, locale: string): Money | null {
  // In "5m", the letter stands for millions here, and not for metres.
  const amount = parseDecimal(
    cleanDecimalText(typed).replace(DOT_IN_WORD, '').replace(NO_CENTS, '').toUpperCase(),
    locale,
  );
  const sign = toSign(typed);
  const chosen = sign ? findCurrency(sign, currency, locale) : currency;
  return amount === null || !chosen ? null : { amount, currency: chosen };
}

function toSign(text: string): string {
  return text.normalize('NFKC').replace(/[^\p{L}\p{Sc}]/gu, '');
}

function findCurrency(sign: string, current: string, locale: string): string | undefined {
  const codes = Intl.supportedValuesOf('currency');
  const code = sign.toUpperCase();
  if (codes.includes(code)) return code;
  if (isSignOf(sign, current, locale)) return current;
  // "$" is the sign of many currencies, but each language writes only one of them without its country. That one can have
  // its country too, as in international English.
  for (const [language, display] of [
    [locale, 'symbol'],
    [locale, 'narrowSymbol'],
    ['en-001', 'symbol'],
  ] as const) {
    const [found, other] = codes.filter((known) => toSign(formatSign(known, language, display)) === sign);
    if (found && !other) return found;
  }
  return undefined;
}

/** What people write instead of the sign that `Intl` knows. */
const OTHER_SIGNS: Readonly<Record<string, string>> = {
  CHF: 'SFr',
  CNY: '元',
  HKD: '元',
  INR: 'Rs',
  TRY: 'TL',
  TWD: '元',
  UAH: 'грн',
};

/** Whether the sign can stand for the currency, also in forms such as "US$", "kr", "Fr." and "euros". */
function isSignOf(sign: string, currency: string, locale: string): boolean {
  const symbols = [formatSign(currency, locale, 'narrowSymbol'), formatSign(currency, 'en', 'symbol')]
    .map(toSign)
    .join(' ');
  // Some languages have several plurals.
  const names = [1, 2, 5].map((count) => formatSign(currency, locale, 'name', count)).join(' ');
  const words = `${currency} ${symbols} ${OTHER_SIGNS[currency] ?? ''} ${names}`.toUpperCase().split(/[\s-]/);
  const parts = sign.toUpperCase().match(/\p{L}+|\p{Sc}/gu) ?? [];
  return parts.every((part) => symbols.includes(part) || words.some((word) => word.startsWith(part)));
}

function formatSign(
  currency: string,
  locale: string,
  currencyDisplay: 'symbol' | 'narrowSymbol' | 'name',
  amount = 0,
) {
  const options = { style: 'currency', currency, currencyDisplay, maximumFractionDigits: 0 } as const;
  const format = new Intl.NumberFormat(locale, options);
  return format.formatToParts(amount).find(({ type }) => type === 'currency')?.value ?? '';
}
