import { addDays, set } from 'date-fns';
import { useSyncExternalStore } from 'react';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { isMyDayEntryPinned, isMyDayEntryShown } from './StatusPositioning';

export const DEFAULT_MYDAY_RESET_HOUR_OF_DAY = '0000';
export const MY_DAY_CONFIG_SELECTOR = ['myDayConfig'] as const;

const CLOCK_CHECK_INTERVAL_MS = 5000;

/** Returns the reset time, "HHmm", on the local day of `day`. Anything else counts as midnight. */
export function getResetTimeOn(day: number, resetHourOfDay = DEFAULT_MYDAY_RESET_HOUR_OF_DAY): number {
  const [, hours = 0, minutes = 0] = /^([01]\d|2[0-3])([0-5]\d)$/.exec(resetHourOfDay)?.map(Number) ?? [];
  return set(day, { hours, minutes, seconds: 0, milliseconds: 0 }).getTime();
}

/** Returns when the current My Day began. */
export function getLastResetTime(now: number, resetHourOfDay: string | undefined): number {
  const today = getResetTimeOn(now, resetHourOfDay);
  return today <= now ? today : getResetTimeOn(addDays(now, -1).getTime(), resetHourOfDay);
}

/** Polls, because a timer set for the reset time would be late after the computer has slept. */
function subscribeToClock(check: () => void): () => void {
  const timer = setInterval(check, CLOCK_CHECK_INTERVAL_MS);
  window.addEventListener('focus', check);
  return () => {
    clearInterval(timer);
    window.removeEventListener('focus', check);
  };
}

/** Re-renders only when a new day begins. */
export function useLastMyDayResetTime(): number {
  const config = useAuthUserDetailsSelector(MY_DAY_CONFIG_SELECTOR)?.myDayConfig;
  return useSyncExternalStore(subscribeToClock, () =>
    getLastResetTime(Date.now(), config?.myDayResetHourOfDay),
  );
}

/** A pinned entry stays for as long as it is pinned. */
export function isCutoffTimePassed(entry: MyDayEntryRecord, lastResetTime: number): boolean {
  return isMyDayEntryShown(entry) && !isMyDayEntryPinned(entry) && entry.date < lastResetTime;
}
