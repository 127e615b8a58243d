import { atom, useSetAtom } from 'jotai';
import { EMPTY } from '../../../base/EMPTY';
import type { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';
import { captureException } from '../../../model/utils/captureException';
import { useAuthService } from '../../auth/useAuthService';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';

export type SuggestionFilterKind = 'task' | 'category' | 'card' | 'board' | 'section' | 'tag';

const MY_DAY_SUGGESTION_FILTER_SELECTOR = ['myDaySuggestionFilters'] as const;

/** Increases each time the service has saved the filters, after which the suggestions must be fetched again. */
export const savedFilterCountAtom = atom(0);

/** Reads and changes what the user has asked My Day not to suggest. The service applies the filters. */
export function useMyDaySuggestionsFilter() {
  const auth = useAuthService();
  const setSavedCount = useSetAtom(savedFilterCountAtom);
  const filters = useAuthUserDetailsSelector(MY_DAY_SUGGESTION_FILTER_SELECTOR)?.myDaySuggestionFilters;

  const save = (myDaySuggestionFilters: UserDetailsRecord['myDaySuggestionFilters']) => {
    if (!auth.getUserDetails()) return;
    auth
      .updateUserDetails({ myDaySuggestionFilters })
      .then(() => setSavedCount((count) => count + 1), captureException);
  };
  return {
    filteredTags: filters?.tag ?? (EMPTY as readonly string[]),
    updateFilter(kind: SuggestionFilterKind, ids: readonly string[]) {
      const stored = auth.getUserDetails()?.myDaySuggestionFilters ?? {};
      save({ ...stored, [kind]: [...new Set([...(stored[kind] ?? []), ...ids])] });
    },
    resetFilter: () => save({}),
  };
}
