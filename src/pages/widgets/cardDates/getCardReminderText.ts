import type { I18nFormats } from '../../../i18n/useI18n';
import type { UserReminderPresetKey, UserReminderUnit } from '../../../model/config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../../../model/records/CardReminder';
import { getReminderAnchor } from '../../data/reminders/cardReminders';

/** Describes a reminder, such as "2 hours before due date". Its preset or unit must be a known one. */
export function getCardReminderText(
  reminder: CardReminder,
  { formatMessage, formatNumber }: I18nFormats,
): string {
  const prefix = `_.reminders.card.${getReminderAnchor(reminder)}` as const;
  if (reminder.type.startsWith('preset'))
    return formatMessage(`${prefix}.${reminder.value as UserReminderPresetKey}`);
  const [amount = '', unit] = reminder.value.split('_');
  return `${formatNumber(Number.parseInt(amount, 10))} ${formatMessage(`${prefix}.unit.${unit as UserReminderUnit}`)}`;
}
