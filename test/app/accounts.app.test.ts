/*
 * Plays through the life of an account in the running desktop application: signing up, restarting,
 * signing out, a password change elsewhere, deletion and failed sign-ins. The tests act through
 * the page like a user, use a `TestDevice` for what happens outside the application, and search
 * the data folder for text that must or must not be there. Signing out, a changed password and a
 * deleted account each restart the application, so the steps after them have to use the page that
 * `waitForRestart` returns.
 */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { type RunningApplication, SECRET_KEY } from './launchApplication';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import {
  ADA,
  chooseInSettings,
  createAccount,
  enterEmail,
  signIn,
  waitForFocus,
  waitForSignedIn,
} from './userSteps';

/**
 * Asks the application's own bridge inside the page, so the token arrives readable however it is
 * stored on disk.
 */
function readToken(page: Page): Promise<string | null> {
  return page.evaluate(() =>
    (window as unknown as { VelmoDesktopBridge: VelmoDesktopBridge }).VelmoDesktopBridge.storage.getItem(
      'auth',
    ),
  );
}

function findFilesWith(folder: string, text: string): string[] {
  // The application may delete a file between the listing and the check. `throwIfNoEntry: false`
  // then gives undefined, which skips the file. Reading without an encoding gives a buffer, so the
  // text is also found within binary files.
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((name) => {
    const path = join(folder, name);
    return statSync(path, { throwIfNoEntry: false })?.isFile() && readFileSync(path).includes(text);
  });
}

/** Reads the code from the application's output, where the local service prints its e-mails. */
async function readMailedCode(application: RunningApplication, email: string): Promise<string> {
  const pattern = new RegExp(`Mail to ${email}: .*\\n +Your code is (\\d{6})`, 'g');
  // The log keeps earlier mails too, so the last match counts: after codes 111111 and 222222 it
  // returns 222222. Until a mail is printed the result is undefined, which the poll below waits
  // out.
  const findCode = () => [...application.readLog().matchAll(pattern)].at(-1)?.[1];
  await expect.poll(findCode).toBeDefined();
  return findCode() as string;
}

test('signs up, stays signed in after a restart, signs out and signs in again without leaking secrets', async () => {
  const dataFolder = createDataFolder();
  const keyFolder = createDataFolder();
  // Simulates a machine with no keychain, and a user with no existing configuration.
  const environment = { VELMO_SECRET_KEY: '', XDG_CONFIG_HOME: keyFolder, APPDATA: keyFolder };
  const first = await startApplication({ dataFolder, environment });
  await createAccount(first.page);
  const token = (await readToken(first.page)) as string;
  // Also makes the search for leaks meaningful, which needs a real token to look for.
  expect(token).toMatch(/^[\w-]{40,}$/);
  await first.stop();

  // Gets the same two folders as the first start, as the session has to be restored from what that
  // run left behind.
  const second = await startApplication({ dataFolder, environment });
  await waitForSignedIn(second.page);
  expect(await readToken(second.page)).toBe(token);

  await chooseInSettings(second.page, 'Profile', 'Sign Out');
  const page = await second.waitForRestart();
  await signIn(page, () => readMailedCode(second, ADA.email));

  const newToken = (await readToken(page)) as string;
  expect(newToken).not.toBe(token);
  // The search starts only after the application has stopped, so it also covers what is written on
  // the way out.
  await second.stop();
  for (const secret of [token, newToken, ADA.password]) {
    expect(findFilesWith(dataFolder, secret)).toEqual([]);
    expect(first.readLog() + second.readLog()).not.toContain(secret);
  }
});

test('a note that is being typed survives a new password from another device', async () => {
  const account = await createTestAccount();
  const { device, email, service } = account;
  const [category] = device.all('category');
  await device.push({
    task: [{ id: 'task', title: 'Call Tom', categoryId: category?.id, status: 'UNCHECKED' }],
  });
  const dataFolder = createDataFolder();
  const application = await startApplication({ account, dataFolder });
  const { page } = application;
  await page.getByText('Call Tom').first().click();
  await page.getByRole('textbox', { name: 'Note' }).click();
  await device.post('/user/forgot-password', { email });
  const { body: mails } = await device.request('GET', `/__test/mail?to=${email}`);
  // The link is fetched before any typing, so that the new password can follow right after the
  // last character. Without a link the empty string makes `fetch` fail.
  const link = /http\S+/.exec((mails as { text: string }[])[0]?.text ?? '')?.[0] ?? '';

  // Nothing confirms the text or leaves the field, so the note is still being edited when the
  // password changes.
  await page.keyboard.insertText('His number is 12');
  const { status } = await fetch(link, {
    method: 'POST',
    body: new URLSearchParams({ password: 'new one' }),
  });
  expect(status).toBe(200);
  const nextPage = await application.waitForRestart();
  await nextPage.getByText('Your password was changed').waitFor();
  await application.stop();

  // Writes a new session into the same folder, where the unsent note has to have survived. The
  // application is stopped by now, so it does not use the store at the same time.
  await account.signIn(dataFolder, SECRET_KEY);
  await startApplication({ account, dataFolder });
  const { auth_token } = await device.post('/__test/session', { email });
  const phone = new TestDevice(service.origin, auth_token);
  await expect
    .poll(async () => {
      // Pulls on each attempt, because the restarted application sends the note in its own time.
      await phone.pull();
      return phone.get('task', 'task')?.note;
    })
    .toBe('His number is 12');
});

test('the sign-in screen confirms the removal of an account, of which nothing remains on this computer', async () => {
  const { service } = await createTestAccount();
  const dataFolder = createDataFolder();
  const environment = { VELMO_SERVICE_URL: service.origin };
  const application = await startApplication({ dataFolder, environment });
  const { page } = application;
  await createAccount(page);
  await page.getByRole('link', { name: 'All my tasks' }).click();
  await page.getByRole('button', { name: 'Add Task' }).click();
  // The service that detects dates repeats the title in its response.
  const answered = page.waitForResponse(/q=Private\+matters/);
  // The wait for the response is set up before typing, since `waitForResponse` misses a response
  // that has already arrived.
  await page.keyboard.insertText('Private matters');
  await page.keyboard.press('Enter');
  // Proves that the search finds the title while it exists. Otherwise the empty results further
  // down would say nothing.
  await expect.poll(() => findFilesWith(dataFolder, 'Private matters')).not.toEqual([]);
  // Waits for the whole response, so that it cannot still be arriving while the account is
  // deleted.
  await (await answered).finished();

  await chooseInSettings(page, 'Profile', 'Delete account');
  await page.getByPlaceholder('Password').fill(ADA.password);
  // Enter has not confirmed the deletion yet, but the browser's folder must already be free of the
  // title. The rest of the data folder is checked at the end, after the application has stopped.
  await expect.poll(() => findFilesWith(join(dataFolder, 'browser'), 'Private matters')).toEqual([]);
  await page.keyboard.press('Enter');
  const nextPage = await application.waitForRestart();
  await nextPage.getByText('We removed your account').waitFor();
  await nextPage.getByRole('button', { name: 'Dismiss' }).click();
  await nextPage.getByText('We removed your account').waitFor({ state: 'detached' });
  await application.stop();
  expect(findFilesWith(dataFolder, 'Private matters')).toEqual([]);
});

test('shows a message for each sign-in failure and keeps the typed text', async () => {
  const { service, device } = await createTestAccount();
  const { page } = await startApplication({ environment: { VELMO_SERVICE_URL: service.origin } });
  // Reads the focused input, so it checks both that the text was kept and that the focus is still
  // in a field.
  const expectAlert = async (text: string, typed: string) => {
    await page.getByRole('alert').filter({ hasText: text }).waitFor();
    expect(await page.locator('input:focus').inputValue()).toBe(typed);
  };
  const goBack = async () => {
    // The step before may still be sliding out.
    await page.locator('[aria-label="Back"]:not([inert] *)').press('Enter');
    await waitForFocus(page, '[placeholder="Enter your work email"]');
  };

  // The fault applies to one request only, so the same address gets through at the next attempt.
  await device.post('/__test/faults', { path: '/user/check-email', times: 1, drop: true });
  await page.getByRole('textbox', { name: 'Enter your work email' }).fill(ADA.email);
  await page.keyboard.press('Enter');
  await expectAlert('There is a connectivity issue', ADA.email);

  // The address is still unknown at this point, which leads to the sign-up form. The device
  // registers it before the form is sent.
  await enterEmail(page, 'Full Name');
  // Someone else registers the same e-mail address first.
  await device.post('/user', { name: ADA.name, username: ADA.email, password: ADA.password });
  await page.keyboard.type(ADA.name);
  await page.keyboard.press('Tab');
  // The line break presses Enter and submits the form.
  await page.keyboard.type('my-own\n');
  await expectAlert('Email already exists', 'my-own');

  await goBack();
  // The address now belongs to an account, so the same step asks for a password instead of a name.
  await enterEmail(page, 'Password');
  await page.keyboard.type(`${ADA.password.slice(0, -1)}\n`);
  await expectAlert('Incorrect email or password', ADA.password.slice(0, -1));
  // The refused password is selected, so typing replaces it.
  await page.keyboard.type(`${ADA.password}\n`);
  await waitForFocus(page, '[autocomplete="one-time-code"]');
  // No Enter follows, so the sixth digit has to submit the code by itself.
  await page.keyboard.type('000000');
  await page.getByRole('alert').filter({ hasText: 'Invalid verification code' }).waitFor();

  await device.post('/__test/faults', { path: '/user/login/pre-2fa', times: 1, status: 403 });
  await page.getByRole('button', { name: 'Resend code' }).press('Enter');
  await page.getByRole('alert').filter({ hasText: 'Too many login attempts' }).waitFor();

  await goBack();
  await page.getByRole('button', { name: /Facebook/ }).press('Enter');
  await page.getByRole('alert').filter({ hasText: 'Not available' }).waitFor();
  // The last attempt succeeds, which shows that the failures before it have not blocked the
  // screen.
  await page.getByRole('button', { name: /Google/ }).press('Enter');
  await page.getByText('Sam Okafor').waitFor();
});
