/** More digits than this don't fit into a number. */
const MAX_SAFE_DIGITS = 15;

function getSeparator(locale: string, type: 'decimal' | 'group'): string | undefined {
  return new Intl.NumberFormat(locale).formatToParts(12345.6).find((part) => part.type === type)?.value;
}

/**
 * Removes what can't be part of a decimal number while the user types. Arabic, Thai and full-width characters are
 * replaced.
 */
export function cleanDecimalText(text: string): string {
  return text
    .normalize('NFKC')
    .replace(/[\u0660-\u0669\u06f0-\u06f9\u0e50-\u0e59]/g, (digit) => String(digit.charCodeAt(0) & 0xf))
    .replaceAll('\u066b', '.')
    .replaceAll('\u2212', '-')
    .replace(/[^\d.,-]/g, '');
}

/**
 * Reads a decimal number, or returns null. A comma or point groups thousands if it stands where the locale or a second
 * separator expects that, and is otherwise the decimal separator: "12,5" is the same number everywhere.
 */
export function parseDecimal(text: string, locale: string): number | null {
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
