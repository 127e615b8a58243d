/*
 * Drives the adapter through the real bridge on top of a fake desktop. A test replaces entries of
 * `desktop.commands` to decide how the main process answers, calls an action, and compares the
 * resolved status with the published states. Session changes reach the page asynchronously, so
 * tests that sign in or out without an action have to poll.
 */
import { expect, test, vi } from 'vitest';
import { FakeDesktop, rejectWith } from '../../../test/pages/FakeDesktop';
import { createVelmoDesktopBridge } from '../../bridge/createVelmoDesktopBridge';
import { I18nLocaleLoader } from '../../i18n/locale/I18nLocaleLoader';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import { AuthPageAdapter } from './AuthPageAdapter';

async function createAdapter() {
  const desktop = new FakeDesktop();
  const loader = await I18nLocaleLoader.create({ detectedLocale: 'en' });
  const auth = await createVelmoDesktopBridge(desktop).createAuth(loader);
  const tracked: unknown[] = [];
  // Tracked events are collected as pairs of name and extras.
  const adapter = new AuthPageAdapter(auth, { track: (name, extras) => tracked.push([name, extras]) });
  /** Every state that a subscriber observes, starting with the first change. */
  const seen: unknown[] = [];
  // This takes the single subscription that the adapter allows, so a test cannot add its own and
  // reads `seen` instead.
  adapter.subscribe(() => {
    const { status, isStatusError, isPending, isLoggedIn } = adapter.getState();
    seen.push({ status, isStatusError, isPending, isLoggedIn });
  });
  return { desktop, adapter, seen, tracked };
}

test('ignores a second call while one is pending, and publishes the result in a single update', async () => {
  const { desktop, adapter, seen } = await createAdapter();
  desktop.commands.preLoginWithEmail2fa = rejectWith(AuthStatusCode.UNAUTHORIZED);

  // Both calls start before either settles. The first sets `isPending` synchronously, so the
  // second returns undefined without sending a command.
  const outcomes = await Promise.all([
    adapter.preLoginWithEmail2fa('ada@example.com', 'wrong'),
    adapter.preLoginWithEmail2fa('ada@example.com', 'wrong'),
  ]);

  expect(outcomes).toEqual(['UNAUTHORIZED', undefined]);
  expect(desktop.sent).toHaveLength(1);
  expect(seen).toEqual([
    { status: 'NONE', isStatusError: false, isPending: true, isLoggedIn: false },
    { status: 'UNAUTHORIZED', isStatusError: true, isPending: false, isLoggedIn: false },
  ]);
});

test('signs in with the correct code after a wrong one', async () => {
  const { desktop, adapter, seen, tracked } = await createAdapter();
  // This step only verifies the password, so it leaves the session signed out and tracks nothing.
  expect(await adapter.preLoginWithEmail2fa('ada@example.com', 'secret')).toBe('TWO_FACTOR_REQUIRED');
  desktop.commands.login2fa = rejectWith(AuthStatusCode.UNAUTHORIZED);
  expect(await adapter.loginWithEmail2fa('ada@example.com', 'secret', '000000')).toBe('UNAUTHORIZED');
  // The action waits for the `loggedIn` event as well as the command, so the fake has to sign in
  // here for it to resolve.
  desktop.commands.login2fa = () => desktop.signIn();
  expect(await adapter.loginWithEmail2fa('ada@example.com', 'secret', '123456')).toBe('LOGGED_IN');

  // There must be no idle, signed-out state between the response and the signed-in state.
  expect(seen.slice(-2)).toEqual([
    { status: 'UNAUTHORIZED', isStatusError: true, isPending: true, isLoggedIn: false },
    { status: 'LOGGED_IN', isStatusError: false, isPending: false, isLoggedIn: true },
  ]);
  expect(adapter.getState().userDetails?.name).toBe('Ada');
  // One event for three calls: the rejected code leaves `_signIn` before it reaches its tracking
  // line.
  expect(tracked).toEqual([['logged_in', { extra_str1: 'email' }]]);
});

test('reports an unexpected error as UNKNOWN_ERROR', async () => {
  const { desktop, adapter } = await createAdapter();
  // Replaces the console method to keep the expected error out of the test output and to count it.
  const log = vi.spyOn(console, 'error').mockReturnValue();
  desktop.commands.join = () => {
    throw new Error('The connection to the main process broke');
  };
  // A plain `Error` carries no status code, so it is logged and mapped, and the promise still
  // resolves.
  expect(await adapter.join('Ada', 'ada@example.com', 'secret')).toBe('UNKNOWN_ERROR');
  expect(log).toHaveBeenCalledOnce();
  // Nobody is signed in, so the idle status after the reset is NONE rather than LOGGED_IN.
  await adapter.resetStatusError();
  expect(adapter.getState()).toMatchObject({ status: 'NONE', isStatusError: false });
});

test('reflects a sign-out from another window', async () => {
  const { desktop, adapter } = await createAdapter();
  desktop.signIn();
  // With no action pending, the session event updates the state directly.
  await expect.poll(() => adapter.getState().isLoggedIn).toBe(true);
  desktop.signOut();
  await expect.poll(() => adapter.getState()).toMatchObject({ isLoggedIn: false, userDetails: null });
});
