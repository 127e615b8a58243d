import { useMemo } from 'react';
import { useUserSessionStorageNumberSetter } from '../../data/settings/useUserSessionStorageNumberKey';
import {
  useUserSessionStorage,
  useUserSessionStorageValue,
} from '../../data/settings/useUserSessionStorageValue';

export const SIDE_BAR_USS_OPEN_STATE_KEY = 'application-side-bar-open-state';

const OPEN = 4;
const CLOSE = 8;
const UNLOCKED = 16;
const LOCKED = 32;
const OPEN_BITS = OPEN | CLOSE;
const LOCK_BITS = UNLOCKED | LOCKED;
const INITIAL = OPEN | LOCKED;

/** Whether the sidebar is open and whether it is locked open. The state is stored per user. */
export function useAppSidebarOpenState() {
  const { userSessionStorage } = useUserSessionStorage();
  const state = useUserSessionStorageValue(SIDE_BAR_USS_OPEN_STATE_KEY, (storage) =>
    storage.getNumber(SIDE_BAR_USS_OPEN_STATE_KEY, INITIAL),
  );
  const write = useUserSessionStorageNumberSetter(SIDE_BAR_USS_OPEN_STATE_KEY);
  return useMemo(() => {
    // Read from storage, not from the last render, so that two consecutive updates both apply.
    const read = () => userSessionStorage.getNumber(SIDE_BAR_USS_OPEN_STATE_KEY, INITIAL);
    return {
      isSideBarOpen: (state & OPEN) !== 0,
      isSideBarLocked: (state & LOCKED) !== 0,
      openSideBar: () => write((read() & LOCK_BITS) | OPEN),
      closeSideBar: () => write(CLOSE | UNLOCKED),
      lockSideBar: () => write((read() & OPEN_BITS) | LOCKED),
    };
  }, [state, userSessionStorage, write]);
}
