import { useMemo } from 'react';
import { useSidePanelState } from '../../data/settings/useSidePanelState';

const OPEN = 4;
const CLOSE = 8;
const UNLOCKED = 16;
const LOCKED = 32;
const OPEN_BITS = OPEN | CLOSE;
const LOCK_BITS = UNLOCKED | LOCKED;

const SIDEBAR = {
  key: 'application-side-bar-open-state',
  initialState: OPEN | LOCKED,
  closedState: CLOSE | UNLOCKED,
  // The main window can't be made narrower than this, so only enlarged pages are.
  minWidth: 1024,
};

/** Whether the sidebar is open and whether it is locked open. */
export function useAppSidebarOpenState() {
  const [state, change] = useSidePanelState(SIDEBAR);
  return useMemo(
    () => ({
      isSideBarOpen: (state & OPEN) !== 0,
      isSideBarLocked: (state & LOCKED) !== 0,
      openSideBar: () => change((last) => (last & LOCK_BITS) | OPEN),
      closeSideBar: () => change(() => SIDEBAR.closedState),
      lockSideBar: () => change((last) => (last & OPEN_BITS) | LOCKED),
    }),
    [state, change],
  );
}
