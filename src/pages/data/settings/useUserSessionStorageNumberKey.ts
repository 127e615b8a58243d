import { useCallback } from 'react';
import { useUserSessionStorage, useUserSessionStorageValue } from './useUserSessionStorageValue';

/** A number that is kept for the signed-in user on this computer, and its setter. */
export function useUserSessionStorageNumberKey(
  key: string,
  defaultValue: number,
): [number, (value: number) => void] {
  const value = useUserSessionStorageValue(key, (storage) => storage.getNumber(key, defaultValue));
  return [value, useUserSessionStorageNumberSetter(key)];
}

/** All that show the key follow at once. */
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
