import moment from 'moment';

/** Parses typed input leniently, for example "5.3", "5 march 26" or "9pm". Returns null if it is invalid. */
export function parseTypedMoment(
  text: string,
  patterns: readonly string[],
  locale: string,
): moment.Moment | null {
  const typed = moment(text.trim(), [...patterns], locale);
  // Reject leftover digits. Otherwise moment would parse an impossible date such as "31.2.2026" with another
  // pattern, as 20 February 2031.
  const hasUnusedDigits = typed.parsingFlags().unusedInput.some((rest) => /\d/.test(rest));
  return typed.isValid() && !hasUnusedDigits ? typed : null;
}
