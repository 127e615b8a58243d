import { cleanDecimalText, parseDecimal } from './decimalText';

/** The units of a duration, and their names for `Intl`. */
const INTL_UNITS = { minutes: 'minute', hours: 'hour', days: 'day', weeks: 'week' } as const;

interface Duration {
  readonly amount: number;
  readonly unit: string;
}

/**
 * Reads a duration, such as "1.5", "90 min" or "3d". A word behind the number chooses the unit, which is otherwise
 * `unit`. Returns null if the number or its unit is unknown.
 */
export function parseDuration(typed: string, unit: string, locale: string): Duration | null {
  const amount = parseDecimal(cleanDecimalText(typed), locale);
  const word = typed.normalize('NFKC').replace(/\P{L}/gu, '').toLowerCase();
  const chosen = word ? findUnit(word, locale) : unit;
  return amount === null || !chosen ? null : { amount, unit: chosen };
}

function findUnit(word: string, locale: string): string | undefined {
  // As in "hrs".
  const singular = word.replace(/(?<=..)s$/, '');
  return Object.entries(INTL_UNITS).find(([, unit]) => {
    const names = [locale, 'en'].flatMap((language) => getUnitNames(unit, language));
    return names.some((name) => name.startsWith(word) || name.startsWith(singular));
  })?.[0];
}

function getUnitNames(unit: string, language: string): string[] {
  return (['long', 'short', 'narrow'] as const).flatMap((unitDisplay) => {
    const format = new Intl.NumberFormat(language, { style: 'unit', unit, unitDisplay });
    // Some languages have several plurals.
    return [1, 2, 5].map((count) => {
      const text = format.formatToParts(count).find(({ type }) => type === 'unit')?.value ?? '';
      return text.replace(/\P{L}/gu, '').toLowerCase();
    });
  });
}
