import { add, set } from 'date-fns';
import {
  type ReminderConstraint,
  type ReminderValue,
  USER_REMINDERS_CONFIG,
  type UserReminderPresetKey,
} from '../config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../records/CardReminder';
import { getReminderValue } from './getReminderValue';

type Reminder = Pick<CardReminder, 'type' | 'value'>;

/** Day and week offsets keep the local time across clock changes; minutes and hours are elapsed time. */
export function calculateReminderValueDate(value: ReminderValue, date: Date | number): Date {
  const moved = add(date, { [value.add.unit]: value.add.amount });
  return value.set ? set(moved, value.set) : moved;
}

/** Returns an invalid date if the reminder's type or preset is unknown. */
function calculateReminderDate(
  reminder: Reminder,
  date: Date | number,
  constraint: ReminderConstraint,
): Date {
  const value = getReminderValue(reminder, constraint);
  return value ? calculateReminderValueDate(value, date) : new Date(Number.NaN);
}

function isReminderOverdue(
  reminder: Reminder,
  date: Date | number,
  now: number,
  constraint: ReminderConstraint,
): boolean {
  return calculateReminderDate(reminder, date, constraint).getTime() < now;
}

function isPresetOverdue(preset: UserReminderPresetKey, date: Date | number, now: number): boolean {
  return calculateReminderValueDate(USER_REMINDERS_CONFIG[preset].value, date).getTime() < now;
}

function isLater(a: Reminder, b: Reminder, date: Date | number, constraint: ReminderConstraint): boolean {
  return calculateReminderDate(a, date, constraint) > calculateReminderDate(b, date, constraint);
}

/** A comparator that puts the reminder closest to the date first. */
function sortRemindersAsc(
  a: Reminder,
  b: Reminder,
  date: Date | number,
  constraint: ReminderConstraint,
): -1 | 1 {
  return isLater(a, b, date, constraint) ? -1 : 1;
}

/** A comparator that puts the earliest reminder first. */
function sortRemindersDesc(
  a: Reminder,
  b: Reminder,
  date: Date | number,
  constraint: ReminderConstraint,
): -1 | 1 {
  return isLater(a, b, date, constraint) ? 1 : -1;
}

const KNOWN_TYPES: ReadonlySet<string> = new Set<CardReminder['type']>([
  'customRelative',
  'preset',
  'customRelativeFromStartDate',
  'presetFromStartDate',
]);

function isKnownReminderType({ type }: { readonly type: string }): boolean {
  return KNOWN_TYPES.has(type);
}

export const userReminderHelpers = {
  calculateReminderDate,
  isReminderOverdue,
  isPresetOverdue,
  sortRemindersAsc,
  sortRemindersDesc,
  isKnownReminderType,
};
