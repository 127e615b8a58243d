import { differenceInCalendarDays } from 'date-fns';
import moment from 'moment';
import { useI18n } from '../../../../i18n/useI18n';

/**
 * Returns "5:00PM", "Thu 5:00PM" or a date. A null `dueDate` means "someday"; undefined means no reminder.
 */
export function useSmartTypeReminderText(dueDate: number | null | undefined): string | null {
  const { formatMessage, locale, momentParams } = useI18n();
  if (dueDate === undefined) return null;
  if (dueDate === null) return formatMessage('_.reminders.someday');
  const { time, weekdayShort, dateShort } = momentParams;
  const days = differenceInCalendarDays(dueDate, Date.now());
  const pattern = days === 0 ? time : days < 7 ? `${weekdayShort} ${time}` : dateShort;
  return moment(dueDate).locale(locale).format(pattern);
}
