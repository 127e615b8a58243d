/*
 * Runs the desktop sign-in code against a local HTTP service that starts once and is reset before
 * each test, so the same accounts can be registered again. A simulated installation is an
 * AuthDesktop over a map of stored strings: a new map is another device, and a reused map is the
 * same device after a restart. Devices meet only at the service, so what one saves reaches another
 * through a refresh. Failures are queued through the service's test controls or made by replacing
 * fetch, and the tests then check events, desktop steps, stored keys and the service's own record
 * of requests.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { englishLocaleData } from '../../src/i18n/locale/englishLocaleData';
import type { I18nLocaleLoader } from '../../src/i18n/locale/I18nLocaleLoader';
import { AbService } from '../../src/main/abservice/AbService';
import type { AuthEvent } from '../../src/main/auth/AuthBase';
import { AuthDesktop } from '../../src/main/auth/AuthDesktop';
import { AUTH_COMMANDS, runAuthCommand } from '../../src/main/auth/authCommands';
import { keepUserDetailsInSync } from '../../src/main/auth/keepUserDetailsInSync';
import { readUnsentUserDetails } from '../../src/main/auth/unsentUserDetails';
import {
  GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY,
  UNSENT_USER_DETAILS_LS_KEY,
} from '../../src/main/storage/storeKeys';
import { AUTH_TOKEN_LS_KEY, SESSION_END_REASON_LS_KEY } from '../../src/model/config/storageKeys';
import { UserSettingsTheme } from '../../src/model/enums/UserSettingsTheme';
import { UserDetailsSyncRecord } from '../../src/model/records/UserDetailsSyncRecord';
import { startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';

let service: Awaited<ReturnType<typeof startService>>;
beforeAll(async () => {
  service = await startService({ hasTestControls: true });
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
});
afterAll(async () => {
  vi.unstubAllEnvs();
  await service.close();
});

/**
 * Sends a GET without a body and a JSON POST with one. It goes through the global fetch, so it
 * must not be called while a test has replaced fetch for every call.
 */
async function control(path: string, body?: object): Promise<unknown> {
  const response = await fetch(`${service.origin}/__test/${path}`, {
    ...(body && {
      method: 'POST',
      body: JSON.stringify(body),
      headers: { 'content-type': 'application/json' },
    }),
  });
  return response.json();
}

/**
 * A missing key gives null, as in the browser's storage. The client id is the same for each
 * device, so tests can't use it to tell two devices apart.
 */
const createStorage = (stored: Map<string, string>) => ({
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: unknown) => stored.set(key, value as string),
  removeItem: (key: string) => stored.delete(key),
  getClientId: () => 'client',
});

/** Simulates one installation. Pass the same `stored` map again to simulate a restart. */
function createDevice(stored = new Map<string, string>()) {
  // AuthDesktop gets this very object, and it is also returned, so a test can replace saveNow
  // after the device has been created.
  const storage = { ...createStorage(stored), saveNow: () => true };
  const desktop: string[] = [];
  const auth = new AuthDesktop({
    abService: new AbService(storage),
    storage,
    i18nLocaleLoader: { localeData: englishLocaleData } as I18nLocaleLoader,
    isMacStoreBuild: false,
    shell: {
      // Records the sign-in state at the moment of the call, which shows whether the pages could
      // still save with a valid session. The closure reads auth, so it can't run until the
      // constructor has returned.
      letPagesSave: async () => desktop.push(`save (signed ${auth.isLoggedIn() ? 'in' : 'out'})`),
      forgetUser: () => desktop.push('forget the user'),
      app: { relaunch: () => desktop.push('relaunch'), quit: () => desktop.push('quit') },
    } as never,
  });
  const events: AuthEvent[] = [];
  // Subscribes after construction, so an event raised by the constructor itself would not be
  // recorded.
  for (const event of ['loggedIn', 'loggedOut'] as const) auth.subscribe(event, () => events.push(event));
  return { auth, events, desktop, stored, storage };
}

beforeEach(() => control('reset', {}));
// Puts back a replaced fetch before the next reset, which has to reach the real service.
afterEach(() => vi.restoreAllMocks());

test('registers, restarts, signs out, and signs in again with the e-mailed code', async () => {
  const first = createDevice();
  await first.auth.join('Ada', 'ada@example.com', 'a long password', undefined, true);
  expect(first.auth.getUserDetails()).toMatchObject({ name: 'Ada', email: 'ada@example.com' });
  expect([first.auth.isNewUser(), first.events]).toEqual([true, ['loggedIn']]);

  // Only the token outlives a restart. The new instance therefore counts as signed in at once, but
  // has no details until it has asked the service.
  const restarted = createDevice(first.stored);
  expect([restarted.auth.isLoggedIn(), restarted.auth.getUserDetails()]).toEqual([true, null]);
  await restarted.auth.refreshUserFromServer();
  expect(restarted.auth.getUserDetails()?.name).toBe('Ada');

  const prepared: boolean[] = [];
  const { auth, desktop } = restarted;
  // Notes whether the session still exists when the preparation runs. An entry of false would mean
  // that the token was dropped before pending work could be sent.
  auth.addLogoutPreparation(async () => void prepared.push(auth.isLoggedIn()));
  // Read before the sign-out, because the device forgets the token there and the check below has
  // to present it to the service.
  const token = auth.getAuthToken() as string;
  restarted.stored.set(GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY, '{}');
  await auth.logout();
  expect(restarted.stored.has(GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY)).toBe(false);
  // Unsynced edits are sent while the token is valid, and the token is revoked before the process exits.
  expect([prepared, auth.isLoggedIn()]).toEqual([[true], false]);
  // The pages are asked to save twice, both times while signed in. Forgetting the user comes after
  // that, and quitting comes last because nothing can run after it.
  expect(desktop).toEqual(['save (signed in)', 'save (signed in)', 'forget the user', 'relaunch', 'quit']);
  // Asks the service directly. That the device has forgotten the token would not prove that the
  // service refuses it.
  const { status } = await fetch(`${service.origin}/me`, { headers: { 'X-Velmo-Auth': token } });
  expect(status).toBe(401);

  // The blank before the address and those around the code below imitate pasted text. The mail is
  // looked up under the address without the blank, so the sign-in works only if the blanks are
  // dropped on the way.
  await auth.preLoginWithEmail2fa(' ada@example.com', 'a long password');
  const [mail] = (await control('mail?to=ada@example.com')) as { code: string }[];
  await auth.login2fa('ada@example.com', 'a long password', ` ${mail?.code} `);
  expect(auth.getUserDetails()?.name).toBe('Ada');
});

test.each([
  [
    'a taken e-mail',
    'USER_ALREADY_EXIST',
    (a: AuthDesktop) => a.join('Eve', 'ada@example.com', 'another one'),
  ],
  ['a blank name', 'INVALID_PARAMATER', (a: AuthDesktop) => a.join(' ', 'eve@example.com', 'another one')],
  ['a wrong password', 'UNAUTHORIZED', (a: AuthDesktop) => a.login('ada@example.com', 'wrong')],
  [
    'a wrong code',
    'UNAUTHORIZED',
    (a: AuthDesktop) => a.login2fa('ada@example.com', 'a long password', '000000'),
  ],
  ['an unavailable provider', 'THIRD_PARTY_ERROR', (a: AuthDesktop) => a.loginWithFacebook()],
])('%s fails with %s and leaves the user signed out', async (_, code, signIn) => {
  // Registers the account from a separate installation, so that the device under test starts
  // without a token and the e-mail is already taken.
  await createDevice().auth.join('Ada', 'ada@example.com', 'a long password');
  const { auth, events } = createDevice();
  await expect(signIn(auth)).rejects.toMatchObject({ code, isVelmoAuthError: true });
  // A failed sign-in announces loggedOut exactly once, even on a device where nobody was signed in
  // before.
  expect([auth.isLoggedIn(), auth.getUserDetails(), events]).toEqual([false, null, ['loggedOut']]);
});

// Only a 401 ends the session. Trouble such as 429 or 503 makes the refresh fail, but raises no
// event, so a busy service doesn't sign anybody out.
test.each([
  [429, 'INTERNAL_SERVER_ERROR', []],
  [503, 'UNKNOWN_ERROR', []],
  [401, 'UNAUTHORIZED', ['loggedOut']],
])('a refresh that gets status %i fails with %s', async (status, code, expected) => {
  const { auth, events } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  // Empties the array in place, since the listeners in createDevice keep pushing to this same
  // array.
  events.length = 0;
  await control('faults', { path: '/me', times: 1, status });
  await expect(auth.refreshUserFromServer()).rejects.toMatchObject({ code });
  expect(events).toEqual(expected);
});

// Both refreshes start while the details are still null. The first one uses up the single 503 and
// fails, and the second one must still notice that it is the one that brings the first details,
// and announce them once.
test('a refresh that began without details announces them, even if another one has failed meanwhile', async () => {
  const { stored, auth: first } = createDevice();
  await first.join('Ada', 'ada@example.com', 'a long password');
  const { auth } = createDevice(stored);
  const announced: unknown[] = [];
  auth.subscribe('userDetailsUpdate', () => announced.push(auth.getUserDetails()?.name));
  await control('faults', { path: '/me', times: 1, status: 503 });
  const failing = auth.refreshUserFromServer();
  const refresh = auth.refreshUserFromServer();
  await expect(failing).rejects.toThrow();
  await refresh;
  expect(announced).toEqual(['Ada']);
});

// Such a network answers with its own HTML page instead of the JSON that was asked for. This has
// to count as a missing connection: taking the page for an answer would overwrite the details, and
// taking it for a refusal would end the session.
test('the sign-in page of a public network neither signs the user out nor replaces their details', async () => {
  const { auth, events } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  events.length = 0;
  await control('faults', { path: '/me', times: 1, body: '<html>Welcome</html>', contentType: 'text/html' });
  await expect(auth.refreshUserFromServer()).rejects.toMatchObject({ code: 'NETWORK_UNAVAILABLE' });
  expect([auth.getUserDetails()?.name, events]).toEqual(['Ada', []]);
});

test('a 401 for the previous user’s refresh does not sign out the new user', async () => {
  const { auth, events } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  let respond: (response: Response) => void = () => {};
  // Only the next fetch gets this pending promise, and later calls reach the service again. The
  // executor runs at once, so respond is already the real resolver when the refresh starts.
  vi.spyOn(globalThis, 'fetch').mockReturnValueOnce(
    new Promise((resolve) => {
      respond = resolve;
    }),
  );
  // Has to start before Eve registers: it must carry Ada's token and use up the one replaced
  // fetch, which would otherwise catch the registration.
  const refresh = auth.refreshUserFromServer();
  await auth.join('Eve', 'eve@example.com', 'another password');
  // The refusal arrives when Eve's token is already in use. It concerns Ada's token, so the
  // refresh fails but no loggedOut follows the two loggedIn events.
  respond(new Response(null, { status: 401 }));
  await expect(refresh).rejects.toThrow();
  expect([auth.getUserDetails()?.name, events]).toEqual(['Eve', ['loggedIn', 'loggedIn']]);
});

test.each([
  ['/user/check-email', (a: AuthDesktop) => a.checkEmail('ada@example.com')],
  ['/user/login/pre-2fa', (a: AuthDesktop) => a.preLoginWithEmail2fa('ada@example.com', 'a password')],
])('a timeout on %s is reported as NETWORK_UNAVAILABLE', async (path, send) => {
  await control('faults', { path, times: 1, delayMs: 2000 });
  const timeout = new AbortController();
  // Hands the request a signal that the test controls, so the timeout can be triggered at once
  // instead of being waited for. The delay of 2000 ms keeps the service from answering first.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValueOnce(timeout.signal);
  const request = send(createDevice().auth);
  timeout.abort();
  await expect(request).rejects.toMatchObject({ code: 'NETWORK_UNAVAILABLE' });
});

test('merges changes made while a request is in flight, and keeps a rejected change for a retry', async () => {
  const { auth } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  // The first change goes out alone as { name: 'A' }. The other two arrive while it is in flight
  // and are merged field by field, the later value winning: name B becomes C, and firstDayOfWeek 7
  // stays. Three calls thus make two requests.
  await Promise.all([
    auth.updateUserDetails({ name: 'A' }),
    auth.updateUserDetails({ name: 'B', firstDayOfWeek: 7 }),
    auth.updateUserDetails({ name: 'C' }),
  ]);
  const requests = (await control('requests?path=/me')) as { method: string; body: unknown }[];
  expect(requests.filter(({ method }) => method === 'PUT').map(({ body }) => body)).toEqual([
    { name: 'A' },
    { name: 'C', firstDayOfWeek: 7 },
  ]);

  await control('faults', { path: '/me', method: 'PUT', times: 1, status: 500 });
  await expect(auth.updateUserDetails({ name: 'D' })).rejects.toThrow();
  // The rejected name stays visible on the device, and the status tells that it is not saved yet.
  expect([auth.getUpdateUserDetailsStatus(), auth.getUserDetails()?.name]).toEqual(['error', 'D']);
  await auth.retryUpdateUserDetails();
  // Fetches the details anew, so that D is known to come from the service and not just from the
  // local copy.
  await auth.refreshUserFromServer();
  expect([auth.getUpdateUserDetailsStatus(), auth.getUserDetails()?.name]).toEqual(['idle', 'D']);
});

test('takes in what the user did on another device, without losing completed tasks of this one', async () => {
  const { auth } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  await auth.updateUserDetails({ completedCounter: 3 });
  const { id } = auth.getUserDetails() as { id: string };
  // The record carries isReminders as the number 1 and no language. The merged details must hold
  // true for it and still have a language.
  const synced = {
    id,
    email: 'ada@new.example.com',
    verifiedPhoneNumber: '+123',
    whatsapp: { isReminders: 1 },
  };
  // The counter takes the higher of both values: 3 here against 2 from the sync leaves 3, and the
  // 8 in the next call replaces it. Taking the synced value as it is would lose a task completed
  // on this device.
  auth.mergeSyncedUser(new UserDetailsSyncRecord({ ...synced, completedCounter: 2 }));
  expect(auth.getUserDetails()).toMatchObject({
    email: 'ada@new.example.com',
    verifiedPhoneNumber: '+123',
    whatsapp: { isReminders: true, language: 'en' },
    completedCounter: 3,
  });
  auth.mergeSyncedUser(new UserDetailsSyncRecord({ ...synced, completedCounter: 8 }));
  expect(auth.getUserDetails()?.completedCounter).toBe(8);
});

/** Returns a signed-in user's session and a function that simulates the arrival of a sync response. */
async function createSyncedSession() {
  const { auth } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  let handleSync: (event: object) => void = () => {};
  const read = () => ({ user: new Map() });
  const on = (_name: string, listener: typeof handleSync) => {
    handleSync = listener;
    return () => {};
  };
  keepUserDetailsInSync(auth, { read, on } as never);
  return { auth, receiveSync: () => handleSync({ updates: { user: new Set() } }) };
}

test('sends a change of the settings again after each sync while the service has trouble', async () => {
  const { auth, receiveSync } = await createSyncedSession();
  // Replaced only after the registration, so the calls counted below are those for the change
  // alone.
  const requests = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => new Response(null, { status: 503 }));
  await expect(auth.updateUserDetails({ name: 'B' })).rejects.toThrow();
  for (let responses = 0; responses < 2; responses++) {
    receiveSync();
    await expect.poll(() => auth.getUpdateUserDetailsStatus()).toBe('error');
  }
  // One attempt by the update itself and one for each of the two syncs. More would mean that the
  // client repeats the request on its own while the service is down.
  expect(requests).toHaveBeenCalledTimes(3);
});

test('a refused change is undone and reported, and keeps no other change from being saved', async () => {
  const { auth, stored } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  // Leaves the name unsent, so that the next request carries it together with a value that the
  // service refuses. The fault applies once, and the service itself judges that next request.
  await control('faults', { path: '/me', method: 'PUT', times: 1, status: 503 });
  await expect(auth.updateUserDetails({ name: 'Ada L.' })).rejects.toThrow();

  // The service knows no eighth day of the week.
  const webConfig = { theme: UserSettingsTheme.DARK, showWeekend: false };
  const expected = { name: 'Ada L.', firstDayOfWeek: null, webConfig };
  // The one bad field makes the call reject, yet the name and webConfig from the same batch must
  // be saved. Only firstDayOfWeek goes back, to null.
  await expect(auth.updateUserDetails({ firstDayOfWeek: 8 as never, webConfig })).rejects.toMatchObject({
    code: 'INVALID_PARAMATER',
  });
  expect(auth.getUserDetails()).toMatchObject(expected);
  expect([auth.getUpdateUserDetailsStatus(), auth.hasRefusedUserDetailsUpdate()]).toEqual(['idle', true]);
  // Nothing may stay behind for a later start, or the refused value would be sent again each time.
  expect(stored.has(UNSENT_USER_DETAILS_LS_KEY)).toBe(false);

  // A later successful save doesn't clear the report of the refusal. It stays until it is
  // dismissed, so the user can't miss it.
  await auth.updateUserDetails({ name: 'Ada Lovelace' });
  expect(auth.hasRefusedUserDetailsUpdate()).toBe(true);
  auth.dismissRefusedUserDetailsUpdate();
  expect(auth.hasRefusedUserDetailsUpdate()).toBe(false);
  const restarted = createDevice(stored);
  await restarted.auth.refreshUserFromServer();
  expect(restarted.auth.getUserDetails()).toMatchObject({ ...expected, name: 'Ada Lovelace' });
});

// The two cases differ in what the first run knows at the end: a request that has failed, or one
// without any answer. The change must already be stored in both.
test.each([
  ['fails', 'error', () => Promise.reject(new TypeError('fetch failed'))],
  ['is still waiting for a response', 'loading', () => new Promise<never>(() => {})],
] as const)(
  'a change whose request %s when Velmo quits is sent by the next start, once',
  async (_, status, fail) => {
    const { auth, stored } = createDevice();
    await auth.join('Ada', 'ada@example.com', 'a long password');
    // The common starting point that both devices know, against which their later changes are
    // compared.
    await auth.updateUserDetails({ webConfig: { theme: UserSettingsTheme.LIGHT, fcmTokens: ['first'] } });
    const outage = vi.spyOn(globalThis, 'fetch').mockImplementation(fail);
    const changes = { theme: UserSettingsTheme.DARK, fcmTokens: ['first', 'second'] };
    // Not awaited, because the promise never settles in the second case. The empty catch keeps the
    // expected rejection of the first case from counting as an unhandled error.
    auth.updateUserDetails({ name: 'Ada L.', webConfig: changes }).catch(() => {});
    await expect.poll(() => auth.getUpdateUserDetailsStatus()).toBe(status);
    outage.mockRestore();

    // Gets the token and nothing else, so it shares the session but knows nothing of the unsent
    // change.
    const other = createDevice(new Map([[AUTH_TOKEN_LS_KEY, auth.getAuthToken() as string]]));
    await other.auth.refreshUserFromServer();
    await other.auth.updateUserDetails({ webConfig: { showWeekend: false, fcmTokens: ['first', 'third'] } });

    // Works on a copy, because the first instance still exists in this process and could otherwise
    // write to the map of the restarted one.
    const restarted = createDevice(new Map(stored));
    await restarted.auth.refreshUserFromServer();
    // The stored change is laid over the newer state field by field. The theme comes from the
    // first device, showWeekend from the other. For fcmTokens the list of the service wins:
    // 'second' is not sent, and 'third' remains.
    const expected = {
      name: 'Ada L.',
      webConfig: { theme: UserSettingsTheme.DARK, showWeekend: false, fcmTokens: ['first', 'third'] },
    };
    expect(restarted.auth.getUserDetails()).toMatchObject(expected);
    await expect.poll(() => restarted.auth.getUpdateUserDetailsStatus()).toBe('idle');
    await other.auth.refreshUserFromServer();
    expect(other.auth.getUserDetails()).toMatchObject(expected);

    // Changes the name again after the stored change was delivered. If that change were still
    // stored, the next start would send it a second time and turn the name back to 'Ada L.'.
    await other.auth.updateUserDetails({ name: 'Ada Lovelace' });
    const next = createDevice(restarted.stored);
    await next.auth.refreshUserFromServer();
    expect([next.auth.getUserDetails()?.name, next.auth.getUpdateUserDetailsStatus()]).toEqual([
      'Ada Lovelace',
      'idle',
    ]);
  },
);

test.each([
  ['the same run', false],
  ['the next start', true],
])('My Day filters that were changed on two devices are merged in %s', async (_, isNextStart) => {
  const first = createDevice();
  await first.auth.join('Ada', 'ada@example.com', 'a long password');
  // The last state that both devices agree on. The merge needs it to tell an entry that one side
  // has removed from one that the other side has added.
  await first.auth.updateUserDetails({ myDaySuggestionFilters: { task: ['old'], board: ['a'] } });
  const other = createDevice(new Map([[AUTH_TOKEN_LS_KEY, first.auth.getAuthToken() as string]]));
  await other.auth.refreshUserFromServer();
  await control('faults', { path: '/me', method: 'PUT', times: 1, status: 503 });
  const offline = { task: ['mine'], board: ['a', 'b'] };
  await expect(first.auth.updateUserDetails({ myDaySuggestionFilters: offline })).rejects.toThrow();
  await other.auth.updateUserDetails({
    myDaySuggestionFilters: { task: ['old', 'theirs'], board: [], tag: ['t'] },
  });

  const { auth } = isNextStart ? createDevice(first.stored) : first;
  // After a restart the refresh alone sends the stored change. Within the same run the refresh
  // only brings the other device's filters, and the retry sends the change.
  await auth.refreshUserFromServer();
  if (!isNextStart) await auth.retryUpdateUserDetails();
  await expect.poll(() => auth.getUpdateUserDetailsStatus()).toBe('idle');

  await other.auth.refreshUserFromServer();
  // The offline additions and removals are applied to the other device's lists. For task, 'old'
  // was removed and 'mine' added, so ['old', 'theirs'] becomes ['theirs', 'mine']. For board only
  // 'b' was added, so the other device's removal of 'a' stands. The tag list was changed on one
  // side only and is kept.
  const merged = { task: ['theirs', 'mine'], board: ['b'], tag: ['t'] };
  expect(other.auth.getUserDetails()?.myDaySuggestionFilters).toEqual(merged);
  expect(auth.getUserDetails()?.myDaySuggestionFilters).toEqual(merged);
});

test('keeps unsent changes at sign-out for the same user only, until the account is removed', async () => {
  const { auth, stored } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  const { id } = auth.getUserDetails() as { id: string };
  // Two failures are needed, because the sign-out tries to send the change once more. With one,
  // that attempt would succeed and leave nothing to keep.
  await control('faults', { path: '/me', method: 'PUT', times: 2, status: 503 });
  await expect(auth.updateUserDetails({ name: 'Ada L.' })).rejects.toThrow();
  await auth.logout();

  await auth.join('Eve', 'eve@example.com', 'another password');
  await control('faults', { path: '/me', method: 'PUT', times: 2, status: 503 });
  await expect(auth.updateUserDetails({ name: 'Eve L.' })).rejects.toThrow();
  expect(auth.getUserDetails()?.name).toBe('Eve L.');
  await auth.logout();

  await auth.login('ada@example.com', 'a long password');
  // Ada's change is back right after the sign-in, without a refresh, and is then sent in the
  // background. Eve's sign-in in between must neither have used it nor removed it.
  expect(auth.getUserDetails()?.name).toBe('Ada L.');
  await expect.poll(() => auth.getUpdateUserDetailsStatus()).toBe('idle');
  // Ada's entry disappears once it is delivered, while Eve's stays under the same key. Writing or
  // clearing the key as a whole would lose the other user's change.
  expect(readUnsentUserDetails(createStorage(stored), { id, myDaySuggestionFilters: null })).toBeUndefined();
  expect(stored.get(UNSENT_USER_DETAILS_LS_KEY)).toContain('Eve L.');
});

// The three values fail at different points: the first can't be parsed, the second parses but has
// a number as the name, and the third is well formed but belongs to another user. Each must leave
// the details as the service has them, with nothing waiting to be sent.
test.each([
  ['truncated', (id: string) => `{"userId":"${id}","changes":{"na`],
  ['malformed', (id: string) => JSON.stringify([{ userId: id, changes: { name: 5 } }])],
  ['another user’s', () => JSON.stringify([{ userId: 'eve', changes: { name: 'Eve' } }])],
])('does not send %s unsent changes', async (_, createValue) => {
  const { auth, stored } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  stored.set(UNSENT_USER_DETAILS_LS_KEY, createValue(auth.getUserDetails()?.id ?? ''));
  const restarted = createDevice(stored);
  await restarted.auth.refreshUserFromServer();
  expect([restarted.auth.getUserDetails()?.name, restarted.auth.getUpdateUserDetailsStatus()]).toEqual([
    'Ada',
    'idle',
  ]);
});

test('sends the changes that an earlier version has stored', async () => {
  const { auth, stored } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  const userId = auth.getUserDetails()?.id;
  // A single object instead of the array of entries used in the cases above. It must be read, sent
  // and then removed like a current one.
  stored.set(UNSENT_USER_DETAILS_LS_KEY, JSON.stringify({ userId, changes: { name: 'Ada L.' } }));
  const restarted = createDevice(stored);
  await restarted.auth.refreshUserFromServer();
  expect(restarted.auth.getUserDetails()?.name).toBe('Ada L.');
  await expect.poll(() => restarted.auth.getUpdateUserDetailsStatus()).toBe('idle');
  expect(stored.has(UNSENT_USER_DETAILS_LS_KEY)).toBe(false);
});

test.each([
  ['a new password', 'PASSWORD_CHANGED', 'reset'],
  ['a changed address', 'EMAIL_CHANGED', 'email'],
  ['the removal of the account', 'ACCOUNT_REMOVED', 'remove'],
])(
  'after %s on another device, lets the pages save first and says what has happened',
  async (_, reason, how) => {
    const { auth, stored, desktop } = createDevice();
    await auth.join('Ada', 'ada@example.com', 'a long password');
    const onAccountRemoved = vi.fn();
    auth.onAccountRemoved(onAccountRemoved);
    const credentials = { email: 'ada@example.com', password: 'a long password' };
    // Acts with the same token as the device under test, and goes to the service directly, so that
    // this device learns of the change only from a refused request.
    const other = new TestDevice(service.origin, auth.getAuthToken() as string);
    if (how === 'email')
      await other.post('/user/change-email', { ...credentials, new_email: 'a@example.com' });
    else if (how === 'remove') await other.request('DELETE', '/user', credentials);
    else {
      await other.post('/user/forgot-password', credentials);
      const [mail] = (await control('mail?to=ada@example.com')) as { text: string }[];
      // Takes the first run of non-blank characters that starts with http in the mail, which is
      // the link for setting the password.
      const link = /http\S+/.exec(mail?.text ?? '')?.[0] ?? '';
      await fetch(link, { method: 'POST', body: new URLSearchParams({ password: 'a new password' }) });
    }

    // The sync engine and a window notice it at the same time.
    await Promise.all([auth.logout(), expect(auth.refreshUserFromServer()).rejects.toThrow()]);

    // Two callers end the session together, yet the list of steps is that of a single sign-out. A
    // second pass would show up here as repeated entries.
    expect(desktop).toEqual(['save (signed in)', 'save (signed in)', 'forget the user', 'relaunch', 'quit']);
    expect(stored.get(SESSION_END_REASON_LS_KEY)).toBe(reason);
    expect(onAccountRemoved).toHaveBeenCalledTimes(how === 'remove' ? 1 : 0);
    // The reason describes the previous session, so the next successful sign-in must remove it.
    await auth.join('Eve', 'eve@example.com', 'another password');
    expect(stored.has(SESSION_END_REASON_LS_KEY)).toBe(false);
  },
);

test('a sign-out that a full disk keeps from being saved does not restart Velmo, which would sign in again', async () => {
  const { auth, storage, desktop } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  // Reports that the state could not be written. The token may then still be on the disk, and a
  // new process would read it. So the user is signed out in this run, but the process goes on.
  storage.saveNow = () => false;
  await auth.logout();
  expect([auth.isLoggedIn(), desktop.includes('quit')]).toEqual([false, false]);
});

test('deleting the account signs out once, although the service ends the session before it responds', async () => {
  const { auth, stored, desktop, events } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  events.length = 0;
  // The parallel logout plays a part of the program that notices the end of the session before the
  // deletion has returned. Both must share one sign-out. Unlike at other sign-outs, the pages are
  // not asked to save.
  await Promise.all([auth.deleteUser('ada@example.com', 'a long password'), auth.logout()]);
  expect([events, desktop]).toEqual([['loggedOut'], ['forget the user', 'relaunch', 'quit']]);
  expect(stored.get(SESSION_END_REASON_LS_KEY)).toBe('ACCOUNT_REMOVED');
});

test('settings that another client saved without a language select none', async () => {
  const { auth, stored } = createDevice();
  await auth.join('Ada', 'ada@example.com', 'a long password');
  await auth.updateUserDetails({ webConfig: { theme: 1 } });
  // Reads the settings back through a new instance, so that they come from the service and not
  // from this device's memory.
  const restarted = createDevice(stored);
  await restarted.auth.refreshUserFromServer();
  expect(restarted.auth.getUserDetails()?.webConfig).toMatchObject({ theme: 1, language: '' });
});

// Covers a method that exists but is no command for pages, an internal name, a name that every
// object inherits, a wrong type, a surplus parameter, an unexpected key and no payload at all. The
// inherited name matters because a plain property lookup in the command table would find it.
test.each([
  [{ command: 'getAuthToken' }],
  [{ command: '_setAuthToken', parameters: ['x'] }],
  [{ command: 'constructor' }],
  [{ command: 'login', parameters: [5, 'x'] }],
  [{ command: 'logout', parameters: ['x'] }],
  [{ command: 'enableWhatsApp', parameters: [{ type: 'personal', 'a=b&c': true }] }],
  [undefined],
])('rejects the command %o from a page', async (payload) => {
  // Throws as soon as a property is read, so the payload has to be rejected before the session
  // object is touched. The error from such a read lacks the expected code and fails the test.
  const auth = new Proxy({} as AuthDesktop, {
    get: (_, name) => expect.unreachable(`${String(name)} was read`),
  });
  await expect(runAuthCommand(auth, AUTH_COMMANDS, payload)).rejects.toMatchObject({
    code: 'INVALID_PARAMATER',
  });
});
