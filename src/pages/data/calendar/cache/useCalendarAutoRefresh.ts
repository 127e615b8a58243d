import { isEqual } from 'es-toolkit';
import { atom, useAtomValue, useSetAtom, useStore } from 'jotai';
import { useEffect, useMemo, useRef } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { WEB_CALENDAR_QUOTA } from '../../../../model/config/experiments';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { abExperimentState } from '../../experiments/abExperimentState';
import { useCalendarsMachine, useCalendarsSelector } from '../accounts/CalendarsMachineContext';
import { getEventsToAnnounce } from '../accounts/getEventsToAnnounce';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import { myCalendarEventOverridesState } from '../myCalendar/eventOverrides';
import {
  calculateCurrentMonthViewRange,
  forgetOtherMonths,
  getMonthStart,
  type MyCalendarData,
  myCalendarEventsState,
  myCalendarProvidersState,
  type ProviderCalendarData,
  providerRefreshKeyState,
  refreshCalendarsAtom,
} from '../myCalendar/myCalendarData';
import { CALENDAR_PROVIDERS, type CalendarProvider } from '../records/CalendarProviderRecord';
import { formatDay, parseLocalDay } from '../records/localDay';
import { hasElapsed, readRefreshQuota } from './refreshQuota';
import { useCachedCalendars } from './useCachedCalendars';
import { createUnreadData, withCachedData } from './withCachedData';

const MINUTE = 60_000;

/** When everything was last read again because time had passed, in epoch milliseconds. */
export const myCalendarUpdateTimeState = atom(Date.now());
/** When the accounts of each provider were last read again. */
export const myCalendarLastActivatedAtState = atom<Readonly<Record<CalendarProvider, number>>>({
  google: Date.now(),
  microsoft: Date.now(),
  apple: Date.now(),
});

/**
 * Returns the calendars and events of all accounts in the month of `startDate`, which is the first day of the
 * view. Shows the cached events until they have been read, and reads them again from time to time.
 */
export function useCalendarAutoRefresh(
  isoWeekStartDay: IsoWeekday,
  startDate: Date | number,
): MyCalendarData {
  const month = getMonthStart(formatDay(new Date(startDate).getTime()));
  const fresh = useAtomValue(myCalendarEventsState({ isoWeekStartDay, startDateString: month }));
  const overrides = useAtomValue(myCalendarEventOverridesState);
  const records = useMirroredProviders();
  const cached = useCachedCalendars(month, fresh, records);
  useRefreshTimers(fresh);
  useSharedEvents(month, isoWeekStartDay, fresh);
  useEffect(() => forgetOtherMonths(getRangeToKeep(month)), [month]);

  // The atoms get the accounts only after the render in which the machine knows them.
  const isUnknown = records === null || (records.length > 0 && fresh.result.length === 0);
  const hasFailed = useCalendarsSelector(
    (snapshot) => snapshot?.state === 'ready' && !snapshot.context.hasProviders,
  );
  return useMemo(() => {
    const data = isUnknown
      ? (cached?.records ?? []).map((record) => createUnreadData(record, hasFailed))
      : fresh.result;
    return {
      loading: isUnknown ? !hasFailed : fresh.loading,
      result: data.map((entry) => withCachedData(entry, cached?.data.get(entry.record.id), overrides)),
    };
  }, [isUnknown, hasFailed, fresh, cached, overrides]);
}

/** Going back to a month within half a year shows it without reading it again. */
function getRangeToKeep(month: string): [string, string] {
  const [year, monthNumber] = month.split('-').map(Number) as [number, number];
  const getDay = (offset: number) => formatDay(new Date(year, monthNumber - 1 + offset, 1).getTime());
  return [getDay(-6), getDay(6)];
}

/** Copies the accounts from the machine to the atoms. Returns null until the machine knows them. */
function useMirroredProviders() {
  const records = thirdPartyCalendarsApi.useProviderRecords();
  const isKnown = useCalendarsSelector((snapshot) => snapshot?.context.hasProviders ?? false);
  const store = useStore();
  useEffect(() => {
    if (isKnown && !isEqual(store.get(myCalendarProvidersState), records)) {
      store.set(myCalendarProvidersState, records);
    }
  }, [isKnown, records, store]);
  return isKnown ? records : null;
}

/**
 * Lets the notifications of the next events follow what the screen shows, and the screen follow what the machine has
 * read for the notifications while the window was hidden.
 */
function useSharedEvents(month: string, isoWeekStartDay: IsoWeekday, { result }: MyCalendarData): void {
  const machine = useCalendarsMachine();
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const changedIds = useCalendarsSelector((snapshot) => snapshot?.context.changedCalendarIds ?? EMPTY);
  useEffect(() => refreshCalendars(changedIds), [changedIds, refreshCalendars]);

  const sent = useRef(new Map<string, ProviderCalendarData['events']>());
  useEffect(() => {
    if (!machine || month !== getMonthStart(formatDay(Date.now()))) return;
    const [, lastDay] = calculateCurrentMonthViewRange(parseLocalDay(month) ?? Number.NaN, isoWeekStartDay);
    for (const { record, loading, hasFailed, events } of result) {
      if (loading || hasFailed || sent.current.get(record.id) === events) continue;
      sent.current.set(record.id, events);
      machine.send({ type: 'EVENTS_READ', id: record.id, lastDay, events: getEventsToAnnounce(events) });
    }
  }, [machine, month, isoWeekStartDay, result]);
}

function useRefreshTimers(data: MyCalendarData): void {
  const quota = readRefreshQuota(useAtomValue(abExperimentState[WEB_CALENDAR_QUOTA]));
  const store = useStore();
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);

  const refresh = (isDue: (provider: CalendarProvider) => boolean) => {
    const now = Date.now();
    const due = CALENDAR_PROVIDERS.filter(isDue);
    if (due.length === 0) return;
    store.set(myCalendarLastActivatedAtState, (last) => ({
      ...last,
      ...Object.fromEntries(due.map((provider) => [provider, now])),
    }));
    const accounts = data.result.filter(({ record }) => due.includes(record.provider));
    refreshCalendars(accounts.flatMap(({ calendars }) => calendars.map(({ id }) => id)));
  };

  const retryFailed = () => {
    for (const { record, hasFailed, failedCalendarIds } of data.result) {
      if (!hasFailed) continue;
      if (failedCalendarIds.length > 0) refreshCalendars(failedCalendarIds);
      else store.set(providerRefreshKeyState(record.id), (key) => key + 1);
    }
  };

  const handleTick = useStableCallback(() => {
    if (data.loading || document.visibilityState === 'hidden') return;
    const { global_idle_refresh_rate_minutes: minutes } = quota;
    const now = Date.now();
    if (minutes > 0 && hasElapsed(minutes, store.get(myCalendarUpdateTimeState), now)) {
      store.set(myCalendarUpdateTimeState, now);
      refresh(() => true);
    }
    retryFailed();
  });

  const handleReturn = useStableCallback(() => {
    if (data.loading || document.visibilityState === 'hidden') return;
    const last = store.get(myCalendarLastActivatedAtState);
    refresh((provider) => hasElapsed(quota[provider], last[provider], Date.now()));
    retryFailed();
  });

  useEffect(() => {
    handleReturn();
    const timer = setInterval(handleTick, MINUTE);
    document.addEventListener('visibilitychange', handleReturn);
    window.addEventListener('online', handleReturn);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', handleReturn);
      window.removeEventListener('online', handleReturn);
    };
  }, [handleTick, handleReturn]);
}
