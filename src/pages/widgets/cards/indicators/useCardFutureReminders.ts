import { useMemo } from 'react';
import type { CardReminder } from '../../../../model/records/CardReminder';
import { type CardReminderQuery, getFutureReminders } from '../../../data/reminders/cardReminders';

/** Returns the card's reminders that have yet to ring, the one closest to its date first. A checked card has none. */
export function useCardFutureReminders({
  isChecked,
  startDate,
  dueDate,
  userReminders,
  now,
}: CardReminderQuery & { readonly isChecked?: boolean }): readonly CardReminder[] {
  return useMemo(
    () => (isChecked ? [] : getFutureReminders({ startDate, dueDate, userReminders, now })),
    [isChecked, startDate, dueDate, userReminders, now],
  );
}
