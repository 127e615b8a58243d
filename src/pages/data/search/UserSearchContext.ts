import { createContext, useContext, useEffect, useMemo, useSyncExternalStore } from 'react';
import type { SingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import { useLatest } from '../../kit/hooks/useLatest';
import type { UserSearchRecentSearchT } from './recentSearches';
import type { SearchEngine, SearchState } from './SearchEngine';
import { createSubscription, type Subscription } from './Subscription';
import {
  getSearchRecordId,
  UserSearchCategory,
  type UserSearchDocument,
  type UserSearchOptions,
} from './UserSearchDocument';

/** The search result that the user picked last. */
export type UserSearchSelection = Omit<UserSearchDocument, 'text'> | null;

export interface UserSearchContextValue
  extends Pick<SearchEngine, 'search' | 'searchImmediate' | 'cancel' | 'holdIndex'> {
  readonly getStoreState: () => RecordsByKind;
  readonly searchSubscription: Subscription<SearchState>;
  readonly recentSearchesSubscription: Subscription<readonly UserSearchRecentSearchT[]>;
  readonly selectedSearchSubscription: Subscription<UserSearchSelection>;
  /** Does nothing unless the current results include this one. */
  readonly selectSearch: (searchCategory: UserSearchCategory, id: string) => void;
  readonly selectRecentSearch: (searchCategory: UserSearchCategory, id: string) => void;
  readonly removeSelectedSearch: () => void;
  /** Emits when the user presses the search's shortcut in a dialog, where the header can't handle the key. */
  readonly openRequests: Pick<SingleEventEmitter<void>, 'on' | 'emit'>;
}

export const UserSearchContext = createContext<UserSearchContextValue | null>(null);

const NO_SELECTION = createSubscription<UserSearchSelection>(() => null);

export function useUserSearchContext(): UserSearchContextValue {
  const context = useContext(UserSearchContext);
  if (!context)
    throw new Error('useUserSearchContext(): there is no UserSearchProvider above this component');
  return context;
}

function useSubscription<Value>({ subscribe, getCurrentValue }: Subscription<Value>): Value {
  return useSyncExternalStore(subscribe, getCurrentValue);
}

/** All callers share one search, so compare `searchValue` with your own query before showing the results. */
export function useUserSearch() {
  const context = useUserSearchContext();
  const { search, searchImmediate, cancel, selectSearch, selectRecentSearch } = context;
  const state = useSubscription(context.searchSubscription);
  const recentSearches = useSubscription(context.recentSearchesSubscription);
  return { ...state, search, searchImmediate, cancel, recentSearches, selectSearch, selectRecentSearch };
}

/** Keeps an index while the user is searching. Without one, every search indexes the whole store anew. */
export function useUserSearchIndex(isSearching: boolean, options?: UserSearchOptions): void {
  const { holdIndex } = useUserSearchContext();
  const latestOptions = useLatest(options);
  useEffect(
    () => (isSearching ? holdIndex(latestOptions.current) : undefined),
    [isSearching, holdIndex, latestOptions],
  );
}

/** Returns the selection together with the records it stands for, as they were when it was made. */
export function useUserSearchCurrentSelection() {
  const { selectedSearchSubscription, getStoreState } = useUserSearchContext();
  const selection = useSubscription(selectedSearchSubscription);
  return useMemo(() => selection && resolveSelection(selection, getStoreState()), [selection, getStoreState]);
}

/**
 * Returns the selection with the record's ID as `id`, for a component that highlights it and then removes it.
 * Outside a provider nothing is ever selected.
 */
export function useUserSearchCurrentSelectionForSelected() {
  const context = useContext(UserSearchContext);
  const selection = useSubscription(context?.selectedSearchSubscription ?? NO_SELECTION);
  const selectedSearch = useMemo(
    () => selection && { ...selection, id: getSearchRecordId(selection.id) },
    [selection],
  );
  return { selectedSearch, removeSelectedSearch: context?.removeSelectedSearch };
}

export type ResolvedSearchSelection = ReturnType<typeof resolveSelection>;

export function resolveSelection(
  { id, searchCategory, meta }: NonNullable<UserSearchSelection>,
  store: RecordsByKind,
) {
  const idIf = (...categories: UserSearchCategory[]) =>
    categories.includes(searchCategory) ? getSearchRecordId(id) : undefined;
  const { TASK, TASK_NOTE, SUB_TASK, CATEGORY, LABEL, TAG, CARD, CARD_NOTE } = UserSearchCategory;
  const named = store.task.get(idIf(TASK, TASK_NOTE, SUB_TASK) ?? meta?.taskId ?? '');
  // A sub-task has no pane of its own, so it and its attachments lead to its parent.
  const subTask = named?.parentGlobalTaskId ? named : undefined;
  const task = subTask ? store.task.get(subTask.parentGlobalTaskId ?? '') : named;
  return {
    id,
    searchCategory,
    task,
    subTask,
    category: store.category.get(idIf(CATEGORY) ?? task?.categoryId ?? ''),
    label: store.label.get(idIf(LABEL) ?? ''),
    tag: store.tag.get(idIf(TAG) ?? ''),
    card: store.card.get(idIf(CARD, CARD_NOTE) ?? meta?.cardId ?? ''),
  };
}
