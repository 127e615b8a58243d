import { useCallback } from 'react';
import { useIsWindowNarrow } from '../../kit/layout/useIsWindowNarrow';
import { useUserSessionStorageNumberSetter } from './useUserSessionStorageNumberKey';
import { useUserSessionStorage, useUserSessionStorageValue } from './useUserSessionStorageValue';

interface SidePanelOptions {
  /** The key of the user's choice on this computer. */
  key: string;
  initialState: number;
  closedState: number;
  /** The width of the window, in CSS pixels, below which the panel is closed until the user opens it. */
  minWidth: number;
}

/**
 * Whether a side panel is open, as a number that the caller defines. The choice for a narrow window is stored separately,
 * so that a wide window looks as before.
 */
export function useSidePanelState(
  options: SidePanelOptions,
): [number, (update: (state: number) => number) => void] {
  const isNarrow = useIsWindowNarrow(options.minWidth);
  const key = isNarrow ? `${options.key}-narrow` : options.key;
  const initialState = isNarrow ? options.closedState : options.initialState;
  const { userSessionStorage } = useUserSessionStorage();
  const state = useUserSessionStorageValue(key, (storage) => storage.getNumber(key, initialState));
  const store = useUserSessionStorageNumberSetter(key);
  const change = useCallback(
    // Read from storage, not from the last render, so that two consecutive updates both apply.
    (update: (state: number) => number) => store(update(userSessionStorage.getNumber(key, initialState))),
    [store, userSessionStorage, key, initialState],
  );
  return [state, change];
}
