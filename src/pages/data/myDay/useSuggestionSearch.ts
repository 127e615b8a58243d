/*
 * Turns the shared user search into a list of My Day suggestions for one text. An effect sends the
 * trimmed query to the search, and a later render that sees a new results array converts it and
 * stores it together with its query. Until then the results of the previous query stay in place
 * and `isSearching` is true.
 */
import { useEffect, useState } from 'react';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { useUserSearch, useUserSearchIndex } from '../search/UserSearchContext';
import {
  getSearchRecordId,
  UserSearchCategory,
  type UserSearchOptions,
  type UserSearchResult,
} from '../search/UserSearchDocument';
import type { MyDaySuggestion } from './myDayRequests';

const OPTIONS: UserSearchOptions = { searchSources: ['taskTitles', 'notes', 'subTasks'] };

/**
 * A sub-task is offered as a task. Results of a category without an entry here are dropped by
 * `toSuggestions`.
 */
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

/** Searches the user's tasks, sub-tasks and cards, best match first. `results` is null while the text is blank. */
export function useSuggestionSearch(text: string) {
  const query = text.trim();
  const { search, searchValue, searchResults } = useUserSearch();
  useUserSearchIndex(query !== '', OPTIONS);
  useEffect(() => {
    if (query) search(query, OPTIONS);
  }, [query, search]);

  // The header's field shares the search, so only the first results that arrive for this query are taken.
  const [seenResults, setSeenResults] = useState(searchResults);
  const [found, setFound] = useState<{ query: string; results: readonly MyDaySuggestion[] } | null>(null);
  // Setting state while rendering makes React render again at once. Remembering the array in
  // `seenResults` ends that loop.
  if (searchResults !== seenResults) {
    setSeenResults(searchResults);
    // If "mil" is stored and the text becomes "milk", an array is taken only once `searchValue` is
    // "milk". Further arrays for "milk" are then ignored, because `found.query` already equals it.
    if (query && searchValue === query && found?.query !== query) {
      setFound({ query, results: searchResults.flatMap(toSuggestions) });
    }
  }
  if (!query && found) setFound(null);
  return { results: found?.results ?? null, isSearching: query !== '' && found?.query !== query };
}
