import { useEffect, useState } from 'react';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { useUserSearch, useUserSearchIndex } from '../search/UserSearchContext';
import {
  getSearchRecordId,
  UserSearchCategory,
  type UserSearchOptions,
  type UserSearchResult,
} from '../search/UserSearchDocument';
import { fetchSyncHttpMyDayEntrySuggestions, type MyDaySuggestion } from './myDayRequests';
import { useDefaultSuggestions } from './useDefaultSuggestions';

const OPTIONS: UserSearchOptions = { searchSources: ['taskTitles', 'notes', 'subTasks'] };

const OBJECT_TYPES: Partial<Record<UserSearchCategory, MyDayReferencedObjectType>> = {
  [UserSearchCategory.TASK]: MyDayReferencedObjectType.VELMO_TASK,
  [UserSearchCategory.SUB_TASK]: MyDayReferencedObjectType.VELMO_TASK,
  [UserSearchCategory.CARD]: MyDayReferencedObjectType.VELMO_CARD,
};

function toSuggestions({ id, searchCategory }: UserSearchResult): MyDaySuggestion[] {
  const referencedObjectType = OBJECT_TYPES[searchCategory];
  if (referencedObjectType === undefined) return [];
  return [{ referencedObjectId: getSearchRecordId(id), referencedObjectType, cause: '', shortcuts: [] }];
}

/**
 * Returns the service's suggestions of the user's own tasks and cards, and those tasks, sub-tasks and cards that match
 * the text, best match first. `searchResults` is null while the text is blank. The suggestions are fetched again
 * whenever `version` changes.
 */
export function useSyncMyDayEntrySuggestions(text: string, version: string) {
  const { list: defaultSuggestions, ...state } = useDefaultSuggestions(
    fetchSyncHttpMyDayEntrySuggestions,
    version,
  );
  const { results: searchResults, isSearching } = useSuggestionSearch(text);
  return { ...state, defaultSuggestions, searchResults, isSearching };
}

function useSuggestionSearch(text: string) {
  const query = text.trim();
  const { search, searchValue, searchResults } = useUserSearch();
  useUserSearchIndex(query !== '', OPTIONS);
  useEffect(() => {
    if (query) search(query, OPTIONS);
  }, [query, search]);

  // The header's field shares the search, so only the first results that arrive for this query are taken.
  const [seenResults, setSeenResults] = useState(searchResults);
  const [found, setFound] = useState<{ query: string; results: readonly MyDaySuggestion[] } | null>(null);
  if (searchResults !== seenResults) {
    setSeenResults(searchResults);
    if (query && searchValue === query && found?.query !== query) {
      setFound({ query, results: searchResults.flatMap(toSuggestions) });
    }
  }
  if (!query && found) setFound(null);
  return { results: found?.results ?? null, isSearching: query !== '' && found?.query !== query };
}
