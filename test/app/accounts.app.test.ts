import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import type { RunningApplication } from './launchApplication';
import { createDataFolder, startApplication } from './startApplication';
import { ADA, chooseInSettings, createAccount, signIn, waitForSignedIn } from './userSteps';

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
  const token = (await readToken(first.page)) as string;
  expect(token).toMatch(/^[\w-]{40,}$/);
  await first.stop();

  const second = await startApplication({ dataFolder, environment });
  await waitForSignedIn(second.page);
  expect(await readToken(second.page)).toBe(token);

  await chooseInSettings(second.page, 'Profile', 'Sign Out');
  const page = await second.waitForRestart();
  await signIn(page, () => readMailedCode(second, ADA.email));

  const newToken = (await readToken(page)) as string;
  expect(newToken).not.toBe(token);
  await second.stop();
  for (const secret of [token, newToken, ADA.password]) {
    expect(findFilesWith(dataFolder, secret)).toEqual([]);
    expect(first.readLog() + second.readLog()).not.toContain(secret);
  }
});
