/*
 * Turns the dates of one card into a single batch of four edits and passes it to the function from
 * useSyncUpdateCards, which does the writing.
 */
import { useCallback } from 'react';
import { type CardDateValue, cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../model/records/CardRecurrence';
import type { CardReminder } from '../../../model/records/CardReminder';
import { useSyncUpdateCards } from './useSyncUpdateCards';

/** The four fields of a card that the date picker edits together. */
export interface CardDates {
  /**
   * Null skips the string conversion below and is written as null. Each call edits all four
   * fields, so a caller must pass the current value of a field that it means to keep.
   */
  readonly startDate: CardDateValue | null;
  readonly dueDate: CardDateValue | null;
  readonly recurrence: CardRecurrence | null;
  readonly userReminders: readonly CardReminder[] | null;
}

/** Writes the result of the date picker in one update. */
export function useSyncUpdateCardDates(): (cardId: string, dates: CardDates) => void {
  const updateCards = useSyncUpdateCards();
  return useCallback(
    (id, { startDate, dueDate, recurrence, userReminders }) =>
      updateCards([
        { id, key: 'startDate', value: startDate && cardRecordDueDateToString(startDate) },
        { id, key: 'dueDate', value: dueDate && cardRecordDueDateToString(dueDate) },
        { id, key: 'recurrence', value: recurrence },
        { id, key: 'userReminders', value: userReminders },
      ]),
    [updateCards],
  );
}
