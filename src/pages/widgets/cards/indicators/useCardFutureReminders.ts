import { useMemo } from 'react';
import type { CardReminder } from '../../../../model/records/CardReminder';
import { type CardReminderQuery, getFutureReminders } from '../../../data/reminders/cardReminders';

/** Returns the card's reminders that have yet to ring, the one closest to its date first. */
export function useCardFutureReminders({
  startDate,
  dueDate,
  userReminders,
  now,
}: CardReminderQuery): readonly CardReminder[] {
  return useMemo(
    () => getFutureReminders({ startDate, dueDate, userReminders, now }),
    [startDate, dueDate, userReminders, now],
  );
}
