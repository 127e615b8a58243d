/*
 * Plays the user's browser in sign-ins with Google, Microsoft and OneDrive. A sign-in hands a URL
 * to the fake shell; approve fetches it, takes the redirect from the answer and delivers it to the
 * loopback port over HTTP or to the application as an event. Sign-in and approval must therefore
 * run at the same time, since each waits for the other. The service is shared and never reset
 * here, while each test has its own desktop with its own port, token store and events.
 */
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { createServer } from 'node:http';
import { afterAll, afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { DesktopMainGoogleAuthFlow } from '../../src/main/auth/providers/google/DesktopMainGoogleAuthFlow';
import { fetchGoogleContacts } from '../../src/main/auth/providers/google/fetchGoogleContacts';
import { GoogleTokenStore } from '../../src/main/auth/providers/google/GoogleTokenStore';
import { ThirdPartyAccounts } from '../../src/main/auth/providers/ThirdPartyAccounts';
import { AuthGoogleScope } from '../../src/model/enums/AuthGoogleScope';
import type { DesktopShell } from '../../src/platform/DesktopShell';
import { EventListeners } from '../../src/platform/EventListeners';
import { startService } from '../../src/service/startService';
import { findFreePort } from '../../src/service/testing/findFreePort';

const service = await startService({ hasTestControls: true });
// Imports are evaluated before this statement, so a module that read the variable while loading
// would miss the value.
vi.stubEnv('VELMO_SERVICE_URL', service.origin);
afterAll(() => service.close());
// Also covers a test that fails while its timers are still faked.
afterEach(() => vi.useRealTimers());

const addFault = (fault: object) =>
  fetch(`${service.origin}/__test/faults`, { method: 'POST', body: JSON.stringify({ times: 1, ...fault }) });

/** A desktop that passes custom schemes to the application, and a browser that the test operates. */
async function createDesktop() {
  const stored = new Map<string, string>();
  const tokens = new GoogleTokenStore({
    getItem: (key) => stored.get(key) ?? null,
    setItem: (key, value) => stored.set(key, value as string),
    removeItem: (key) => stored.delete(key),
  });
  const events = new EventListeners();
  const on = events.on.bind(events);
  const openedUrls: URL[] = [];
  // push returns the new length, which is at least 1, so each call records the URL and reports
  // success.
  const openExternal = async (url: string) => openedUrls.push(new URL(url)) > 0;
  const shell = {
    app: { on, openExternal, handlesScheme: () => true },
    getWindows: () => [{ on }],
  } as unknown as DesktopShell;
  const port = await findFreePort();

  async function waitForBrowser(): Promise<URL> {
    // Waits for exactly one URL and removes it, so the next call sees only what is opened later. A
    // test that leaves a URL here would make the following wait fail or pick the wrong one.
    await expect.poll(() => openedUrls).toHaveLength(1);
    return openedUrls.pop() as URL;
  }

  /** Visits the provider and follows its redirect. Returns the request's query and the text of the last page. */
  async function approve(url?: URL, changeRedirect?: (query: URLSearchParams) => void) {
    const request = url ?? (await waitForBrowser());
    // The redirect must not be followed automatically: its target can have a custom scheme that
    // fetch can't open, and tests want to alter it first.
    const { headers } = await fetch(request, { redirect: 'manual' });
    const redirect = new URL(headers.get('location') ?? '');
    // searchParams is a live view of the URL, so changes made here appear in the address that is
    // delivered below.
    changeRedirect?.(redirect.searchParams);
    const query = Object.fromEntries(request.searchParams);
    if (redirect.protocol === 'http:') return { query, page: await (await fetch(redirect)).text() };
    // Imitates a system that starts the program a second time with the link as its last argument.
    events.emit('second-instance', ['velmo', redirect.href]);
    return { query, page: '' };
  }

  // Both objects use the same token store, so a token obtained through one is visible to the
  // other.
  const accounts = new ThirdPartyAccounts(shell, tokens, port);
  const google = new DesktopMainGoogleAuthFlow(shell, tokens);
  return { accounts, google, tokens, stored, events, port, waitForBrowser, approve };
}

type Desktop = Awaited<ReturnType<typeof createDesktop>>;

test('the Google calendar code arrives at the loopback port, which ignores other requests', async () => {
  const { accounts, approve, port, waitForBrowser } = await createDesktop();
  const result = accounts.getGoogleCalendarCode();
  const url = await waitForBrowser();
  // A browser asks for such files on its own. The request must get a 404 and leave the sign-in
  // waiting for the real redirect.
  expect((await fetch(`http://127.0.0.1:${port}/favicon.ico`)).status).toBe(404);
  const { query, page } = await approve(url);
  expect(await result).toEqual({ code: expect.any(String), codeVerifier: undefined });
  expect(page).toContain('Close your browser to continue');
  expect(query).toMatchObject({
    prompt: 'select_account consent',
    state: expect.stringMatching(/^calendar_./),
    scope: expect.stringContaining(AuthGoogleScope.CALENDAR),
  });
  // This flow works without PKCE, which is why the result above has no verifier. A challenge sent
  // without passing on its verifier would make the code useless to whoever redeems it.
  expect(query).not.toHaveProperty('code_challenge');
});

test('a calendar sign-in ends the one that is still waiting for the browser, also at the same provider', async () => {
  const { accounts, approve, waitForBrowser } = await createDesktop();
  const first = accounts.getGoogleCalendarCode();
  await waitForBrowser();
  const second = accounts.getGoogleCalendarCode();
  expect(await first).toBeNull();
  // Takes the URL of the second Google sign-in off the list, so that approve below gets the
  // Microsoft one. The replaced sign-ins end with null, which is no error. The second one can use
  // the same port only because the first has released it.
  await waitForBrowser();
  const [result] = await Promise.all([accounts.getMicrosoftCalendarCode(), approve()]);
  expect(await second).toBeNull();
  expect(result?.code).toBeTruthy();
});

test('a calendar sign-in fails if another program uses the port', async () => {
  const { accounts, port } = await createDesktop();
  const other = createServer().listen(port, '127.0.0.1');
  // Registered before the wait, so the port is released even if the test fails.
  onTestFinished(() => void other.close());
  await once(other, 'listening');
  await expect(accounts.getGoogleCalendarCode()).rejects.toThrow(
    `Unable to create HTTP server at port ${port}`,
  );
});

test('returning to the application ends a sign-in, and another account can be connected at once', async () => {
  const { accounts, approve, events, waitForBrowser } = await createDesktop();
  const abandonedGoogle = accounts.getGoogleCalendarCode();
  await waitForBrowser();
  // Stands for the user coming back to the window without finishing in the browser. The sign-in
  // ends with null instead of an error, and the next one can start immediately.
  events.emit('focus');
  expect(await abandonedGoogle).toBeNull();

  const abandoned = accounts.getMicrosoftCalendarCode();
  const firstChallenge = (await waitForBrowser()).searchParams.get('code_challenge');
  events.emit('focus');
  expect(await abandoned).toBeNull();

  const [result, { query }] = await Promise.all([accounts.getMicrosoftCalendarCode(), approve()]);
  const codeVerifier = result?.codeVerifier ?? '';
  // The challenge must be the base64url form of the SHA-256 hash of the verifier that is returned,
  // or the provider would refuse the code. The next check shows that the abandoned attempt's pair
  // is not used again.
  expect(query.code_challenge).toBe(createHash('sha256').update(codeVerifier).digest('base64url'));
  expect(query.code_challenge).not.toBe(firstChallenge);
});

test('an abandoned Google calendar sign-in frees the port after five minutes', async () => {
  const { accounts, approve, waitForBrowser } = await createDesktop();
  // Must come before the sign-in, so that its deadline is set on the fake clock. Only these two
  // functions are replaced, and the network keeps working normally.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  // Turns the expected rejection into text at once, so it is never unhandled while the clock is
  // moved.
  const abandoned = accounts.getGoogleCalendarCode().catch(String);
  await waitForBrowser();
  vi.advanceTimersByTime(5 * 60 * 1000);
  vi.useRealTimers();
  expect(await abandoned).toContain('timed out');
  // Succeeds only if the timed-out sign-in has closed its server, because both use the same port.
  const [result] = await Promise.all([accounts.getGoogleCalendarCode(), approve()]);
  expect(result?.code).toBeTruthy();
});

const FLOWS: [string, (desktop: Desktop) => Promise<unknown>][] = [
  ['Google token', ({ accounts }) => accounts.getGoogleAccessToken([])],
  ['Google calendar', ({ accounts }) => accounts.getGoogleCalendarCode()],
  ['Microsoft calendar', ({ accounts }) => accounts.getMicrosoftCalendarCode()],
  ['OneDrive', ({ accounts }) => accounts.getOneDriveAccessToken(['onedrive.readonly'])],
];

test.each(FLOWS)(
  'the %s flow fails and stores nothing if its redirect is forged or a denial',
  async (_, run) => {
    const desktop = await createDesktop();
    // A changed and a missing state must both be refused. The denial keeps the valid state, so it
    // gets past that check and is reported with the provider's own error code.
    const redirects: [(query: URLSearchParams) => void, string][] = [
      [(query) => query.set('state', 'forged'), '"state"'],
      [(query) => query.delete('state'), '"state"'],
      [(query) => query.set('error', 'access_denied'), 'access_denied - No description'],
    ];
    for (const [change, failure] of redirects) {
      // The rejection is awaited together with the approval, because the flow fails only when the
      // altered redirect arrives.
      await Promise.all([expect(run(desktop)).rejects.toThrow(failure), desktop.approve(undefined, change)]);
    }
    expect(desktop.stored.size).toBe(0);
  },
);

test('a code that was issued for another PKCE challenge yields no token', async () => {
  const { google, approve, waitForBrowser } = await createDesktop();
  const result = google.getUserTokenByLogin().catch(String);
  const url = await waitForBrowser();
  // Changes the URL only on its way to the provider. The code is then bound to 'forged', while the
  // application still presents its own verifier, so the exchange for a token fails although the
  // redirect itself is accepted.
  url.searchParams.set('code_challenge', 'forged');
  await approve(url);
  expect(await result).toContain('unexpected HTTP status');
});

test('Google and OneDrive sign-ins that run together take only their own redirects', async () => {
  const { accounts, approve, events, waitForBrowser } = await createDesktop();
  const google = accounts.getGoogleAccessToken([]);
  // Set aside first, so that the approve call below picks up the OneDrive URL.
  const googleUrl = await waitForBrowser();
  // Neither an ordinary application link nor a second start without a link may end the waiting
  // sign-in.
  events.emit('open-url', 'velmo://velmo?action=opentask');
  events.emit('second-instance', ['velmo']);
  const [oneDrive, { query }] = await Promise.all([accounts.getOneDriveAccessToken([]), approve()]);
  expect(query.redirect_uri).toBe('msauth.com.velmo.mac://auth');
  // The Google sign-in has seen the OneDrive redirect go by and must still be waiting for its own.
  await approve(googleUrl);
  expect(await google).not.toBe(oneDrive);
});

test('the stored Google token is reused until it lacks a scope or nearly expires', async () => {
  const { google, tokens, approve } = await createDesktop();
  // Works only if a browser is opened, since approve waits for a URL. The calls below without
  // approve therefore show that no consent was asked for.
  const getWithConsent = async (scopes: string[]) =>
    (await Promise.all([google.getCurrentUserToken(scopes), approve()]))[0];
  const changeToken = (changes: object) => {
    const token = tokens.getToken();
    if (token) tokens.setToken({ ...token, ...changes });
  };

  const first = await getWithConsent([]);
  // The doubled blank and the long form of the email scope must not matter: the request for
  // 'email' and 'openid' is still covered by this token.
  changeToken({ scope: 'openid  https://www.googleapis.com/auth/userinfo.email https://example.com/other' });
  expect(await google.getCurrentUserToken(['email', 'openid'])).toBe(first);
  await expect(google.getCurrentUserToken(['https://mail.google.com/'])).rejects.toThrow(
    'Unknown Google scope',
  );
  // This method never falls back to the browser here: a token without the scope makes it fail,
  // while getCurrentUserToken asks for consent.
  await expect(google.reGetCurrentUserToken([AuthGoogleScope.CALENDAR])).rejects.toThrow('current scope');

  const second = await getWithConsent([AuthGoogleScope.CALENDAR]);
  expect(await google.reGetCurrentUserToken([AuthGoogleScope.CALENDAR])).toBe(second);
  const refreshToken = tokens.getToken()?.refresh_token;
  // With 600 seconds left the token counts as nearly expired and is renewed without the browser.
  // The old refresh token has to be kept for the next renewal.
  changeToken({ expires_in: '600' });
  const refreshed = await google.reGetCurrentUserToken();
  expect(tokens.getToken()).toMatchObject({ access_token: refreshed, refresh_token: refreshToken });

  changeToken({ expires_in: '600', refresh_token: undefined });
  await expect(google.reGetCurrentUserToken()).rejects.toThrow('Missing refreshToken');
  // Without a refresh token a new consent is the only way left. Four different values prove that
  // each step issued a new token and that none was an old one returned again.
  expect(new Set([first, second, refreshed, await getWithConsent([])]).size).toBe(4);
});

test('contacts are read page by page, and those without a name or an address are left out', async () => {
  const path = '/outside/google-people/v1/people/me/connections';
  const person = (name: string, photos?: object[]) => ({
    names: [{ displayName: name }],
    emailAddresses: [{ value: `${name}@example.com` }],
    photos,
  });
  const placeholder = { url: 'placeholder', metadata: { default: true } };
  const own = { url: 'own', metadata: { default: false } };
  // For ada the placeholder is passed over in favour of 'own', and for bo the primary photo wins
  // although it comes second. The third page has no connections, which ends the reading despite
  // its token '4'.
  const pages = [
    {
      connections: [person('ada', [placeholder, own]), { ...person('x'), names: undefined }],
      nextPageToken: '2',
    },
    {
      connections: [person('bo', [own, { url: 'primary', metadata: { primary: true } }])],
      nextPageToken: '3',
    },
    { nextPageToken: '4' },
  ];
  // Each page is queued as a one-time answer, so they must be added in the order in which they
  // will be read.
  for (const body of pages) await addFault({ path, body });
  expect(await fetchGoogleContacts('token')).toEqual([
    { name: 'ada', email: 'ada@example.com', imageUrl: 'own' },
    { name: 'bo', email: 'bo@example.com', imageUrl: 'primary' },
  ]);
  const requests = (await (await fetch(`${service.origin}/__test/requests?path=${path}`)).json()) as {
    query: { pageToken?: string };
  }[];
  // Three requests, the first without a page token. sort puts undefined last, whatever the order
  // of the record.
  expect(requests.map(({ query }) => query.pageToken).sort()).toEqual(['2', '3', undefined]);

  // The queued answers are used up, so the service itself now checks the token and refuses it.
  await expect(fetchGoogleContacts('guessed')).rejects.toThrow('Received status of 401');
});
