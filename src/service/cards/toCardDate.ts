import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';

/** The text that cards hold for a date: a day alone when it is midnight where the user is, else the time in UTC. */
export function toCardDate(time: number, timezone: string): string {
  const local = new TZDate(time, timezone);
  const isDay = local.getHours() === 0 && local.getMinutes() === 0;
  return isDay ? format(local, 'yyyy-MM-dd') : `${new Date(time).toISOString().slice(0, 16)}Z`;
}
