/*
 * Turns the reminders of a card into the times at which they ring. A reminder counts from the
 * start date or the due date, depending on its type, and one that yields no valid time is left
 * out.
 */
import { cardDueDateFromString } from '../../model/cards/cardDueDate';
import { getReminderValue } from '../../model/cards/getReminderValue';
import { calculateReminderValueDate } from '../../model/cards/userReminderHelpers';
import { CardStatus } from '../../model/enums/CardStatus';
import type { CardRecord } from '../../model/records/CardRecord';
import type { CardReminder } from '../../model/records/CardReminder';

/** Returns epoch milliseconds in the order of the card's reminders, including times that have passed. */
export function calcReminderNotificationTimesForCard(card: CardRecord): number[] {
  const { status, isChecked, userReminders, dueDate, startDate } = card;
  // Checking a card removes only the reminders of the member who checks it.
  if (status !== CardStatus.ACTIVE || isChecked || !userReminders || !dueDate) return [];
  // Missing and invalid times drop out at the end, so the result can be shorter than the list of
  // reminders and its positions need not match theirs.
  return userReminders
    .map((reminder) =>
      reminder.type === 'presetFromStartDate' || reminder.type === 'customRelativeFromStartDate'
        ? getTimeFromStartDate(reminder, startDate)
        : getTimeFromDueDate(reminder, dueDate),
    )
    .filter((time): time is number => Number.isFinite(time));
}

function getTimeFromStartDate(
  reminder: CardReminder,
  startDate: CardRecord['startDate'],
): number | undefined {
  const value = getReminderValue(reminder, 'fullDay');
  if (!value || !startDate) return undefined;
  return calculateReminderValueDate(value, cardDueDateFromString(startDate).date).getTime();
}

function getTimeFromDueDate(reminder: CardReminder, dueDate: string): number | undefined {
  const { date, hasTime } = cardDueDateFromString(dueDate);
  const kind = hasTime ? 'hasTime' : 'fullDay';
  const value = getReminderValue(reminder, kind);
  // A value limited to the other kind of due date gives no time: one constrained to hasTime is
  // left out for a card that is due on a day.
  if (!value || (value.constraint && value.constraint !== kind)) return undefined;
  return calculateReminderValueDate(value, date).getTime();
}
