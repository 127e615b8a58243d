import { isEmptyObject, isUndefined, omitBy } from 'es-toolkit';
import { z } from 'zod';
import { parseJson } from '../../base/parseJson';
import type { UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { UNSENT_USER_DETAILS_LS_KEY } from '../storage/storeKeys';
import { UserDetailsChange } from './authCommands';

type Store = Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>;

const StoredValue = z.object({ userId: z.string(), changes: UserDetailsChange });

/** Returns the changes that an earlier run couldn't send. Deletes those of another user and damaged ones. */
export function readUnsentUserDetails(store: Store, userId: string): UserDetailsUpdates | undefined {
  const text = store.getItem(UNSENT_USER_DETAILS_LS_KEY);
  if (text === null) return undefined;
  const { data } = StoredValue.safeParse(parseJson(text));
  if (data?.userId === userId) return data.changes as UserDetailsUpdates;
  store.removeItem(UNSENT_USER_DETAILS_LS_KEY);
  return undefined;
}

/** Replaces the stored changes, so that they survive if Velmo quits before the service has accepted them. */
export function storeUnsentUserDetails(store: Store, userId: string, updates: UserDetailsUpdates): void {
  // Each start adds this device's push token. An old list would remove those of the user's newer devices.
  const { fcmTokens: _, ...settings } = updates.webConfig ?? {};
  const webConfig = isEmptyObject(settings) ? undefined : settings;
  const changes = omitBy({ ...updates, webConfig }, isUndefined);
  if (isEmptyObject(changes)) store.removeItem(UNSENT_USER_DETAILS_LS_KEY);
  else store.setItem(UNSENT_USER_DETAILS_LS_KEY, JSON.stringify({ userId, changes }));
}
