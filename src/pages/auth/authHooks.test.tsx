/*
 * Tests hooks that read or change the signed-in user's details, settings, language and token. A
 * new fake desktop for each test plays the service: `signIn` and `signOut` change the user while
 * the hooks are mounted, `commands` holds the replies, and `sent` records the requests. Most of
 * the checks concern timing, such as a reply that comes late, a request that is still pending or
 * an event that repeats a known value. The desktop must be prepared before the page wrapper is
 * created when a test depends on the state at the first render.
 */
import { act, cleanup, render, renderHook, waitFor } from '@testing-library/react';
import { createStore, Provider } from 'jotai';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createPageWrapper } from '../../../test/pages/createPageWrapper';
import { FakeDesktop, rejectWith } from '../../../test/pages/FakeDesktop';
import { englishLocaleData } from '../../i18n/locale/englishLocaleData';
import { I18nLocaleContext } from '../../i18n/locale/useI18nLocale';
import { AUTH_TOKEN_LS_KEY } from '../../model/config/storageKeys';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import type { LanguageCode } from '../../model/enums/LanguageCode';
import { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { authSelectors } from '../data/account/authSelectors';
import { SyncPageStateWithAuth } from '../data/account/SyncPageStateWithAuth';
import { AuthCheckEmailStatus } from './AuthCheckEmailStatus';
import { useAuthCheckEmail } from './useAuthCheckEmail';
import { useAuthUpdateUserSettings } from './useAuthUpdateUserSettings';
import { useAuthUserDetailsSelector } from './useAuthUserDetailsSelector';
import { useFollowUserLanguage } from './useFollowUserLanguage';
import { useUserSettingsTheme } from './useUserSettingsTheme';

let desktop: FakeDesktop;
beforeEach(() => {
  desktop = new FakeDesktop();
});
afterEach(cleanup);

test('useAuthUserDetailsSelector returns a new object only when a selected field changes', async () => {
  desktop.signIn();
  const names = ['email'] as const;
  const { result } = renderHook(() => useAuthUserDetailsSelector(names), {
    wrapper: await createPageWrapper(desktop),
  });
  const before = result.current;
  expect(before).toEqual({ email: 'ada@example.com' });

  // The name is not among the selected fields, so the hook must return the identical object, not
  // merely an equal one.
  await act(async () => desktop.signIn({ name: 'Ada Lovelace' }));
  expect(result.current).toBe(before);
  await act(async () => desktop.signIn({ email: 'countess@example.com' }));
  expect(result.current).toEqual({ email: 'countess@example.com' });
  await act(async () => desktop.signOut());
  expect(result.current).toBeNull();
});

test('the service learns of a new time zone while Velmo is running, also if the first request fails', async () => {
  // Promises and `setTimeout` stay real, so asynchronous work can finish while the test moves the
  // interval clock by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  try {
    const resolvedOptions = vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions');
    const moveTo = (timeZone: string) =>
      resolvedOptions.mockReturnValue({ timeZone } as Intl.ResolvedDateTimeFormatOptions);
    const passMinute = () => act(async () => void vi.advanceTimersByTime(60_000));
    const sent: unknown[] = [];
    // The second request overall is the first one for Tokyo, and it fails.
    desktop.commands.updateTimeZone = async (timeZone: unknown) => {
      sent.push(timeZone);
      if (sent.length === 2) throw new Error('offline');
    };
    // The zone is set before the page exists, so that the first one reported is Berlin.
    moveTo('Europe/Berlin');
    desktop.signIn();
    renderHook(() => null, { wrapper: await createPageWrapper(desktop) });
    await passMinute();
    expect(sent).toEqual(['Europe/Berlin']);

    moveTo('Asia/Tokyo');
    // Three minutes leave room for the failed request, its repetition and one more. The expected
    // list has Tokyo only twice, so a zone that was accepted is not sent again.
    for (let minute = 0; minute < 3; minute++) await passMinute();
    expect(sent).toEqual(['Europe/Berlin', 'Asia/Tokyo', 'Asia/Tokyo']);
  } finally {
    // The spy sits on a prototype that all tests in the file share, so it must be removed even
    // when an assertion fails.
    vi.restoreAllMocks();
    vi.useRealTimers();
  }
});

test('shows a changed setting immediately and saves only that setting', async () => {
  desktop.signIn();
  let _finish = () => {};
  // The request stays pending throughout the test, so the dark theme below cannot come from a
  // reply, and `isRunning` remains true.
  desktop.commands.updateUserDetails = () =>
    new Promise<void>((resolve) => {
      _finish = resolve;
    });
  const { result } = renderHook(
    () => ({ theme: useUserSettingsTheme(), settings: useAuthUpdateUserSettings() }),
    { wrapper: await createPageWrapper(desktop) },
  );

  act(() => result.current.settings.updateUserSettings({ showWeekend: false }));
  act(() => result.current.theme[1](UserSettingsTheme.DARK));
  expect(result.current.theme[0]).toBe(UserSettingsTheme.DARK);
  expect(result.current.settings.isRunning).toBe(true);
  // An account's first settings include the language in use. Later changes leave other settings alone.
  expect(desktop.sent.slice(-2).map(([, changes]) => changes)).toEqual([
    { webConfig: { showWeekend: false, language: 'en' } },
    { webConfig: { theme: UserSettingsTheme.DARK } },
  ]);
});

test('the interface follows the language that the user selects on another device', async () => {
  const signIn = (language: LanguageCode) =>
    act(async () => desktop.signIn({ webConfig: UserSettingsRecord.create({ language }) }));
  // The user's language equals the locale at the first render, so nothing has to change yet.
  await signIn('fr');
  const Page = await createPageWrapper(desktop);
  const locale = {
    localeData: { ...englishLocaleData, locale: 'fr' as const },
    isChangeLanguageRunning: false,
  };
  const changeLanguage = vi.fn(async () => {});
  renderHook(useFollowUserLanguage, {
    wrapper: ({ children }) => (
      <I18nLocaleContext value={{ ...locale, changeLanguage }}>
        <Page>{children}</Page>
      </I18nLocaleContext>
    ),
  });
  expect(changeLanguage).not.toHaveBeenCalled();
  await signIn('de');
  // The mock leaves the locale at French, so German still differs from it here. The repeated
  // sign-in must cause no second call, because the user's own setting is the same as before.
  await signIn('de');
  expect(changeLanguage.mock.calls).toEqual([['de']]);
});

test('saves no settings when no user is signed in', async () => {
  const { result } = renderHook(useAuthUpdateUserSettings, { wrapper: await createPageWrapper(desktop) });
  act(() => result.current.updateUserSettings({ showWeekend: false }));
  // The whole list of commands must be empty, so rendering the page without a user may not send
  // anything either.
  expect([desktop.sent, result.current.isRunning]).toEqual([[], false]);
});

test('ignores the response to an e-mail check that a newer check has replaced', async () => {
  // Keeps one resolve function for each address, so that the test can answer the checks in reverse
  // order.
  const responders = new Map<string, (isUserExists: boolean) => void>();
  desktop.commands.checkEmail = (email: string) =>
    new Promise((resolve) => {
      responders.set(email, (isUserExists) => resolve({ isUserExists, mustUseCaptcha: false }));
    });
  const { result } = renderHook(useAuthCheckEmail, { wrapper: await createPageWrapper(desktop) });
  await act(async () => {
    result.current.checkEmail('a@example.com');
    result.current.checkEmail('b@example.com');
  });
  await act(async () => responders.get('b@example.com')?.(false));
  // The state now belongs to the second address, so this late `true` must not turn the result into
  // an existing user.
  await act(async () => responders.get('a@example.com')?.(true));
  expect(result.current).toMatchObject({
    checkEmailEmail: 'b@example.com',
    checkEmailStatus: AuthCheckEmailStatus.USER_DOES_NOT_EXIST,
  });
});

test.each([
  [AuthStatusCode.NETWORK_UNAVAILABLE, AuthCheckEmailStatus.NETWORK_UNAVAILABLE],
  [AuthStatusCode.UNAUTHORIZED, AuthCheckEmailStatus.BAD_REQUEST],
  [AuthStatusCode.RATE_LIMIT, AuthCheckEmailStatus.UNKNOWN_ERROR],
])('maps the e-mail check error %s to the status %i', async (code, status) => {
  desktop.commands.checkEmail = rejectWith(code);
  const { result } = renderHook(useAuthCheckEmail, { wrapper: await createPageWrapper(desktop) });
  act(() => {
    result.current.checkEmail('a@example.com');
  });
  // The rejection is handled after `act` has returned, so the status has to be awaited.
  await waitFor(() => expect(result.current.checkEmailStatus).toBe(status));
});

test('reads the auth token only on demand and updates it when the session changes', async () => {
  desktop.signIn();
  // The spy is installed before the page is created, so it also sees reads made during the setup.
  const readStorage = vi.spyOn(desktop.stored, 'get');
  const Wrapper = await createPageWrapper(desktop);
  // Its own store lets the test read the atoms from outside React.
  const store = createStore();
  render(
    <Wrapper>
      <Provider store={store}>
        <SyncPageStateWithAuth />
      </Provider>
    </Wrapper>,
  );
  await act(async () => desktop.emitAuthEvent('userDetailsUpdate'));
  expect(store.get(authSelectors.hasAuthToken)).toBe(true);
  // Knowing that a token exists must not require reading it. The read happens only when
  // `authToken` is requested below.
  expect(readStorage).not.toHaveBeenCalledWith(AUTH_TOKEN_LS_KEY);

  expect(store.get(authSelectors.authToken)).toBe('a token');
  // Storage changes before the event, so whatever reacts to the event finds the new token.
  desktop.stored.set(AUTH_TOKEN_LS_KEY, 'another token');
  await act(async () => desktop.emitAuthEvent('loggedIn'));
  expect(store.get(authSelectors.authToken)).toBe('another token');
  await act(async () => desktop.signOut());
  expect(store.get(authSelectors.authToken)).toBeNull();
});
