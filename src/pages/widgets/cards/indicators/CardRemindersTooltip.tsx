/*
 * Turns a card's reminders into tooltip text around whatever icon the caller passes in.
 */
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardReminder } from '../../../../model/records/CardReminder';
import { getCardReminderText } from '../../cardDates/getCardReminderText';
import { CardIndicator } from './CardIndicator';

/** Wraps an icon in a tooltip with one line for each reminder. */
export function CardRemindersTooltip({
  reminders,
  children,
}: {
  reminders: readonly CardReminder[];
  children: ReactNode;
}) {
  // The tooltip is an element and so counts as present even for an empty list. Callers check that
  // there are reminders before they render this.
  return <CardIndicator tooltip={<ReminderLines reminders={reminders} />}>{children}</CardIndicator>;
}

function ReminderLines({ reminders }: { reminders: readonly CardReminder[] }) {
  const i18n = useI18n();
  return reminders.map((reminder) => <div key={reminder.id}>{getCardReminderText(reminder, i18n)}</div>);
}
