import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import type { RunningApplication } from './launchApplication';
import { createDataFolder, startApplication } from './startApplication';

const ADA = { name: 'Ada Lovelace', email: 'ada@example.com', password: 'secret-7' };

/** The address leads to the step that it needs: the field of that name has the focus then. */
async function enterEmail(page: Page, email: string, nextField: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Enter your work email' }).fill(email);
  await page.keyboard.press('Enter');
  await waitForFocus(page, nextField);
}

async function waitForFocus(page: Page, placeholder: string): Promise<void> {
  await page.waitForFunction(
    (expected) => (document.activeElement as HTMLInputElement | null)?.placeholder === expected,
    placeholder,
  );
}

async function waitForCodeField(page: Page): Promise<void> {
  await page.waitForFunction(() => document.activeElement?.getAttribute('autocomplete') === 'one-time-code');
}

async function createAccount(page: Page, { name, email, password } = ADA): Promise<void> {
  await enterEmail(page, email, 'Full Name');
  await page.keyboard.type(name);
  await page.keyboard.press('Tab');
  await page.keyboard.type(password);
  await page.keyboard.press('Enter');
}

async function waitForSignedIn(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Sign Out' }).waitFor();
}

function readToken(page: Page): Promise<string | null> {
  return page.evaluate(() =>
    (window as unknown as { VelmoDesktopBridge: VelmoDesktopBridge }).VelmoDesktopBridge.storage.getItem(
      'auth',
    ),
  );
}

function findFilesWith(folder: string, text: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((name) => {
    const path = join(folder, name);
    return statSync(path, { throwIfNoEntry: false })?.isFile() && readFileSync(path).includes(text);
  });
}

/** As the terminal shows it to whoever has just started Velmo. */
async function readMailedCode(application: RunningApplication, email: string): Promise<string> {
  const pattern = new RegExp(`Mail to ${email}: .*\\n +Your code is (\\d{6})`, 'g');
  const findCode = () => [...application.readLog().matchAll(pattern)].at(-1)?.[1];
  await expect.poll(findCode).toBeDefined();
  return findCode() as string;
}

test('join, quit, start, sign out, and back in with the mailed code', async () => {
  const dataFolder = createDataFolder();
  const keyFolder = createDataFolder();
  // As on a machine that keeps no secrets, for a user without settings.
  const environment = { VELMO_SECRET_KEY: '', XDG_CONFIG_HOME: keyFolder, APPDATA: keyFolder };
  const first = await startApplication({ dataFolder, environment });
  await createAccount(first.page);
  await waitForSignedIn(first.page);
  const token = (await readToken(first.page)) as string;
  expect(token).toMatch(/^[\w-]{40,}$/);
  await first.stop();

  const second = await startApplication({ dataFolder, environment });
  await waitForSignedIn(second.page);
  expect(await readToken(second.page)).toBe(token);

  await second.page.getByRole('button', { name: 'Sign Out' }).click();
  const page = await second.waitForRestart();
  await enterEmail(page, ADA.email, 'Password');
  await page.keyboard.type(ADA.password);
  await page.keyboard.press('Enter');
  await waitForCodeField(page);
  await page.keyboard.type(await readMailedCode(second, ADA.email));
  await waitForSignedIn(page);

  const newToken = (await readToken(page)) as string;
  expect(newToken).not.toBe(token);
  await second.stop();
  for (const secret of [token, newToken, ADA.password]) {
    expect(findFilesWith(dataFolder, secret)).toEqual([]);
    expect(first.readLog() + second.readLog()).not.toContain(secret);
  }
});
