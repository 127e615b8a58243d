/*
 * Compares the entries with the latest reset time and marks those whose day is over as
 * automatically dismissed, then tracks how many there were. It runs again when the entries change
 * or a new day begins.
 */
import { useAtomValue } from 'jotai';
import { useLayoutEffect } from 'react';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { isCutoffTimePassed, useLastMyDayResetTime } from './myDayReset';
import { useSyncUpdateMyDayEntries } from './useSyncUpdateMyDayEntries';

/** Dismisses the entries of a day that has ended, before they are painted. Call it once per window. */
export function useMyDayAutoDismissal(): void {
  const analytics = useAnalytics();
  const entries = useAtomValue(cacheTaxonomy.myDayEntry.all).list;
  const lastResetTime = useLastMyDayResetTime();
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  useLayoutEffect(() => {
    const ended = entries.filter((entry) => isCutoffTimePassed(entry, lastResetTime));
    // Dismissing changes the list and so runs the effect again. This return ends that cycle and
    // keeps events with a count of zero from being tracked.
    if (ended.length === 0) return;
    const value = MyDayEntryVisibilityStatus.AUTO_DISMISSED;
    updateMyDayEntries(ended.map(({ id }) => ({ id, key: 'visibilityStatus', value })));
    analytics?.track('my_day_entries_auto_dismissed', { extra_double1: ended.length });
  }, [entries, lastResetTime, updateMyDayEntries, analytics]);
}
