import { atom, useAtom } from 'jotai';
import { atomFamily } from 'jotai-family';
import { useCallback, useEffect } from 'react';
import { useIsWindowNarrow } from '../../kit/layout/useIsWindowNarrow';
import { useUserSessionStorageNumberSetter } from './useUserSessionStorageNumberKey';
import { useUserSessionStorage, useUserSessionStorageValue } from './useUserSessionStorageValue';

/** What the user has chosen since the window became too narrow, by storage key. */
const narrowWindowStates = atomFamily((_key: string) => atom<number | null>(null));

interface SidePanelOptions {
  /** The key of the user's choice on this computer. */
  key: string;
  initialState: number;
  closedState: number;
  /** The width of the window, in CSS pixels, below which the panel closes by itself. */
  minWidth: number;
}

/**
 * Whether a side panel is open, as a number that the caller defines. In a narrow window it is closed until the
 * user opens it, which isn't stored, so that a wide window looks as before.
 */
export function useSidePanelState({
  key,
  initialState,
  closedState,
  minWidth,
}: SidePanelOptions): [number, (update: (state: number) => number) => void] {
  const isNarrow = useIsWindowNarrow(minWidth);
  const [narrowState, setNarrowState] = useAtom(narrowWindowStates(key));
  useEffect(() => {
    if (!isNarrow) setNarrowState(null);
  }, [isNarrow, setNarrowState]);

  const { userSessionStorage } = useUserSessionStorage();
  const storedState = useUserSessionStorageValue(key, (storage) => storage.getNumber(key, initialState));
  const store = useUserSessionStorageNumberSetter(key);
  const change = useCallback(
    (update: (state: number) => number) => {
      if (isNarrow) setNarrowState((state) => update(state ?? closedState));
      // Read from storage, not from the last render, so that two consecutive updates both apply.
      else store(update(userSessionStorage.getNumber(key, initialState)));
    },
    [isNarrow, setNarrowState, closedState, store, userSessionStorage, key, initialState],
  );
  return [isNarrow ? (narrowState ?? closedState) : storedState, change];
}
