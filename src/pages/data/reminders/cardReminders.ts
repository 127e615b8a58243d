import type { CardDateValue } from '../../../model/cards/cardDueDate';
import { getReminderValue } from '../../../model/cards/getReminderValue';
import { userReminderHelpers } from '../../../model/cards/userReminderHelpers';
import { type ReminderConstraint, USER_REMINDER_UNITS } from '../../../model/config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../../../model/records/CardReminder';

/** The date of the card that a reminder counts back from. */
export type ReminderAnchor = 'dueDate' | 'startDate';

export interface CardReminderQuery {
  readonly startDate: CardDateValue | null;
  readonly dueDate: CardDateValue | null;
  readonly userReminders: readonly CardReminder[] | null | undefined;
  readonly now: number;
}

export function getReminderAnchor({ type }: CardReminder): ReminderAnchor {
  return type.endsWith('FromStartDate') ? 'startDate' : 'dueDate';
}

export function getReminderConstraint(dueDate: CardDateValue | null): ReminderConstraint {
  return dueDate?.hasTime ? 'hasTime' : 'fullDay';
}

/** Returns the reminders that the date picker lists, the one closest to the date first. */
export function getVisibleReminders({
  startDate,
  dueDate,
  userReminders,
  now,
}: CardReminderQuery): CardReminder[] {
  const constraint = getReminderConstraint(dueDate);
  const isVisible = (reminder: CardReminder) => {
    const value = getReminderValue(reminder, constraint);
    // Other clients may store types, presets and units that this one doesn't know.
    if (!value || !USER_REMINDER_UNITS.includes(value.add.unit) || Number.isNaN(value.add.amount))
      return false;
    return value.constraint === constraint || (!!startDate && getReminderAnchor(reminder) === 'startDate');
  };
  return (userReminders ?? [])
    .filter(isVisible)
    .sort((a, b) => userReminderHelpers.sortRemindersAsc(a, b, now, constraint));
}

/** Returns the reminders that have yet to ring. A card without a due date has none. */
export function getFutureReminders(query: CardReminderQuery): CardReminder[] {
  if (!query.dueDate) return [];
  const constraint = getReminderConstraint(query.dueDate);
  return getVisibleReminders(query).filter((reminder) => {
    const anchor = query[getReminderAnchor(reminder)];
    return anchor && !userReminderHelpers.isReminderOverdue(reminder, anchor.date, query.now, constraint);
  });
}
