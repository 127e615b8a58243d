import { isEmptyObject, isUndefined, omitBy } from 'es-toolkit';
import { z } from 'zod';
import { parseJson } from '../../base/parseJson';
import type { UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { UNSENT_USER_DETAILS_LS_KEY } from '../storage/storeKeys';
import { UserDetailsChange } from './authCommands';

type Store = Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>;

const Entry = z.object({ userId: z.string(), changes: UserDetailsChange });
type Entry = z.output<typeof Entry>;

/** Skips damaged entries. Earlier versions stored a single entry instead of a list. */
function readEntries(store: Store): Entry[] {
  const stored = parseJson(store.getItem(UNSENT_USER_DETAILS_LS_KEY) ?? '[]');
  return [stored].flat().flatMap((entry) => Entry.safeParse(entry).data ?? []);
}

function writeEntries(store: Store, entries: readonly Entry[]): void {
  if (entries.length === 0) store.removeItem(UNSENT_USER_DETAILS_LS_KEY);
  else store.setItem(UNSENT_USER_DETAILS_LS_KEY, JSON.stringify(entries));
}

/** Returns the changes that an earlier run or session of this user couldn't send. */
export function readUnsentUserDetails(store: Store, userId: string): UserDetailsUpdates | undefined {
  const entry = readEntries(store).find((other) => other.userId === userId);
  return entry?.changes as UserDetailsUpdates | undefined;
}

/**
 * Replaces the user's stored changes, so that they survive if Velmo quits or the session ends before the service has
 * accepted them.
 */
export function storeUnsentUserDetails(store: Store, userId: string, updates: UserDetailsUpdates): void {
  // Each start adds this device's push token. An old list would remove those of the user's newer devices.
  const { fcmTokens: _, ...settings } = updates.webConfig ?? {};
  const webConfig = isEmptyObject(settings) ? undefined : settings;
  const changes = omitBy({ ...updates, webConfig }, isUndefined) as Entry['changes'];
  const others = readEntries(store).filter((entry) => entry.userId !== userId);
  writeEntries(store, isEmptyObject(changes) ? others : [...others, { userId, changes }]);
}
