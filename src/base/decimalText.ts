import { toLatinDigits } from './toLatinDigits';

/** More digits than this don't fit into a number. */
const MAX_SAFE_DIGITS = 15;

function getSeparator(locale: string, type: 'decimal' | 'group'): string | undefined {
  return new Intl.NumberFormat(locale).formatToParts(12345.6).find((part) => part.type === type)?.value;
}

/**
 * Words that multiply the number before them. A currency can follow the longer ones, as in "2 mln zł". "m" isn't one,
 * because it also stands for metres.
 */
const MULTIPLIER =
  /^(k|mil|[千천]|(tsd|tys|тыс|mille|tausend|thousand|mn|mio|mln|млн|million|bn|mld|mrd|млрд|billion|[万萬億亿만억])\p{L}*)$/iu;

/**
 * Removes what doesn't change a number while the user types, such as spaces and currency signs. Anything else stays and
 * makes the text invalid, unless it turns out to be a unit: without the colon, "1:30" would become 130.
 */
export function cleanDecimalText(text: string): string {
  return toLatinDigits(text.normalize('NFKC'))
    .replaceAll('\u066b', '.')
    .replaceAll('\u2212', '-')
    .replace(/[\s\p{Sc}\p{Cf}%'\u2019\u066c]/gu, '');
}

/**
 * Reads a decimal number, or returns null. A comma or point groups thousands if it stands where the locale or a second
 * separator expects that, and is otherwise the decimal separator: "12,5" is the same number everywhere. The text may
 * begin with a currency, as in "Fr. 50", and end with a unit, as in "3.5h".
 */
export function parseDecimal(typed: string, locale: string): number | null {
  const text = typed
    .replace(/^(-?)(?:\p{L}+\.?|\+)/u, '$1')
    .replace(/(?<=\d[.,]?)(\p{L}+)\.?$/u, (end, word) => (word === 'M' || MULTIPLIER.test(word) ? end : ''));
  const hasBoth = text.includes('.') && text.includes(',');
  const group = hasBoth ? text.match(/[.,]/)?.[0] : getSeparator(locale, 'group');
  const isGrouped = group && new RegExp(`^-?[1-9]\\d{0,2}([${group}]\\d{3})+(?![\\d${group}])`).test(text);
  const plain = (isGrouped ? text.replaceAll(group, '') : text).replace(',', '.');
  if (!/^-?(\d+\.?\d*|\.\d+)$/.test(plain)) return null;
  const number = Number(plain);
  const isExact = plain.replace(/\D/g, '').length <= MAX_SAFE_DIGITS || toDecimalText(number, 'en') === plain;
  return isExact ? number : null;
}

/** Formats a number without grouping or an exponent, so that `parseDecimal` reads it back. */
export function toDecimalText(number: number, locale: string): string {
  const text = number.toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });
  return getSeparator(locale, 'decimal') === ',' ? text.replace('.', ',') : text;
}
