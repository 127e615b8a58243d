/*
 * Turns a stored reminder, either a preset key or text such as "2_hours", into an offset that date
 * arithmetic can apply.
 */
import {
  type ReminderConstraint,
  type ReminderValue,
  USER_REMINDERS_CONFIG,
  type UserReminderUnit,
} from '../config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../records/CardReminder';

/**
 * The wider key type lets any stored string be looked up, so a miss must be handled with `?.`.
 */
const PRESETS: Readonly<Record<string, { readonly value: ReminderValue }>> = USER_REMINDERS_CONFIG;

/** Resolves a reminder to an offset from the card's date. Returns undefined for unknown types and presets. */
export function getReminderValue(
  { type, value }: Pick<CardReminder, 'type' | 'value'>,
  constraint: ReminderConstraint,
): ReminderValue | undefined {
  switch (type) {
    case 'preset':
    case 'presetFromStartDate':
      // The result carries the preset's own constraint; the `constraint` argument is ignored here.
      return PRESETS[value]?.value;
    case 'customRelative':
    case 'customRelativeFromStartDate': {
      const [count = '', unit] = value.split('_');
      // The amount is negated because reminders fire before the date: "2_hours" becomes -2 hours.
      const add = { amount: -Number.parseInt(count, 10), unit: unit as UserReminderUnit };
      // These reminders count from a whole day, so they fire at 9:00 local time.
      const isInMorning = type === 'customRelativeFromStartDate' || constraint === 'fullDay';
      return { constraint, add, ...(isInMorning && { set: { hours: 9, minutes: 0 } }) };
    }
    default:
      return undefined;
  }
}
