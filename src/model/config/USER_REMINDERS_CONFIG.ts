/** Whether a card's date has a time of day. Different reminders are available in each case. */
export type ReminderConstraint = 'hasTime' | 'fullDay';

export const USER_REMINDER_UNITS = ['minutes', 'hours', 'days', 'weeks'] as const;

export type UserReminderUnit = (typeof USER_REMINDER_UNITS)[number];

/**
 * A reminder's offset from the card's date (`add`) and, optionally, the local time at which it fires (`set`).
 */
export interface ReminderValue {
  readonly constraint: ReminderConstraint;
  readonly add: { readonly amount: number; readonly unit: UserReminderUnit };
  readonly set?: { readonly hours: number; readonly minutes: number };
}

const MORNING = { hours: 9, minutes: 0 };

function timed(amount: number, unit: UserReminderUnit): { readonly value: ReminderValue } {
  return { value: { constraint: 'hasTime', add: { amount, unit } } };
}

function fullDay(amount: number, unit: UserReminderUnit, set = MORNING): { readonly value: ReminderValue } {
  return { value: { constraint: 'fullDay', add: { amount, unit }, set } };
}

/** The reminder presets, in display order. Cards store these keys. */
export const USER_REMINDERS_CONFIG = {
  onTime: timed(0, 'minutes'),
  fiveMinutesBefore: timed(-5, 'minutes'),
  tenMinutesBefore: timed(-10, 'minutes'),
  fifteenMinutesBefore: timed(-15, 'minutes'),
  thirtyMinutesBefore: timed(-30, 'minutes'),
  oneHourBefore: timed(-1, 'hours'),
  oneDayBefore: timed(-1, 'days'),
  sameDayInMorning: fullDay(0, 'days'),
  oneDayBeforeAtNight: fullDay(-1, 'days', { hours: 23, minutes: 50 }),
  oneDayBeforeInMorning: fullDay(-1, 'days'),
  twoDaysBeforeInMorning: fullDay(-2, 'days'),
  oneWeekBeforeInMorning: fullDay(-1, 'weeks'),
} as const;

export type UserReminderPresetKey = keyof typeof USER_REMINDERS_CONFIG;

function keysOf(constraint: ReminderConstraint): readonly UserReminderPresetKey[] {
  const keys = Object.keys(USER_REMINDERS_CONFIG) as UserReminderPresetKey[];
  return keys.filter((key) => USER_REMINDERS_CONFIG[key].value.constraint === constraint);
}

export const USER_REMINDERS_BY_CONSTRAINT: Readonly<
  Record<ReminderConstraint, readonly UserReminderPresetKey[]>
> = { fullDay: keysOf('fullDay'), hasTime: keysOf('hasTime') };
