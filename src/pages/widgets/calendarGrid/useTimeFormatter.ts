import moment from 'moment';
import { useMemo } from 'react';
import { type I18nFormats, useI18n } from '../../../i18n/useI18n';
import { getMinuteOfDay } from './wallClock';

/** Returns a function that formats a time of day. It remembers each minute, because a calendar shows hundreds. */
export function useTimeFormatter(): (time: number) => string {
  const { locale, momentParams } = useI18n();
  return useMemo(() => {
    const formatted = new Map<number, string>();
    return (time) => {
      const minute = getMinuteOfDay(time);
      const text = formatted.get(minute) ?? moment(time).locale(locale).format(momentParams.time);
      formatted.set(minute, text);
      return text;
    };
  }, [locale, momentParams]);
}

/** Formats a full hour like the times of the events, but without minutes on a 12-hour clock. */
export function formatHour(
  time: number,
  { locale, momentParams }: Pick<I18nFormats, 'locale' | 'momentParams'>,
): string {
  return moment(time).locale(locale).format(momentParams.timePicker.replace('h:mm', 'h'));
}
