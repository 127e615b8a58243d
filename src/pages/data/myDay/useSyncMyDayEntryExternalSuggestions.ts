import { useMemo } from 'react';
import { normalizeText } from '../../kit/utils/normalizeText';
import { fetchSyncHttpMyDayEntryExternalSuggestions, type MyDaySuggestion } from './myDayRequests';
import { useDefaultSuggestions } from './useDefaultSuggestions';

/**
 * Returns the suggestions of external services, and those that match the text. `searchResults` is null while the text
 * is blank. The suggestions are fetched again whenever `version` changes.
 */
export function useSyncMyDayEntryExternalSuggestions(text: string, version: string) {
  const { list: defaultExternalSuggestions, ...state } = useDefaultSuggestions(
    fetchSyncHttpMyDayEntryExternalSuggestions,
    version,
  );
  const searchResults = useMemo(
    () => (text.trim() ? filterSuggestions(defaultExternalSuggestions, text) : null),
    [defaultExternalSuggestions, text],
  );
  return { ...state, defaultExternalSuggestions, searchResults };
}

/** Returns the suggestions whose name or note contains the text, in any case. */
function filterSuggestions(suggestions: readonly MyDaySuggestion[], text: string): MyDaySuggestion[] {
  const query = normalizeText(text.trim());
  return suggestions.filter(({ objectInfo }) =>
    [objectInfo?.name, objectInfo?.note].some(
      (value) => typeof value === 'string' && normalizeText(value).includes(query),
    ),
  );
}
