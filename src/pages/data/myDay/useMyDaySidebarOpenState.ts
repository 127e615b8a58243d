/*
 * Joins two pieces of stored state for My Day: a panel state that is either open or closed, and a
 * boolean flag kept under a key of its own. Callers get a boolean and two functions without
 * arguments, and never see the numeric codes.
 */
import { useCallback } from 'react';
import { MIN_WIDTH_FOR_PANEL } from '../../kit/layout/useIsWindowNarrow';
import { useSidePanelState } from '../settings/useSidePanelState';
import { useUserSessionStorageBooleanKey } from '../settings/useUserSessionStorageBooleanKey';

const USS_SUGGESTIONS_DEEPLINK = 'myday-suggestions-deeplink';

/**
 * This is 0 and therefore falsy, so the state must be compared with `=== OPEN` and not tested for
 * truth.
 */
const OPEN = 0;
const CLOSE = 1;

const SIDEBAR = {
  key: 'myday-side-bar-open-state',
  initialState: OPEN,
  closedState: CLOSE,
  minWidth: MIN_WIDTH_FOR_PANEL,
};

/** Whether the suggestions are shown beside My Day, and whether a deep link has asked for them. */
export function useMyDaySidebarOpenState() {
  const [state, change] = useSidePanelState(SIDEBAR);
  const [hasSuggestionsDeeplink, setHasSuggestionsDeeplink] = useUserSessionStorageBooleanKey(
    USS_SUGGESTIONS_DEEPLINK,
    false,
  );
  return {
    isSideBarOpen: state === OPEN,
    openSideBar: useCallback(() => change(() => OPEN), [change]),
    closeSideBar: useCallback(() => change(() => CLOSE), [change]),
    hasSuggestionsDeeplink,
    setHasSuggestionsDeeplink,
  };
}
