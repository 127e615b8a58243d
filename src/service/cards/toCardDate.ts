import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';

/**
 * Formats a timestamp as a card date: only the day if it is midnight in the user's time zone, otherwise the
 * date and time in UTC.
 */
export function toCardDate(time: number, timezone: string): string {
  const local = new TZDate(time, timezone);
  const isDay = local.getHours() === 0 && local.getMinutes() === 0;
  return isDay ? toCardDay(time, timezone) : `${new Date(time).toISOString().slice(0, 16)}Z`;
}

export function toCardDay(time: number, timezone: string): string {
  return format(new TZDate(time, timezone), 'yyyy-MM-dd');
}
