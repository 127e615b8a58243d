/*
 * Joins a search engine, the recent searches and the picked result into one context value. Each of
 * them keeps its changing state in a subscription, so new results or a new selection reach the
 * subscribed components while the context value stays the same object. Picking a result reads the
 * engine's current results, then updates the recent searches and last the selection.
 */
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useLatest } from '../../kit/hooks/useLatest';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import {
  addRecentSearch,
  clearRecentSearches,
  isRecentSearchShown,
  loadRecentSearches,
  type RecentSearchStorage,
  saveRecentSearches,
  type UserSearchRecentSearchT,
} from './recentSearches';
import { SearchEngine } from './SearchEngine';
import { createSubscription } from './Subscription';
import {
  UserSearchContext,
  type UserSearchContextValue,
  type UserSearchSelection,
} from './UserSearchContext';
import type { SearchBoostConfig, UserSearchCategory } from './UserSearchDocument';

interface UserSearchProviderProps {
  storage: RecentSearchStorage;
  /**
   * Has to keep its identity between renders, because a new function rebuilds the engine, the
   * recent searches and the selection.
   */
  getStoreState: () => SyncStoreSnapshot;
  isAuthLoggedIn: boolean;
  boostConfig?: SearchBoostConfig | undefined;
  children?: ReactNode;
}

/** Provides the window's one search, the recent searches and the result that the user picked last. */
export function UserSearchProvider({
  storage,
  getStoreState,
  isAuthLoggedIn,
  boostConfig,
  children,
}: UserSearchProviderProps) {
  const engine = useSearch(getStoreState, boostConfig);
  const recent = useRecentSearches(storage, isAuthLoggedIn, getStoreState);
  const selection = useSelectedSearch(engine, recent);
  const [openRequests] = useState(() => createSingleEventEmitter());
  const value = useMemo((): UserSearchContextValue => {
    // These methods are handed on without the engine, so they must not depend on being called as
    // its members.
    const { search, searchImmediate, cancel, holdIndex, searchSubscription } = engine;
    return {
      getStoreState,
      search,
      searchImmediate,
      cancel,
      holdIndex,
      searchSubscription,
      recentSearchesSubscription: recent.subscription,
      ...selection,
      openRequests,
    };
  }, [getStoreState, engine, recent, selection, openRequests]);
  return <UserSearchContext value={value}>{children}</UserSearchContext>;
}

function useSearch(getStoreState: () => SyncStoreSnapshot, boostConfig: SearchBoostConfig | undefined) {
  const latest = useLatest({ boostConfig, toasts: useMiniToastNotifications() });
  const engine = useMemo(
    () =>
      new SearchEngine({
        getStoreState,
        // Read through `latest` at the time of the call, so that opening another list or board
        // changes the ranking without replacing the engine and its index.
        getBoostConfig: () => latest.current.boostConfig,
        onError(error) {
          VelmoErrorReporter.captureException(error);
          latest.current.toasts.set(errorNotification());
        },
      }),
    [getStoreState, latest],
  );
  useEffect(() => () => engine.destroy(), [engine]);
  return engine;
}

function useRecentSearches(
  storage: RecentSearchStorage,
  isAuthLoggedIn: boolean,
  getStoreState: () => SyncStoreSnapshot,
) {
  const recent = useMemo(() => {
    // The filter runs on the first read and on each `set`. A record that changes in between
    // doesn't alter the list by itself.
    const getShown = (list: readonly UserSearchRecentSearchT[]) =>
      list.filter((entry) => isRecentSearchShown(entry, getStoreState()));
    const subscription = createSubscription(() => getShown(loadRecentSearches(storage)));
    const setRecentSearches = (list: readonly UserSearchRecentSearchT[]) => {
      saveRecentSearches(storage, list);
      subscription.set(getShown(list));
    };
    return { subscription, setRecentSearches };
  }, [storage, getStoreState]);
  useEffect(() => {
    if (isAuthLoggedIn) return;
    clearRecentSearches(storage);
    // The subscription keeps its own copy of the list, so clearing the storage alone would leave
    // the old entries on screen.
    recent.subscription.set([]);
  }, [isAuthLoggedIn, storage, recent]);
  return recent;
}

function useSelectedSearch(engine: SearchEngine, recent: ReturnType<typeof useRecentSearches>) {
  return useMemo(() => {
    const selected = createSubscription<UserSearchSelection>(() => null);
    return {
      selectedSearchSubscription: selected,
      selectSearch(searchCategory: UserSearchCategory, id: string) {
        const { searchResults } = engine.searchSubscription.getCurrentValue();
        // The ID alone isn't enough, as a task and a card can share one: "t3:title" may stand for
        // either.
        const result = searchResults.find(
          (found) => found.id === id && found.searchCategory === searchCategory,
        );
        if (!result) return;
        recent.setRecentSearches(addRecentSearch(recent.subscription.getCurrentValue(), result));
        // A new object each time, so picking the same result twice still notifies the subscribers.
        // `meta` is kept because `resolveSelection` needs it to get from an attachment or
        // checklist item to its task or card.
        selected.set({ id, searchCategory, meta: result.meta });
      },
      // Skips the check against the current results. Without `meta`, `resolveSelection` has only
      // the category and ID: TASK with "a:title" still leads to task "a" and its list.
      selectRecentSearch: (searchCategory: UserSearchCategory, id: string) =>
        selected.set({ id, searchCategory }),
      removeSelectedSearch: () => selected.set(null),
    };
  }, [engine, recent]);
}
