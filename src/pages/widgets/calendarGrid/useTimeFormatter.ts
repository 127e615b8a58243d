import { isSameDay } from 'date-fns';
import { useMemo } from 'react';
import { formatDateAs } from '../../../i18n/formatting/formatDateAs';
import { type I18nFormats, useI18n } from '../../../i18n/useI18n';
import { formatCalendarDay, formatCalendarDays } from './dateFormats';
import type { CalendarItemTime } from './items/CalendarItemActions';
import { getMinuteOfDay } from './wallClock';

/** Returns a function that formats a time of day. It remembers each minute, because a calendar shows hundreds. */
export function useTimeFormatter(): (time: number) => string {
  const { formatDateAs, momentParams } = useI18n();
  return useMemo(() => {
    const formatted = new Map<number, string>();
    return (time) => {
      const minute = getMinuteOfDay(time);
      const text = formatted.get(minute) ?? formatDateAs(time, momentParams.time);
      formatted.set(minute, text);
      return text;
    };
  }, [formatDateAs, momentParams]);
}

/** Formats a full hour like the times of the events, but without minutes on a 12-hour clock. */
export function formatHour(
  time: number,
  { locale, momentParams }: Pick<I18nFormats, 'locale' | 'momentParams'>,
): string {
  return formatDateAs(time, momentParams.timePicker.replace('h:mm', 'h'), locale);
}

/** Says when an item takes place: on which days and, unless it lasts all day, at what time. */
export function describeItemTime(
  { type, startDateTime, endDateTime, isAllDay }: CalendarItemTime,
  locale: string,
  formatTime: (time: number) => string,
): string {
  if (isAllDay) return formatCalendarDays(locale, startDateTime, endDateTime);
  const format = (time: number) => `${formatCalendarDay(locale, 'spoken', time)}, ${formatTime(time)}`;
  // Tasks and cards have no end.
  if (type !== 'external') return format(startDateTime);
  const end = isSameDay(startDateTime, endDateTime) ? formatTime(endDateTime) : format(endDateTime);
  return `${format(startDateTime)} – ${end}`;
}
