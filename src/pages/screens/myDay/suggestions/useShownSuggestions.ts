import { useAtomValue } from 'jotai';
import { useEffect, useMemo, useRef, useState } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import {
  fetchSyncHttpMyDayEntryExternalSuggestions,
  fetchSyncHttpMyDayEntrySuggestions,
} from '../../../data/myDay/myDayRequests';
import { createShownSuggestionsAtom, filterExternalSuggestions } from '../../../data/myDay/myDaySuggestions';
import { useDefaultSuggestions } from '../../../data/myDay/useDefaultSuggestions';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { savedFilterCountAtom } from '../../../data/myDay/useMyDaySuggestionsFilter';
import { useSuggestionSearch } from '../../../data/myDay/useSuggestionSearch';
import { useSyncConnectivity } from '../../../data/store/useSyncConnectivity';

/** How long, in milliseconds, the user's own suggestions wait for those of external services. */
const TIMEOUT = 2000;

/** "local" leaves out the suggestions of external services, which came too late or not yet. */
type DisplayMode = 'loader' | 'local' | 'merged';

/** Loads, merges and searches the suggestions. Late external ones never move the list until the user asks. */
export function useShownSuggestions(text: string) {
  const savedFilterCount = useAtomValue(savedFilterCountAtom);
  const [attempt, setAttempt] = useState(0);
  const ownVersion = `${savedFilterCount}/${attempt}`;
  const own = useDefaultSuggestions(fetchSyncHttpMyDayEntrySuggestions, ownVersion);
  const external = useDefaultSuggestions(fetchSyncHttpMyDayEntryExternalSuggestions, `${attempt}`);
  const search = useSuggestionSearch(text);

  const { isOnline } = useSyncConnectivity();
  const [wasOnline, setWasOnline] = useState(isOnline);
  if (isOnline !== wasOnline) {
    setWasOnline(isOnline);
    if (isOnline) setAttempt(attempt + 1);
  }

  const [isTimeout, setIsTimeout] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsTimeout(true), TIMEOUT);
    return () => clearTimeout(timer);
  }, []);
  const [mode, setMode] = useState<DisplayMode>('loader');
  if (mode === 'loader' && own.settledVersion !== null) {
    if (external.settledVersion !== null) setMode('merged');
    else if (isTimeout) setMode('local');
  }

  const merged = mode === 'merged' ? external.list : EMPTY;
  const found = search.results;
  const suggestions = useAtomValue(
    useMemo(() => {
      const list = found ? [...found, ...filterExternalSuggestions(merged, text)] : [...own.list, ...merged];
      return createShownSuggestionsAtom(list);
    }, [found, own.list, merged, text]),
  );
  useTrackShown(mode === 'merged' && !isTimeout && !found, suggestions);

  return {
    suggestions,
    isFiltered: found !== null,
    isLoading: mode === 'loader' && !found,
    isSearching: search.isSearching,
    canRefresh: !found && (own.hasFailed || (mode === 'local' && external.list.length > 0)),
    refresh() {
      if (own.hasFailed) setAttempt(attempt + 1);
      else setMode('merged');
    },
  };
}

function useTrackShown(isShown: boolean, suggestions: readonly { readonly objectInfo?: unknown }[]): void {
  const analytics = useAnalytics();
  const { hasSuggestionsDeeplink, setHasSuggestionsDeeplink } = useMyDaySidebarOpenState();
  const isTracked = useRef(false);
  useEffect(() => {
    if (!isShown || isTracked.current) return;
    isTracked.current = true;
    analytics?.track('my_day_suggestion_shown', {
      extra_str1: hasSuggestionsDeeplink ? 'deeplink' : 'default',
      extra_double2: suggestions.length,
      extra_double3: suggestions.filter(({ objectInfo }) => objectInfo).length,
    });
    if (hasSuggestionsDeeplink) setHasSuggestionsDeeplink(false);
  });
}
