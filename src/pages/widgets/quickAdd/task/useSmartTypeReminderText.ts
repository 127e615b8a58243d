import { differenceInCalendarDays } from 'date-fns';
import { formatShortDate } from '../../../../i18n/formatting/formatShortDate';
import { useI18n } from '../../../../i18n/useI18n';

/**
 * Returns "5:00PM", "Thu 5:00PM" or a date. A null `dueDate` means "someday"; undefined means no reminder.
 */
export function useSmartTypeReminderText(dueDate: number | null | undefined): string | null {
  const i18n = useI18n();
  const { formatDateAs, formatMessage, momentParams } = i18n;
  if (dueDate === undefined) return null;
  if (dueDate === null) return formatMessage('_.reminders.someday');
  const { time, weekdayShort } = momentParams;
  const days = differenceInCalendarDays(dueDate, Date.now());
  if (days >= 7) return formatShortDate(dueDate, i18n);
  return formatDateAs(dueDate, days === 0 ? time : `${weekdayShort} ${time}`);
}
