import { useMemo } from 'react';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { CardDates } from '../../data/cards/useSyncUpdateCardDates';

/** Returns a card's date fields in the form that the picker and the indicators take. */
export function useCardDates({
  startDate,
  dueDate,
  recurrence,
  userReminders,
}: Pick<CardRecord, keyof CardDates>): CardDates {
  return useMemo(
    () => ({
      startDate: startDate ? cardDueDateFromString(startDate) : null,
      dueDate: dueDate ? cardDueDateFromString(dueDate) : null,
      recurrence,
      userReminders,
    }),
    [startDate, dueDate, recurrence, userReminders],
  );
}
