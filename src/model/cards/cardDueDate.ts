import { lightFormat } from 'date-fns';

/** `date` is in epoch milliseconds. If `hasTime` is false, the value represents the whole local day. */
export interface CardDateValue {
  readonly date: number;
  readonly hasTime: boolean;
}

export function isDateAndTime(text: string): boolean {
  return text.includes('T');
}

/**
 * Parses the date of a card or checklist item. "2021-08-08" is a local day and "2021-08-08T09:30Z" is an
 * instant. A time without an offset is read as UTC, so that all members see the same instant.
 */
export function cardDueDateFromString(text: string): CardDateValue {
  if (!isDateAndTime(text)) {
    // `Date.parse` would read a date without a time as UTC, so append local midnight.
    return {
      date: Date.parse(text.includes(' ') ? text.replace(' ', 'T') : `${text}T00:00`),
      hasTime: false,
    };
  }
  const isZoned = /(?:Z|[+-]\d\d:?\d\d)$/.test(text);
  return { date: Date.parse(isZoned ? text : `${text}Z`), hasTime: true };
}

/** The inverse of `cardDueDateFromString`. Seconds are dropped. */
export function cardRecordDueDateToString({ date, hasTime }: CardDateValue): string {
  return hasTime ? `${new Date(date).toISOString().slice(0, 16)}Z` : lightFormat(date, 'yyyy-MM-dd');
}
