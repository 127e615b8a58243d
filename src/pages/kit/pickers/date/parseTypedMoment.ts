import moment from 'moment';

/** Reads what people type leniently: "5.3", "5 march 26" and "9pm" all do. Null for what makes no sense. */
export function parseTypedMoment(
  text: string,
  patterns: readonly string[],
  locale: string,
): moment.Moment | null {
  const typed = moment(text.trim(), [...patterns], locale);
  // A day that the month lacks is cut in two: "31.2.2026" would be the 20th of February 2031.
  const isCutShort = typed.parsingFlags().unusedInput.some((rest) => /\d/.test(rest));
  return typed.isValid() && !isCutShort ? typed : null;
}
