import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { VELMO_SMALL_STORE_FILENAME_NEW } from '../../src/main/storage/storeKeys';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

test('a page gets Google contacts and tokens, a OneDrive token and the code of a Box sign-in', async () => {
  const account = await createTestAccount();
  const dataFolder = createDataFolder();
  const { page, stop } = await startApplication({ account, dataFolder });
  await page.getByRole('main').waitFor();

  const results = await page.evaluate(async () => {
    const { thirdPartyAuth } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    return {
      contacts: await thirdPartyAuth.getGoogleContacts(),
      googleToken: await thirdPartyAuth.getGoogleAccessToken({ scopes: ['email'] }),
      oneDriveToken: await thirdPartyAuth.getMicrosoftOneDriveAccessToken({ scopes: ['onedrive.readonly'] }),
      unknownScope: await thirdPartyAuth.getGoogleAccessToken({ scopes: ['mail'] }).catch(() => 'refused'),
    };
  });
  expect(results).toMatchObject({
    contacts: [{ name: 'Ines Carvalho' }, { name: 'Jun Takeda' }],
    oneDriveToken: expect.stringMatching(/^\S{32}$/),
    unknownScope: 'refused',
  });

  const path = '/outside/box/api/oauth2/authorize';
  const body = `<script>location = 'https://localhost/auth/box.html?code=c&state=s'</script>`;
  await account.device.post('/__test/faults', { path, times: 1, body, contentType: 'text/html' });
  const message = await page.evaluate((url) => {
    window.open(url);
    return new Promise((resolve) => addEventListener('message', ({ data }) => resolve(data)));
  }, account.service.origin + path);
  expect(message).toEqual({ type: 'code', code: 'c', state: 's' });

  await stop();
  const file = readFileSync(join(dataFolder, VELMO_SMALL_STORE_FILENAME_NEW), 'utf8');
  expect(file).toContain('token-response');
  expect(file).not.toContain(results.googleToken);
});
