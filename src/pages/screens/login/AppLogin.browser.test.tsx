import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import axe from 'axe-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import { FakeDesktop, rejectWith } from '../../../../test/pages/FakeDesktop';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { AppLogin } from './AppLogin';

let desktop: FakeDesktop;

beforeEach(async () => {
  localStorage.clear();
  desktop = new FakeDesktop();
  desktop.commands.checkEmail = (email: string) => ({
    isUserExists: email === 'ada@example.com',
    mustUseCaptcha: true,
  });
  const Frame = await createPageWrapper(desktop);
  render(
    <Frame>
      <AppLogin />
    </Frame>,
  );
});
afterEach(cleanup);

const { keyboard } = userEvent;
const alertText = async () => (await screen.findByRole('alert')).textContent;
const focused = () => document.activeElement as HTMLInputElement;

async function waitForFocus(name: string): Promise<void> {
  await waitFor(() => expect(focused().placeholder).toBe(name));
}

async function waitForFocusOnCode(): Promise<void> {
  await waitFor(() => expect(focused().labels?.[0]?.textContent).toContain('ada@example.com'));
}

async function expectAccessible(): Promise<void> {
  const { violations } = await axe.run(document.body);
  expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
}

async function enterEmail(email: string): Promise<void> {
  await userEvent.click(screen.getByRole('textbox'));
  await keyboard(`${email}{Enter}`);
}

test('signs in with a password and a code, which can be corrected or replaced after each error', async () => {
  await expectAccessible();
  await enterEmail('ada@example.com');
  await waitForFocus('Password');
  await expectAccessible();

  desktop.commands.preLoginWithEmail2fa = rejectWith(AuthStatusCode.UNAUTHORIZED);
  await keyboard('secre{Enter}');
  expect(await alertText()).toContain('Incorrect email or password');
  expect(focused().value).toBe('secre');

  desktop.commands.preLoginWithEmail2fa = () => {};
  await keyboard('{End}t');
  expect(screen.queryByRole('alert')).toBeNull();
  await keyboard('{Enter}');
  await screen.findByText('Verification code');
  await waitForFocusOnCode();
  await expectAccessible();

  desktop.commands.login2fa = rejectWith(AuthStatusCode.NETWORK_UNAVAILABLE);
  await keyboard('12345');
  expect(desktop.sent.at(-1)?.[0]).toBe('preLoginWithEmail2fa');
  await keyboard('6');
  expect(await alertText()).toContain('Network is unavailable');

  desktop.commands.login2fa = rejectWith(AuthStatusCode.UNAUTHORIZED);
  await userEvent.click(screen.getByRole('button', { name: 'Verify' }));
  await waitFor(() => expect(screen.getByRole('alert').textContent).toBe('Invalid verification code'));
  await waitForFocusOnCode();
  desktop.commands.login2fa = () => desktop.signIn();
  // On a French keyboard, digits need Shift.
  await keyboard('{Shift}654321');
  await waitFor(() => expect(localStorage.getItem('auth.option.last-used')).toBe('email'));
  expect(desktop.sent.filter(([command]) => command === 'login2fa').at(-1)).toEqual([
    'login2fa',
    'ada@example.com',
    'secret',
    '654321',
    undefined,
  ]);
});

test('Enter says that an address is invalid until it is corrected', async () => {
  await enterEmail('ada@');
  expect(await alertText()).toBe('Please enter a valid email');
  await keyboard('example.com');
  expect(screen.queryByRole('alert')).toBeNull();
  await keyboard('{Enter}');
  await userEvent.click(await screen.findByRole('button', { name: 'Forgot password?' }));
  await waitForFocus('name@example.com');
  await userEvent.fill(focused(), 'ada@');
  await keyboard('{Enter}');
  expect(await alertText()).toBe('Please enter a valid email');
});

test('an address that was copied with its name is recognised', async () => {
  await enterEmail('Ada Lovelace <ada@example.com>');
  await waitForFocus('Password');
});

test('going back to correct the email address keeps the typed name and password', async () => {
  await enterEmail('aba@example.com');
  await waitForFocus('Full Name');
  await keyboard('Ada{Tab}secret');
  await userEvent.click(screen.getByRole('button', { name: 'Back' }));
  await waitForFocus('Enter your work email');
  expect(focused().value).toBe('aba@example.com');

  await userEvent.fill(focused(), 'countess@example.com');
  await keyboard('{Enter}');
  await waitForFocus('Full Name');
  desktop.commands.join = rejectWith(AuthStatusCode.USER_ALREADY_EXIST);
  await keyboard('{Enter}');
  expect(await alertText()).toBe('Email already exists');
  const captcha = { action: 'email_registration', siteKey: expect.any(String), token: '' };
  const join = ['join', 'Ada', 'countess@example.com', 'secret', captcha, true];
  expect(desktop.sent.at(-1)).toEqual(join);
});

test('whoever signs up with an invited address confirms it with a code, pasted with the text around it', async () => {
  await enterEmail('carla@example.com');
  await waitForFocus('Full Name');
  desktop.commands.join = rejectWith(AuthStatusCode.FORBIDDEN);
  desktop.commands.login2fa = () => desktop.signIn();
  await keyboard('Carla{Tab}secret{Enter}');
  await waitFor(() => expect(focused().autocomplete).toBe('one-time-code'));
  expect(screen.queryByRole('alert')).toBeNull();

  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', 'Your code is 261119. It is valid for 10 minutes.');
  focused().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));

  await waitFor(() => expect(localStorage.getItem('auth.option.last-used')).toBe('email'));
  expect(desktop.sent.filter(([command]) => /2fa/.test(String(command)))).toEqual([
    ['preLoginWithEmail2fa', 'carla@example.com', 'secret'],
    ['login2fa', 'carla@example.com', 'secret', '261119', undefined],
  ]);
});

test('the registration form states the minimum length of the password and enforces it', async () => {
  await enterEmail('aba@example.com');
  await waitForFocus('Full Name');
  await keyboard('Ada{Tab}short');
  await expect.element(focused()).toHaveAccessibleDescription('At least 6 characters');
  await expectAccessible();
  const submit = screen.getByRole('button', { name: 'Create Account' });
  await expect.element(submit).toBeDisabled();
  await keyboard('!');
  await expect.element(submit).toBeEnabled();
});

test('an outside account whose address has a password can not sign in without it, and the message moves nothing', async () => {
  desktop.commands.loginWithGoogle = rejectWith(AuthStatusCode.USER_ALREADY_EXIST);
  const terms = screen.getByRole('link', { name: 'Terms of Service' });
  const { top } = terms.getBoundingClientRect();
  await userEvent.click(screen.getByRole('button', { name: /Google/ }));
  expect(await alertText()).toContain('This email already has a password');
  expect(terms.getBoundingClientRect().top).toBe(top);
});

test('an unavailable provider shows an error, which is cleared when signing in by email', async () => {
  desktop.commands.loginWithGoogle = rejectWith(AuthStatusCode.THIRD_PARTY_ERROR);
  await userEvent.click(screen.getByRole('button', { name: /Google/ }));
  expect(await alertText()).toBe('Continue with Google: Not available');
  await enterEmail('ada@example.com');
  await waitForFocus('Password');
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
  expect(localStorage.getItem('auth.option.last-used')).toBeNull();
});

test('confirms resending the code only if the request succeeded', async () => {
  await enterEmail('ada@example.com');
  await waitForFocus('Password');
  await keyboard('secret{Enter}');
  const resend = await screen.findByRole('button', { name: 'Resend code' });
  desktop.commands.preLoginWithEmail2fa = rejectWith(AuthStatusCode.NETWORK_UNAVAILABLE);
  await userEvent.click(resend);
  expect(await alertText()).toContain('Network is unavailable');
  expect(screen.queryByText('We sent you a new code')).toBeNull();

  desktop.commands.preLoginWithEmail2fa = () => {};
  await userEvent.click(resend);
  await screen.findByText('We sent you a new code');
  await waitForFocusOnCode();
});

test('a new password replaces the refused one, and the field is empty after resetting it', async () => {
  await enterEmail('ada@example.com');
  await waitForFocus('Password');
  desktop.commands.preLoginWithEmail2fa = rejectWith(AuthStatusCode.UNAUTHORIZED);
  await keyboard('wrong{Enter}');
  await alertText();
  await keyboard('other');
  expect(focused().value).toBe('other');

  await userEvent.click(screen.getByRole('button', { name: 'Forgot password?' }));
  await waitForFocus('name@example.com');
  await keyboard('{Enter}');
  await screen.findByText(/Email was sent/);
  await userEvent.click(await screen.findByRole('button', { name: 'Back' }));
  await waitForFocus('Enter your work email');
  await keyboard('{Enter}');
  await waitForFocus('Password');
  desktop.commands.preLoginWithEmail2fa = () => {};
  await keyboard('new{Enter}');
  await waitForFocusOnCode();
  expect(desktop.sent.at(-1)).toEqual(['preLoginWithEmail2fa', 'ada@example.com', 'new']);

  await userEvent.click(await screen.findByRole('button', { name: 'Back' }));
  await waitForFocus('Enter your work email');
  await keyboard('{Enter}');
  await waitForFocus('Password');
  expect(focused().value).toBe('');
});

test('the forgotten-password form is prefilled with the email address and can be retried', async () => {
  await enterEmail('ada@example.com');
  await userEvent.click(await screen.findByRole('button', { name: 'Forgot password?' }));
  await waitForFocus('name@example.com');
  desktop.commands.forgotPassword = rejectWith(AuthStatusCode.INTERNAL_SERVER_ERROR);
  await keyboard('{Enter}');
  expect(await alertText()).toContain('Network is unavailable');
  desktop.commands.forgotPassword = () => {};
  // The button disappears.
  await keyboard('{End}{Backspace}m{Tab}{Enter}');
  await screen.findByText(/Email was sent/);
  await waitForFocus('name@example.com');
  expect(desktop.sent.at(-1)).toEqual(['forgotPassword', 'ada@example.com']);
  await expectAccessible();
});

test('messages do not move the field in which the user types', async () => {
  const login = document.querySelector<HTMLElement>('.AppLogin');
  if (login) login.style.blockSize = '800px';
  const top = () => focused().getBoundingClientRect().top;
  await userEvent.click(screen.getByRole('textbox'));
  const emailTop = top();
  await keyboard('ada@{Enter}');
  await alertText();
  expect(top()).toBe(emailTop);

  await keyboard('example.com{Enter}');
  await waitForFocus('Password');
  await userEvent.click(screen.getByRole('button', { name: 'Forgot password?' }));
  await waitForFocus('name@example.com');
  const recoveryTop = top();
  await keyboard('{Enter}');
  await screen.findByText(/Email was sent/);
  expect(top()).toBe(recoveryTop);
});
