/*
 * Tests how settings kept on the device by older code move to the user's account. A real service
 * runs for the whole file and is reset before each test, while a map plays the device's storage. A
 * test fills the map, migrates, and compares what remains there with what a second, empty device
 * reads from the service. The theme is the exception to the move, as it stays on the device too.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { englishLocaleData } from '../../src/i18n/locale/englishLocaleData';
import type { I18nLocaleLoader } from '../../src/i18n/locale/I18nLocaleLoader';
import { AbService } from '../../src/main/abservice/AbService';
import { AuthBase } from '../../src/main/auth/AuthBase';
import { migrateSettings } from '../../src/main/storage/migrateSettings';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { UserSettingsRecord } from '../../src/model/records/UserSettingsRecord';
import { startService } from '../../src/service/startService';

const PREFIX = 'velmo.user-session-storage:user-settings:';

const service = await startService({ hasTestControls: true });
// Must come before the first AuthBase is created, so that its requests go to this service.
vi.stubEnv('VELMO_SERVICE_URL', service.origin);
afterAll(() => service.close());

async function control(name: string, body: object) {
  const options = { method: 'POST', body: JSON.stringify(body) };
  // The type fits the answer to "session". Callers of the other controls ignore the result.
  return (await fetch(`${service.origin}/__test/${name}`, options)).json() as Promise<{ auth_token: string }>;
}
beforeEach(() => control('reset', {}));

/** `settings` are the stored values, keyed by name without the prefix. */
async function createDevice(settings: Record<string, unknown> = {}, isSignedIn = true) {
  // Values are stored as JSON text under the full key, so a theme of 2 becomes the string "2"
  // under the prefix followed by "theme".
  const stored = new Map(
    Object.entries(settings).map(([name, value]) => [PREFIX + name, JSON.stringify(value)]),
  );
  const { auth_token: token } = await control('session', { email: 'ada@example.com' });
  // A device that is signed out differs only in the missing token. The account's session exists
  // either way.
  if (isSignedIn) stored.set(AUTH_TOKEN_LS_KEY, token);
  const storage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: unknown) => stored.set(key, value as string),
    removeItem: (key: string) => stored.delete(key),
    getClientId: () => 'client',
  };
  const i18nLocaleLoader = { localeData: englishLocaleData } as I18nLocaleLoader;
  // Each call builds a new AuthBase on the same map, which amounts to another start of the
  // application on the same device.
  const start = () => new AuthBase({ abService: new AbService(storage), storage, i18nLocaleLoader });
  return {
    stored,
    async connect() {
      const auth = start();
      await auth.refreshUserFromServer();
      return auth;
    },
    /** Returns the settings that remain on the device. */
    async migrate() {
      await migrateSettings(start(), storage);
      // Leaves out keys without the prefix, such as the sign-in token. Text that isn't JSON makes
      // the next line throw, so a test fails if such a value remains.
      const remaining = [...stored].filter(([key]) => key.startsWith(PREFIX));
      return Object.fromEntries(remaining.map(([key, text]) => [key.slice(PREFIX.length), JSON.parse(text)]));
    },
  };
}

/**
 * Reads through a new device without settings, so the result can come only from the service.
 */
const readDetails = async () => (await (await createDevice()).connect()).getUserDetails();

// A converted value leaves the device. A fraction or a string isn't converted: it stays where it
// was, and the service keeps null.
test.each([
  [0, 6, {}],
  [1, 7, {}],
  [5, 1, {}],
  [2.5, null, { 'week-start-day': 2.5 }],
  ['1', null, { 'week-start-day': '1' }],
])('the legacy week start %j becomes %j and leaves %j', async (legacy, firstDayOfWeek, remaining) => {
  const device = await createDevice({ 'week-start-day': legacy });
  expect(await device.migrate()).toEqual(remaining);
  expect(await readDetails()).toMatchObject({ firstDayOfWeek, webConfig: null });
});

const LEGACY = { 'week-start-day': 0, theme: 2, 'date-format': 1, 'selected-image': '5' };

test('valid settings move to the service, and invalid ones get their defaults', async () => {
  const device = await createDevice({ ...LEGACY, 'time-format': 'CLOCK_24', 'google-calendar': 'work' });
  // Written straight to the map, because createDevice would have turned it into valid JSON.
  device.stored.set(`${PREFIX}selected-image-dark`, 'not JSON');
  expect(await device.migrate()).toEqual({ theme: 2 });
  const migrated = { theme: 2, dateFormat: 1, selectedImage: '5', googleCalendarDisabledCalendars: 'work' };
  // The time format and the dark image are missing from the migrated values, so both must come out
  // as the record's defaults.
  expect({ ...(await readDetails())?.webConfig }).toEqual({ ...UserSettingsRecord.create(), ...migrated });
});

test("settings that the service already has win, and its theme replaces the device's", async () => {
  const device = await createDevice(LEGACY);
  const webConfig = UserSettingsRecord.create({ theme: 1 });
  await (await device.connect()).updateUserDetails({ firstDayOfWeek: 1, webConfig });
  expect(await device.migrate()).toEqual({ theme: 1 });
  // The date format stays null although the device had 1. An existing configuration wins as a
  // whole and isn't filled up from the device.
  expect(await readDetails()).toMatchObject({ firstDayOfWeek: 1, webConfig: { theme: 1, dateFormat: null } });
});

test('while signed out, the legacy settings are dropped and the theme stays', async () => {
  expect(await (await createDevice(LEGACY, false)).migrate()).toEqual({ theme: 2 });
});

test.each(['GET', 'PUT'])('if the %s requests fail, the settings wait for the next start', async (method) => {
  const device = await createDevice(LEGACY);
  // The fault ends after two requests, so a later migration can succeed.
  await control('faults', { path: '/me', method, times: 2, status: 503, drop: true });
  // Nothing may be removed before the service has taken it, so all four settings are still there.
  // The second call plays the next start and completes the move.
  expect(await device.migrate()).toEqual(LEGACY);
  expect(await device.migrate()).toEqual({ theme: 2 });
  expect(await readDetails()).toMatchObject({ firstDayOfWeek: 6, webConfig: { dateFormat: 1 } });
});
