import moment, { type MomentInput } from 'moment';

/** Formats a date in the given language. `pattern` is a moment format string, usually one of `MomentParams`. */
export function formatDateAs(date: MomentInput, pattern: string, locale: string): string {
  return moment(date).locale(locale).format(pattern);
}
