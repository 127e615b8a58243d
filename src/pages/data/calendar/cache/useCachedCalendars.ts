import { addMonths } from 'date-fns';
import { useEffect, useState } from 'react';
import { logErrorBound } from '../../../../base/logError';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import type { MyCalendarData } from '../myCalendar/myCalendarData';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { formatDay, parseLocalDay } from '../records/localDay';
import {
  type CachedCalendars,
  deleteCachedMonthsBefore,
  getCurrentMonth,
  readCachedCalendars,
  takeCalendarsReadAhead,
  writeCachedMonth,
  writeCachedProviders,
} from './calendarCache';

const USER_FIELDS = ['id'] as const;

/**
 * Returns what the calendar last showed of a month, or null until it has been read, and stores what it shows
 * now. `records` is null until the accounts are known.
 */
export function useCachedCalendars(
  month: string,
  { result }: MyCalendarData,
  records: readonly CalendarProviderRecord[] | null,
): CachedCalendars | null {
  // Null while the screen of a user who has signed out is still visible.
  const userId = useAuthUserDetailsSelector(USER_FIELDS)?.id ?? null;
  const [cached, setCached] = useState(() => takeCalendarsReadAhead(userId, month));
  useEffect(() => {
    if (userId === null) return;
    let isCurrent = true;
    readCachedCalendars(userId, month).then(
      (found) => isCurrent && setCached(found),
      logErrorBound('useCachedCalendars(): reading'),
    );
    return () => {
      isCurrent = false;
    };
  }, [userId, month]);

  // Writing before the cache has been read could fail, because it may still belong to another user.
  const isRead = cached !== null;
  useEffect(() => {
    if (!isRead || !records || userId === null) return;
    writeCachedProviders(userId, records).catch(logErrorBound('useCachedCalendars(): writing accounts'));
  }, [isRead, userId, records]);

  useEffect(() => {
    if (!isRead || userId === null) return;
    for (const { record, loading, hasFailed, events, calendars } of result) {
      if (loading || hasFailed || calendars.length === 0) continue;
      writeCachedMonth(userId, record.id, month, { events, calendars }).catch(
        logErrorBound('useCachedCalendars(): writing events'),
      );
    }
  }, [isRead, userId, result, month]);

  useEffect(() => {
    if (!isRead) return;
    const previousMonth = addMonths(parseLocalDay(getCurrentMonth()) ?? 0, -1);
    deleteCachedMonthsBefore(formatDay(previousMonth.getTime())).catch(
      logErrorBound('useCachedCalendars(): deleting old months'),
    );
  }, [isRead]);

  return cached?.month === month ? cached : null;
}
