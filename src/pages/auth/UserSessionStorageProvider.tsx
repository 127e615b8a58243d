/*
 * Hands one storage object and its change subscription to the components below it through a React
 * context.
 */
import { type ReactNode, useMemo } from 'react';
import type { UserSessionStorage } from './UserSessionStorage';
import { UserSessionStorageContext } from './UserSessionStorageContext';

interface UserSessionStorageProviderProps {
  userSessionStorage: UserSessionStorage;
  children?: ReactNode;
}

export function UserSessionStorageProvider({
  userSessionStorage,
  children,
}: UserSessionStorageProviderProps) {
  // A new object would re-render all consumers, so it changes only with the storage.
  const value = useMemo(
    () => ({
      userSessionStorage,
      // The arrow keeps `this`, which the method needs.
      onKeyUpdate: (listener: Parameters<UserSessionStorage['onKeyUpdate']>[0]) =>
        userSessionStorage.onKeyUpdate(listener),
    }),
    [userSessionStorage],
  );
  return <UserSessionStorageContext value={value}>{children}</UserSessionStorageContext>;
}
