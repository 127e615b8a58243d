import { useCallback } from 'react';
import { useUserSessionStorageBooleanKey } from '../settings/useUserSessionStorageBooleanKey';
import { useUserSessionStorageNumberKey } from '../settings/useUserSessionStorageNumberKey';

const USS_SIDE_BAR_OPEN_STATE_KEY = 'myday-side-bar-open-state';
const USS_SUGGESTIONS_DEEPLINK = 'myday-suggestions-deeplink';

const OPEN = 0;
const CLOSE = 1;

/** Whether the suggestions are shown beside My Day, and whether a deep link has asked for them. */
export function useMyDaySidebarOpenState() {
  const [state, setState] = useUserSessionStorageNumberKey(USS_SIDE_BAR_OPEN_STATE_KEY, OPEN);
  const [hasSuggestionsDeeplink, setHasSuggestionsDeeplink] = useUserSessionStorageBooleanKey(
    USS_SUGGESTIONS_DEEPLINK,
    false,
  );
  return {
    isSideBarOpen: state === OPEN,
    openSideBar: useCallback(() => setState(OPEN), [setState]),
    closeSideBar: useCallback(() => setState(CLOSE), [setState]),
    hasSuggestionsDeeplink,
    setHasSuggestionsDeeplink,
  };
}
