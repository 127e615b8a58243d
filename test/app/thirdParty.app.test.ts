/*
 * Attaches a file from four outside stores to a card, then asks the bridge for contacts and
 * tokens, and at last looks at what was written to disk. The service stands in for the outside
 * sites under `/outside`. The application is stopped before its store file is read, and the token
 * the page received must not be in that file.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { VELMO_SMALL_STORE_FILENAME_NEW } from '../../src/main/storage/storeKeys';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

/**
 * The page's `window` has no type for the bridge, so the code run inside the page casts to this
 * one.
 */
type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

test('a page gets Google contacts and tokens, and attaches a file from each third-party store', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const dataFolder = createDataFolder();
  const { page, stop } = await startApplication({ account, dataFolder });
  await page.getByRole('link', { name: /Spring collection/ }).click();
  await page.getByText('Test a thinner foot ring').click();

  // A frame locator is resolved when it is used, so it can be made before the frame exists.
  const oneDriveFrame = page.frameLocator('iframe[title="OneDrive"]');
  for (const name of ['Google Drive', 'Dropbox', 'OneDrive', 'Box']) {
    await page.getByRole('button', { name: 'Add', exact: true }).click();
    await page.getByRole('button', { name, exact: true }).click();
    // The stores differ in their steps: Dropbox asks to continue first, and OneDrive shows its
    // picker in a frame inside the page.
    if (name === 'Dropbox') await page.getByRole('button', { name: 'Continue' }).click();
    await (name === 'OneDrive' ? oneDriveFrame : page)
      .getByRole('button', { name: 'Choose', exact: true })
      .click();
    await page
      .getByRole('button', { name: `Sample file from ${name}` })
      .first()
      .waitFor();
  }
  const readLinks = async () => {
    await account.device.pull();
    const files = account.device.all('cardAttachment');
    const toPath = (url: unknown) => url && String(url).replace(`${account.service.origin}/outside`, '');
    return Object.fromEntries(files.map(({ type, url, embedUrl }) => [type, [url, embedUrl].map(toPath)]));
  };
  await expect.poll(readLinks).toMatchObject({
    google_drive: ['/google-picker/file/d/sample', '/google-picker/file/d/sample'],
    dropbox: ['/dropbox/s/sample', null],
    onedrive: ['/onedrive/s/sample', null],
    box: ['/box/s/sample', '/box/embed/s/sample'],
  });

  await page.getByRole('button', { name: 'Sample file from Dropbox.txt', exact: true }).click();
  const gallery = page.getByRole('dialog', { name: 'Sample file from Dropbox.txt' });
  const dropboxViewer = gallery.frameLocator('iframe[title="Dropbox"]');
  await dropboxViewer.getByRole('heading', { name: 'Sample file from Dropbox.txt' }).waitFor();

  // This function runs in the page, so it can't use variables of the test and its result has to be
  // serializable. A rejected promise is turned into 'refused' to be compared like the other
  // values.
  const results = await page.evaluate(async () => {
    const { thirdPartyAuth } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    return {
      contacts: await thirdPartyAuth.getGoogleContacts(),
      googleToken: await thirdPartyAuth.getGoogleAccessToken({ scopes: ['email'] }),
      unknownScope: await thirdPartyAuth.getGoogleAccessToken({ scopes: ['mail'] }).catch(() => 'refused'),
    };
  });
  expect(results).toMatchObject({
    contacts: [{ name: 'Ines Carvalho' }, { name: 'Jun Takeda' }],
    unknownScope: 'refused',
  });

  await stop();
  const file = readFileSync(join(dataFolder, VELMO_SMALL_STORE_FILENAME_NEW), 'utf8');
  // Finding this text shows that the sign-in was stored at all. Without it, the check for the
  // missing token would also pass on an empty file.
  expect(file).toContain('token-response');
  expect(file).not.toContain(results.googleToken);
});
