import { delMany, get, keys, set } from 'idb-keyval';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';

const PREFIX = 'velmo_caldata_cache_v2_';
const PROVIDERS_KEY = `${PREFIX}providers`;
/** Holds the ID of the user to whom all entries belong. */
const USER_KEY = `${PREFIX}user`;

/** What the calendar last showed of one account in one month. */
export interface CachedCalendarData {
  readonly events: readonly CalendarEventRecord[];
  readonly calendars: readonly CalendarRecord[];
}

/** `month` is the first day of the month, as "yyyy-MM-dd". */
const getMonthKey = (providerRecordId: string, month: string) => `${PREFIX}${providerRecordId}_${month}`;

async function deleteEntries(isDeleted: (key: string) => boolean): Promise<void> {
  const all = await keys<string>();
  await delMany(all.filter((key) => key.startsWith(PREFIX) && isDeleted(key)));
}

/** Call this on sign-out. */
export function clearCalendarCache(): Promise<void> {
  return deleteEntries(() => true);
}

/** Returns no accounts if the cache belongs to another user, whose entries are then deleted. */
export async function readCachedProviders(userId: string): Promise<readonly CalendarProviderRecord[]> {
  if ((await get(USER_KEY)) === userId) return (await get(PROVIDERS_KEY)) ?? [];
  await clearCalendarCache();
  await set(USER_KEY, userId);
  return [];
}

/** Access tokens are not stored. */
export async function writeCachedProviders(
  userId: string,
  records: readonly CalendarProviderRecord[],
): Promise<void> {
  if ((await get(USER_KEY)) !== userId) return;
  await set(
    PROVIDERS_KEY,
    records.map(({ accessToken: _accessToken, ...record }) => record),
  );
}

export function readCachedMonth(
  providerRecordId: string,
  month: string,
): Promise<CachedCalendarData | undefined> {
  return get(getMonthKey(providerRecordId, month));
}

/** Does nothing after the user has signed out. */
export async function writeCachedMonth(
  userId: string,
  providerRecordId: string,
  month: string,
  data: CachedCalendarData,
): Promise<void> {
  if ((await get(USER_KEY)) === userId) await set(getMonthKey(providerRecordId, month), data);
}

/** Deletes the months before `month`, or the cache would grow for as long as the user keeps the account. */
export function deleteCachedMonthsBefore(month: string): Promise<void> {
  return deleteEntries((key) => {
    const [, cachedMonth] = /_(\d{4}-\d\d-\d\d)$/.exec(key) ?? [];
    return cachedMonth !== undefined && cachedMonth < month;
  });
}
