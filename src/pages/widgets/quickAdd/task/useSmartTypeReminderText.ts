import { differenceInCalendarDays } from 'date-fns';
import moment from 'moment';
import { useI18n } from '../../../../i18n/useI18n';

/** "5:00PM", "Thu 5:00PM" or a date. Null stands for some day, undefined for no reminder. */
export function useSmartTypeReminderText(dueDate: number | null | undefined): string | null {
  const { formatMessage, locale, momentParams } = useI18n();
  if (dueDate === undefined) return null;
  if (dueDate === null) return formatMessage('_.reminders.someday');
  const { time, weekdayShort, dateShort } = momentParams;
  const days = differenceInCalendarDays(dueDate, Date.now());
  const pattern = days === 0 ? time : days < 7 ? `${weekdayShort} ${time}` : dateShort;
  return moment(dueDate).locale(locale).format(pattern);
}
