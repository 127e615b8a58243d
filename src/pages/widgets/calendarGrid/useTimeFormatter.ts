import moment from 'moment';
import { useMemo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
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
