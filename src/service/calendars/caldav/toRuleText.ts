import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import type { ZonedText } from '../iCalendar';

const UNTIL = /(?<=^|;)UNTIL=(\d{4})-?(\d\d)-?(\d\d)(T[\d:]{6,8}(Z?))?/;

/**
 * Gives the end of a recurrence rule the same form as the event's start: a day for an all-day event, and
 * otherwise a time in UTC. Calendar programs ignore or refuse other combinations.
 */
export function toRuleText(rule: string, start: ZonedText): string {
  const isAllDay = start.dt.length === 10;
  return rule.replace(UNTIL, (_, year: string, month: string, day: string, time = '') => {
    const digits = time.replace(/\D/g, '');
    if (!isAllDay && time) return `UNTIL=${year}${month}${day}T${digits}Z`;
    if (!isAllDay) {
      const end = new TZDate(Number(year), Number(month) - 1, Number(day), 23, 59, 59, start.zone);
      return `UNTIL=${new Date(end.getTime()).toISOString().replace(/[-:]|\.\d+/g, '')}`;
    }
    // Clients write the last day as its midnight in UTC, or as its last second in their own zone.
    if (!time || digits === '000000') return `UNTIL=${year}${month}${day}`;
    const [hours, minutes, seconds] = (digits.match(/\d\d/g) ?? []).map(Number);
    const end = Date.UTC(Number(year), Number(month) - 1, Number(day), hours, minutes, seconds);
    return `UNTIL=${format(new TZDate(end, start.zone), 'yyyyMMdd')}`;
  });
}
