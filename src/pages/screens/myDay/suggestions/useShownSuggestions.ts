/*
 * Combines two sources of suggestions, the user's own and those of external services, into one
 * list that doesn't jump. A display mode starts as a loader and settles once: merged if both
 * sources are there, or local if the external one is late. After that, only a refresh turns local
 * into merged. Version strings tell the two sources when to load again, and a counter of attempts
 * is part of both. The first timely display is reported to analytics.
 */
import { useAtomValue } from 'jotai';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { createShownSuggestionsAtom } from '../../../data/myDay/myDaySuggestions';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { savedFilterCountAtom } from '../../../data/myDay/useMyDaySuggestionsFilter';
import { useSyncMyDayEntryExternalSuggestions } from '../../../data/myDay/useSyncMyDayEntryExternalSuggestions';
import { useSyncMyDayEntrySuggestions } from '../../../data/myDay/useSyncMyDayEntrySuggestions';
import { syncRequestCountAtom } from '../../../data/store/syncRequestCountAtom';
import { useSyncConnectivity } from '../../../data/store/useSyncConnectivity';
import { useSyncedChangeCount } from '../../../data/store/useSyncedChangeCount';

/** How long, in milliseconds, the user's own suggestions wait for those of external services. */
const TIMEOUT = 2000;

/** "local" leaves out the suggestions of external services, which came too late or not yet. */
type DisplayMode = 'loader' | 'local' | 'merged';

/** Loads, merges and searches the suggestions. Late external ones never move the list until the user asks. */
export function useShownSuggestions(text: string) {
  const savedFilterCount = useAtomValue(savedFilterCountAtom);
  const [attempt, setAttempt] = useState(0);
  const syncRequestCount = useAtomValue(syncRequestCountAtom);
  // With 2 saved filters, attempt 0, 5 sync requests and 3 changes this is "2/0/5/3", so a change
  // of any part gives a new version. The external version has only the attempt and the sync
  // requests, so edits to tasks and filters don't alter it.
  const ownVersion = [savedFilterCount, attempt, syncRequestCount, useSyncedChangeCount('task', 'card')].join(
    '/',
  );
  const own = useSyncMyDayEntrySuggestions(text, ownVersion);
  const external = useSyncMyDayEntryExternalSuggestions(text, `${attempt}/${syncRequestCount}`);

  const { isOnline } = useSyncConnectivity();
  const [wasOnline, setWasOnline] = useState(isOnline);
  // Compares with the previous render to catch the change itself. Coming back online starts a new
  // attempt; going offline is only remembered.
  if (isOnline !== wasOnline) {
    setWasOnline(isOnline);
    if (isOnline) setAttempt(attempt + 1);
  }

  const [isTimeout, setIsTimeout] = useState(false);
  // The time runs from mounting and is not restarted by a new attempt or search.
  useEffect(() => {
    const timer = setTimeout(() => setIsTimeout(true), TIMEOUT);
    return () => clearTimeout(timer);
  }, []);
  const [mode, setMode] = useState<DisplayMode>('loader');
  // The own suggestions are needed in either case. If they settle after 300 ms and the external
  // ones after 2500, the mode becomes local at 2000. If the own ones take 3000, both are there by
  // then and the mode is merged directly.
  if (mode === 'loader' && own.settledVersion !== null) {
    if (external.settledVersion !== null) setMode('merged');
    else if (isTimeout) setMode('local');
  }

  const isFiltered = own.searchResults !== null;
  const ownList = own.searchResults ?? own.defaultSuggestions;
  // An empty result is an array and therefore truthy, so a search without external matches stays
  // empty. Only a missing result falls back to the default list.
  const externalList = (isFiltered && external.searchResults) || external.defaultExternalSuggestions;
  // Jotai knows an atom by its identity, so the memo keeps the same one until the mode or a list
  // changes.
  const suggestions = useAtomValue(
    useMemo(
      () => createShownSuggestionsAtom(mode === 'merged' ? [...ownList, ...externalList] : ownList),
      [mode, ownList, externalList],
    ),
  );
  // After the timeout nothing more is reported, so the event covers only lists that were complete
  // in time.
  useTrackShown(mode === 'merged' && !isTimeout && !isFiltered, suggestions);

  // A refresh is offered in two cases: the own suggestions failed, or external ones arrived after
  // the list was shown without them.
  return {
    suggestions,
    isFiltered,
    isLoading: mode === 'loader' && !isFiltered,
    isSearching: own.isSearching,
    canRefresh:
      !isFiltered && (own.hasFailed || (mode === 'local' && external.defaultExternalSuggestions.length > 0)),
    refresh() {
      // A failure is handled first, by loading again. Otherwise the late suggestions are already
      // here and only need to be shown.
      if (own.hasFailed) setAttempt(attempt + 1);
      else setMode('merged');
    },
  };
}

function useTrackShown(isShown: boolean, suggestions: readonly { readonly objectInfo?: unknown }[]): void {
  const analytics = useAnalytics();
  const { hasSuggestionsDeeplink, setHasSuggestionsDeeplink } = useMyDaySidebarOpenState();
  const isTracked = useRef(false);
  // Without dependencies this runs after each render, and the ref limits it to one event per
  // mount.
  useEffect(() => {
    if (!isShown || isTracked.current) return;
    isTracked.current = true;
    analytics?.track('my_day_suggestion_shown', {
      extra_str1: hasSuggestionsDeeplink ? 'deeplink' : 'default',
      extra_double2: suggestions.length,
      extra_double3: suggestions.filter(({ objectInfo }) => objectInfo).length,
    });
    // Cleared once it is reported, so the next time the panel is shown counts as a default one.
    if (hasSuggestionsDeeplink) setHasSuggestionsDeeplink(false);
  });
}
