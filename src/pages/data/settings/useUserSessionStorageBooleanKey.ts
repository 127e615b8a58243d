import { useCallback } from 'react';
import { useUserSessionStorageNumberSetter } from './useUserSessionStorageNumberKey';
import { useUserSessionStorageValue } from './useUserSessionStorageValue';

/** A yes or no that is kept for the signed-in user on this computer, and its setter. */
export function useUserSessionStorageBooleanKey(
  key: string,
  defaultValue: boolean,
): [boolean, (value: boolean) => void] {
  const value = useUserSessionStorageValue(key, (storage) => storage.getBoolean(key, defaultValue));
  const setNumber = useUserSessionStorageNumberSetter(key);
  return [value, useCallback((isOn) => setNumber(Number(isOn)), [setNumber])];
}
