import { useCallback } from 'react';
import { useUserSessionStorage, useUserSessionStorageValue } from './useUserSessionStorageValue';

/** Like `useState`, for a number that is stored for the signed-in user on this computer only. */
export function useUserSessionStorageNumberKey(
  key: string,
  defaultValue: number,
): [number, (value: number) => void] {
  const value = useUserSessionStorageValue(key, (storage) => storage.getNumber(key, defaultValue));
  return [value, useUserSessionStorageNumberSetter(key)];
}

/**
 * The setter notifies every component that reads the key immediately, without waiting for an idle callback.
 */
export function useUserSessionStorageNumberSetter(key: string): (value: number) => void {
  const { userSessionStorage } = useUserSessionStorage();
  return useCallback(
    (value) => {
      userSessionStorage.setNumber(key, value);
      userSessionStorage.flush();
    },
    [key, userSessionStorage],
  );
}
