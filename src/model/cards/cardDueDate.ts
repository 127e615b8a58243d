import { lightFormat } from 'date-fns';

/** Epoch milliseconds. Without a time it stands for the whole local day. */
export interface CardDateValue {
  readonly date: number;
  readonly hasTime: boolean;
}

export function isDateAndTime(text: string): boolean {
  return text.includes('T');
}

/**
 * Reads the date of a card or of a checklist item: "2021-08-08" is the local day, "2021-08-08T09:30Z" that moment.
 * Clock digits are UTC with or without the "Z", so that all members see the same moment.
 */
export function cardDueDateFromString(text: string): CardDateValue {
  if (!isDateAndTime(text)) {
    // `Date` would read a day alone in UTC.
    return {
      date: Date.parse(text.includes(' ') ? text.replace(' ', 'T') : `${text}T00:00`),
      hasTime: false,
    };
  }
  const isZoned = /(?:Z|[+-]\d\d:?\d\d)$/.test(text);
  return { date: Date.parse(isZoned ? text : `${text}Z`), hasTime: true };
}

/** The inverse of `cardDueDateFromString`, to the minute. */
export function cardRecordDueDateToString({ date, hasTime }: CardDateValue): string {
  return hasTime ? `${new Date(date).toISOString().slice(0, 16)}Z` : lightFormat(date, 'yyyy-MM-dd');
}
