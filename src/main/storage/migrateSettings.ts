/*
 * Moves settings that were kept on the device into the user's details on the service, then brings
 * the local theme in line with those details. `migrateSettings` runs its steps one after another
 * on the same session and store. For a signed-in user, old keys are removed only once the details
 * hold a value of their own or the update has succeeded, so an interrupted step can be repeated.
 * `hasLegacySettings` checks for the same old keys without changing anything.
 */
import { logErrorBound } from '../../base/logError';
import { parseJson } from '../../base/parseJson';
import { USER_SESSION_STORAGE_PREFIX, USER_SETTINGS_THEME_USS } from '../../model/config/storageKeys';
import { IsoWeekday } from '../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordSelectedImage } from '../../model/enums/UserSettingsRecordSelectedImage';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import type { AuthBase } from '../auth/AuthBase';
import type { DesktopStorageMain } from './DesktopStorageMain';

type Session = Pick<
  AuthBase,
  'isLoggedIn' | 'getUserDetails' | 'refreshUserFromServer' | 'updateUserDetails'
>;
type Store = Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>;

// Earlier versions kept these settings on the device. They now belong to the user's details on the service.
const WEEK_START_DAY_KEY = `${USER_SESSION_STORAGE_PREFIX}user-settings:week-start-day`;
/**
 * Both the removal and the check for old settings go through these values, so a key added here is
 * covered by both. The theme's key must stay out of this object, since it has to survive the
 * removal.
 */
const LEGACY_KEYS = {
  dateFormat: `${USER_SESSION_STORAGE_PREFIX}user-settings:date-format`,
  timeFormat: `${USER_SESSION_STORAGE_PREFIX}user-settings:time-format`,
  selectedImage: `${USER_SESSION_STORAGE_PREFIX}user-settings:selected-image`,
  selectedImageDark: `${USER_SESSION_STORAGE_PREFIX}user-settings:selected-image-dark`,
  googleCalendar: `${USER_SESSION_STORAGE_PREFIX}user-settings:google-calendar`,
};
/** This key is never removed, because the main window reads it before the user's details have loaded. */
const THEME_KEY = USER_SESSION_STORAGE_PREFIX + USER_SETTINGS_THEME_USS;

/** Indexed by the legacy value. Any other whole number meant Monday. */
const LEGACY_WEEK_STARTS = [IsoWeekday.SATURDAY, IsoWeekday.SUNDAY];

const readValue = (store: Store, key: string) => parseJson(store.getItem(key) ?? '');

/**
 * Returns undefined for a value that isn't a member. With a numeric enum `{ A: 0 }`, the runtime
 * object also contains `'0': 'A'`: a stored 0 matches `A`, but a stored `"A"` matches only the
 * reverse entry and is rejected.
 */
function readEnum<Value>(store: Store, key: string, members: Record<string, Value | string>) {
  const value = readValue(store, key);
  // A numeric enum also maps each value back to its name, and those entries are not members.
  const isMember = Object.entries(members).some(([name, member]) => member === value && !/^\d/.test(name));
  return isMember ? (value as Value) : undefined;
}

/**
 * The details can still be missing after the refresh. Callers then stop before removing any keys.
 */
async function loadUserDetails(auth: Session) {
  if (!auth.getUserDetails()) await auth.refreshUserFromServer();
  return auth.getUserDetails();
}

function removeUserSettings(store: Store): void {
  for (const key of Object.values(LEGACY_KEYS)) store.removeItem(key);
}

async function migrateDeprecatedFirstDayOfWeek(auth: Session, store: Store): Promise<void> {
  const day = readValue(store, WEEK_START_DAY_KEY);
  if (typeof day !== 'number') return;
  if (auth.isLoggedIn()) {
    const details = await loadUserDetails(auth);
    if (!details) return;
    // A weekday that is already in the details takes precedence, and the old value is just
    // dropped.
    if (!details.firstDayOfWeek) {
      if (!Number.isInteger(day)) return;
      // 0 becomes Saturday and 1 Sunday, while 2 lies outside the array and becomes Monday. If the
      // update rejects, the removal below isn't reached.
      await auth.updateUserDetails({ firstDayOfWeek: LEGACY_WEEK_STARTS[day] ?? IsoWeekday.MONDAY });
    }
  }
  store.removeItem(WEEK_START_DAY_KEY);
}

/**
 * Collects the values that are still valid and ignores the others, so one unreadable setting
 * doesn't hold back the rest. The theme is copied along, but its key stays in the store.
 */
async function migrateDepreactedUserSettings2(auth: Session, store: Store): Promise<void> {
  const calendars = readValue(store, LEGACY_KEYS.googleCalendar);
  const found = Object.entries({
    theme: readEnum(store, THEME_KEY, UserSettingsTheme),
    dateFormat: readEnum(store, LEGACY_KEYS.dateFormat, UserSettingsRecordDateFormat),
    timeFormat: readEnum(store, LEGACY_KEYS.timeFormat, UserSettingsRecordTimeFormat),
    selectedImage: readEnum(store, LEGACY_KEYS.selectedImage, UserSettingsRecordSelectedImage),
    selectedImageDark: readEnum(store, LEGACY_KEYS.selectedImageDark, UserSettingsRecordSelectedImage),
    googleCalendarDisabledCalendars: typeof calendars === 'string' ? calendars : undefined,
  }).filter(([, value]) => value !== undefined);
  if (auth.isLoggedIn()) {
    if (found.length === 0) return;
    const details = await loadUserDetails(auth);
    if (!details) return;
    // An existing configuration wins as a whole: the old values aren't merged into it, even for
    // fields that it lacks.
    if (!details.webConfig) {
      await auth.updateUserDetails({ webConfig: UserSettingsRecord.create(Object.fromEntries(found)) });
    }
  }
  removeUserSettings(store);
}

/**
 * Works in the opposite direction: the theme in the details replaces a differing local one. It
 * doesn't load the details itself and does nothing if they are absent, or if there is no valid
 * local theme to replace.
 */
async function migrateServerToLocalTheme(auth: Session, store: Store): Promise<void> {
  const localTheme = readEnum(store, THEME_KEY, UserSettingsTheme);
  const theme = auth.getUserDetails()?.webConfig?.theme;
  if (localTheme === undefined || theme === undefined || theme === localTheme) return;
  // Stored as JSON because `readValue` parses it as such.
  store.setItem(THEME_KEY, JSON.stringify(theme));
}

/** Whether an earlier version has left settings that the pages should not start without. */
export function hasLegacySettings(store: Store): boolean {
  // The theme's key is left out because it is never removed, and would make this true at every
  // later start.
  return [WEEK_START_DAY_KEY, ...Object.values(LEGACY_KEYS)].some((key) => store.getItem(key) !== null);
}

/** Never rejects. A migration that fails leaves its keys in place, so the next start tries it again. */
export async function migrateSettings(auth: Session, store: Store): Promise<void> {
  const migrations = [
    migrateDeprecatedFirstDayOfWeek,
    migrateDepreactedUserSettings2,
    migrateServerToLocalTheme,
  ];
  // The steps are async functions, so anything they throw arrives as a rejection. Catching it for
  // each step lets the following ones run after a failure.
  for (const migrate of migrations) await migrate(auth, store).catch(logErrorBound(migrate.name, 'info'));
}
