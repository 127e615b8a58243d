import { delMany, get, keys, set } from 'idb-keyval';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';
import { formatDay } from '../records/localDay';

const PREFIX = 'velmo_caldata_cache_v2_';
const PROVIDERS_KEY = `${PREFIX}providers`;
/** Holds the ID of the user to whom all entries belong. */
const USER_KEY = `${PREFIX}user`;

/** What the calendar last showed of one account in one month. */
export interface CachedCalendarData {
  readonly events: readonly CalendarEventRecord[];
  readonly calendars: readonly CalendarRecord[];
}

/** What the calendar last showed in one month. */
export interface CachedCalendars {
  readonly month: string;
  readonly records: readonly CalendarProviderRecord[];
  readonly data: ReadonlyMap<string, CachedCalendarData>;
}

/** What was read before a screen needed it. */
let ahead: { userId: string; calendars: CachedCalendars } | null = null;

/** `month` is the first day of the month, as "yyyy-MM-dd". */
const getMonthKey = (providerRecordId: string, month: string) => `${PREFIX}${providerRecordId}_${month}`;

async function deleteEntries(isDeleted: (key: string) => boolean): Promise<void> {
  const all = await keys<string>();
  await delMany(all.filter((key) => key.startsWith(PREFIX) && isDeleted(key)));
}

/** Call this on sign-out. */
export function clearCalendarCache(): Promise<void> {
  ahead = null;
  return deleteEntries(() => true);
}

/** Returns no accounts if the cache belongs to another user, whose entries are then deleted. */
async function readCachedProviders(userId: string): Promise<readonly CalendarProviderRecord[]> {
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

function readCachedMonth(providerRecordId: string, month: string): Promise<CachedCalendarData | undefined> {
  return get(getMonthKey(providerRecordId, month));
}

export async function readCachedCalendars(userId: string, month: string): Promise<CachedCalendars> {
  const records = await readCachedProviders(userId);
  const entries = await Promise.all(
    records.map(async ({ id }) => [id, await readCachedMonth(id, month)] as const),
  );
  const found = entries.filter((entry): entry is [string, CachedCalendarData] => entry[1] !== undefined);
  return { month, records, data: new Map(found) };
}

/** Returns the first day of this month, as "yyyy-MM-dd". */
export const getCurrentMonth = (): string => `${formatDay(Date.now()).slice(0, 8)}01`;

/** Reads this month for `takeCalendarsReadAhead`, so that the first render of a screen already shows its events. */
export async function readCalendarsAhead(): Promise<void> {
  const month = getCurrentMonth();
  const userId = await get<string>(USER_KEY);
  if (userId !== undefined) ahead = { userId, calendars: await readCachedCalendars(userId, month) };
}

/** Returns what was read ahead, once. */
export function takeCalendarsReadAhead(userId: string | null, month: string): CachedCalendars | null {
  const taken = ahead;
  ahead = null;
  return taken?.userId === userId && taken.calendars.month === month ? taken.calendars : null;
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
