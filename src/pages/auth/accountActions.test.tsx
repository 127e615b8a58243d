/*
 * Tests the account hooks against a fake desktop whose commands can be replaced to fail, to stay
 * pending or to sign the user in again. `renderSignedIn` signs in before it renders the hook, and
 * its `sent` helper lists the values passed to one command, so a test can check the hook's state
 * as well as its requests. Where the moment of a response matters, the test keeps the promise's
 * resolve or reject function and calls it later.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createPageWrapper } from '../../../test/pages/createPageWrapper';
import { FakeDesktop, rejectWith } from '../../../test/pages/FakeDesktop';
import { AuthStatusCode } from '../../model/enums/AuthStatusCode';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { AuthPageNetworkErrorStatus } from './AuthPageNetworkErrorStatus';
import { AuthPhoneVerificationStep, useAuthPhoneVerification } from './useAuthPhoneVerification';
import { useAuthRefreshUserDetails } from './useAuthRefreshUserDetails';
import { useAuthRetryUpdateUserDetails } from './useAuthRetryUpdateUserDetails';
import { useAuthWhatsApp } from './useAuthWhatsApp';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

async function renderSignedIn<Result>(hook: () => Result, details?: Partial<UserDetailsRecord>) {
  const desktop = new FakeDesktop();
  desktop.signIn(details);
  const { result } = renderHook(hook, { wrapper: await createPageWrapper(desktop) });
  const sent = (command: string) =>
    desktop.sent.filter(([name]) => name === command).map(([, value]) => value);
  return { desktop, result, sent };
}

test('verifies a phone number step by step and stays on a step that fails', async () => {
  const { desktop, result } = await renderSignedIn(useAuthPhoneVerification);
  await act(() => result.current.sendPhoneVerificationCode('+46701234567'));
  // The successful send has moved the step to VERIFYING_PHONE, and a failed `verifyCode` stays
  // there.
  desktop.commands.verifyCode = rejectWith(AuthStatusCode.NETWORK_UNAVAILABLE);
  await act(() => result.current.verifyPhone('123456'));
  expect(result.current).toMatchObject({
    step: AuthPhoneVerificationStep.VERIFYING_PHONE,
    stepError: AuthPageNetworkErrorStatus.NETWORK_UNAVAILABLE,
  });

  desktop.commands.verifyCode = () => desktop.signIn({ verifiedPhoneNumber: '+46701234567' });
  await act(() => result.current.verifyPhone('123456'));
  expect(result.current.step).toBe(AuthPhoneVerificationStep.VERIFIED);

  // Only the network code has its own status, so this one becomes UNKNOWN. A failed removal is
  // shown although the number is still verified.
  desktop.commands.detachPhone = rejectWith(AuthStatusCode.UNAUTHORIZED);
  await act(() => result.current.detachPhone());
  expect(result.current.stepError).toBe(AuthPageNetworkErrorStatus.UNKNOWN);
});

test('stays on the code step while a new code is requested, and if that request fails', async () => {
  const { desktop, result } = await renderSignedIn(useAuthPhoneVerification);
  const send = () => result.current.sendPhoneVerificationCode('+46701234567');
  const step = AuthPhoneVerificationStep.VERIFYING_PHONE;
  await act(send);

  let fail = (_error: Error) => {};
  desktop.commands.sendPhoneVerificationCode = () => new Promise<void>((_, reject) => (fail = reject));
  // From the code step, this call runs as `resendCode`, which keeps that step while pending.
  // `void` stops `act` from waiting for a promise that has not settled yet.
  await act(async () => void send());
  expect(result.current).toMatchObject({ step, isStepLoading: true });
  await act(async () => fail(new Error('The message was not sent')));
  expect(result.current).toMatchObject({ step, stepError: AuthPageNetworkErrorStatus.UNKNOWN });
});

test('ignores a response that arrives after the user has changed', async () => {
  const { desktop, result } = await renderSignedIn(useAuthPhoneVerification);
  let respond = () => {};
  desktop.commands.sendPhoneVerificationCode = () => new Promise<void>((resolve) => (respond = resolve));
  await act(async () => void result.current.sendPhoneVerificationCode('+46701234567'));
  expect(result.current.isStepLoading).toBe(true);
  // The new address resets the state, so the late response finds another `userEmail` and changes
  // nothing.
  await act(async () => desktop.signIn({ email: 'grace@example.com' }));
  await act(async () => respond());
  expect(result.current).toMatchObject({
    step: AuthPhoneVerificationStep.REGISTER_PHONE,
    isStepLoading: false,
  });
});

test.each([
  ['pt-BR', { language: 'pt_BR' }],
  ['ja', {}],
])('in %s, two quick calls enable WhatsApp once with %o', async (language, expected) => {
  const webConfig = UserSettingsRecord.create({ language });
  const { result, sent } = await renderSignedIn(useAuthWhatsApp, { webConfig });
  // Both calls start before either one is awaited, yet only one command may be sent.
  await act(() => Promise.all([result.current.enableWhatsApp(), result.current.enableWhatsApp()]));
  expect(sent('enableWhatsApp')).toEqual([{ type: 'personal', reminders: true, ...expected }]);
});

test('runs one retry at a time and allows another after a failure', async () => {
  const { desktop, result, sent } = await renderSignedIn(useAuthRetryUpdateUserDetails);
  desktop.commands.retryUpdateUserDetails = rejectWith(AuthStatusCode.NETWORK_UNAVAILABLE);
  result.current();
  result.current();
  expect(sent('retryUpdateUserDetails')).toHaveLength(1);
  // Calls are ignored until the first retry has failed.
  const retry = () => {
    result.current();
    return sent('retryUpdateUserDetails');
  };
  // Each poll calls the hook again, because the rejection is handled asynchronously and a call
  // made before that sends nothing.
  await expect.poll(retry).toHaveLength(2);
});

test('refreshes the user details at most once every 300 ms', async () => {
  const { result, sent } = await renderSignedIn(useAuthRefreshUserDetails);
  // The hook measures time with `performance.now()`, so no other clock needs to be faked.
  vi.useFakeTimers({ toFake: ['performance'] });
  // The calls happen 0, 100 and 300 ms after the first. The second is dropped without restarting
  // the wait, and the third passes because 300 is not less than 300.
  const counts = [0, 100, 200].map((pause) => {
    vi.advanceTimersByTime(pause);
    result.current();
    return sent('refreshUserFromServer').length;
  });
  expect(counts).toEqual([1, 1, 2]);
});
