import {
  type ReminderConstraint,
  USER_REMINDERS_CONFIG,
  type UserReminderPresetKey,
} from '../config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../records/CardReminder';

type Reminder = Pick<CardReminder, 'type' | 'value'>;

const preset = (value: UserReminderPresetKey): Reminder => ({ type: 'preset', value });
const ON_DAY = preset('sameDayInMorning');

/** What comes closest to each preset if the due date gains or loses its time of day. */
const COUNTERPARTS: Readonly<Record<UserReminderPresetKey, Reminder>> = {
  onTime: ON_DAY,
  fiveMinutesBefore: ON_DAY,
  tenMinutesBefore: ON_DAY,
  fifteenMinutesBefore: ON_DAY,
  thirtyMinutesBefore: ON_DAY,
  oneHourBefore: ON_DAY,
  oneDayBefore: preset('oneDayBeforeInMorning'),
  sameDayInMorning: preset('onTime'),
  oneDayBeforeAtNight: preset('oneDayBefore'),
  oneDayBeforeInMorning: preset('oneDayBefore'),
  twoDaysBeforeInMorning: { type: 'customRelative', value: '2_days' },
  oneWeekBeforeInMorning: { type: 'customRelative', value: '1_weeks' },
};

/**
 * Returns the reminder as it applies to a due date with or without a time of day. A card can get or lose the time after
 * its members have chosen their reminders, for example when it is dragged in a calendar, and they still expect to be
 * reminded.
 */
export function adaptReminder(reminder: CardReminder, constraint: ReminderConstraint): CardReminder {
  if (reminder.type !== 'preset' || !Object.hasOwn(USER_REMINDERS_CONFIG, reminder.value)) return reminder;
  const key = reminder.value as UserReminderPresetKey;
  if (USER_REMINDERS_CONFIG[key].value.constraint === constraint) return reminder;
  return { ...reminder, ...COUNTERPARTS[key] };
}
