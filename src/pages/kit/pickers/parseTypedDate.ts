import moment from 'moment';

/**
 * Reads a typed date leniently: "5.3", "5 march 26" and "2026-03-05" all do.
 * Gives the start of the day, or null for what is no date.
 */
export function parseTypedDate(text: string, patterns: readonly string[], locale: string): Date | null {
  const parsed = moment(text.trim(), [...patterns], locale);
  // A day that the month lacks is cut in two: "31.2.2026" would be the 2nd of February 2031.
  const isCutShort = parsed.parsingFlags().unusedInput.some((rest) => /\d/.test(rest));
  return parsed.isValid() && !isCutShort ? parsed.startOf('day').toDate() : null;
}
