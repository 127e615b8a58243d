/*
 * Gives components the signed-in user's session storage from context, and re-renders them when a
 * key they watch changes. The storage and its change event come from the same provider, so both
 * hooks throw without one.
 */
import { useCallback, useContext, useSyncExternalStore } from 'react';
import { UserSessionStorageContext, type UserSessionValues } from '../../auth/UserSessionStorageContext';

export function useUserSessionStorage() {
  const context = useContext(UserSessionStorageContext);
  if (!context) {
    throw new Error('useUserSessionStorage(): there is no UserSessionStorageProvider above this component');
  }
  return context;
}

/** Subscribes to one key of the user's session storage. */
export function useUserSessionStorageValue<Value extends number | boolean | string>(
  key: string,
  read: (storage: UserSessionValues) => Value,
): Value {
  const { userSessionStorage, onKeyUpdate } = useUserSessionStorage();
  const subscribe = useCallback(
    (notify: () => void) =>
      onKeyUpdate(({ keys }) => {
        // An event without keys counts as a change to every key.
        if (keys.length === 0 || keys.includes(key)) notify();
      }),
    [key, onKeyUpdate],
  );
  // Values are primitives, so an unchanged read compares equal and even an inline `read` causes no
  // extra render.
  return useSyncExternalStore(subscribe, () => read(userSessionStorage));
}
