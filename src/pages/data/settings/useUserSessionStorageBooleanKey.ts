import { useCallback } from 'react';
import { useUserSessionStorageNumberSetter } from './useUserSessionStorageNumberKey';
import { useUserSessionStorageValue } from './useUserSessionStorageValue';

/** Like `useState`, for a boolean that is stored for the signed-in user on this computer only. */
export function useUserSessionStorageBooleanKey(
  key: string,
  defaultValue: boolean,
): [boolean, (value: boolean) => void] {
  const value = useUserSessionStorageValue(key, (storage) => storage.getBoolean(key, defaultValue));
  const setNumber = useUserSessionStorageNumberSetter(key);
  return [value, useCallback((isOn) => setNumber(Number(isOn)), [setNumber])];
}
