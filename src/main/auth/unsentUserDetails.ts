import { isEmptyObject, isUndefined, omitBy } from 'es-toolkit';
import { z } from 'zod';
import { parseJson } from '../../base/parseJson';
import type { UserDetailsRecord, UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { UNSENT_USER_DETAILS_LS_KEY } from '../storage/storeKeys';
import { rebaseSuggestionFilters } from './rebaseSuggestionFilters';
import { UserDetailsChange } from './UserDetailsChange';

type Store = Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>;

/** The part of the service's details that matters here. */
type Confirmed = Pick<UserDetailsRecord, 'id' | 'myDaySuggestionFilters'>;

const Entry = z.object({
  userId: z.string(),
  changes: UserDetailsChange,
  /** The filters on which the user has based those in `changes`. */
  knownFilters: z.record(z.string(), z.array(z.string())).nullish(),
});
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

/** Returns the changes that an earlier run or session of this user couldn't send, applied to the current filters. */
export function readUnsentUserDetails(
  store: Store,
  { id, myDaySuggestionFilters: filters }: Confirmed,
): UserDetailsUpdates | undefined {
  const entry = readEntries(store).find(({ userId }) => userId === id);
  const changes = entry?.changes as UserDetailsUpdates | undefined;
  if (!changes?.myDaySuggestionFilters || entry?.knownFilters === undefined) return changes;
  const rebased = rebaseSuggestionFilters(entry.knownFilters, changes.myDaySuggestionFilters, filters);
  return { ...changes, myDaySuggestionFilters: rebased };
}

/**
 * Replaces the user's stored changes, so that they survive if Velmo quits or the session ends before the service has
 * accepted them.
 */
export function storeUnsentUserDetails(
  store: Store,
  { id, myDaySuggestionFilters }: Confirmed,
  updates: UserDetailsUpdates,
): void {
  // Each start adds this device's push token. An old list would remove those of the user's newer devices.
  const { fcmTokens: _, ...settings } = updates.webConfig ?? {};
  const webConfig = isEmptyObject(settings) ? undefined : settings;
  const changes = omitBy({ ...updates, webConfig }, isUndefined) as Entry['changes'];
  const others = readEntries(store).filter(({ userId }) => userId !== id);
  const knownFilters = updates.myDaySuggestionFilters && (myDaySuggestionFilters as Entry['knownFilters']);
  const entry = { userId: id, changes, knownFilters };
  writeEntries(store, isEmptyObject(changes) ? others : [...others, entry]);
}
