/*
 * Checks that uploads which were still waiting survive the end of the application. Each round
 * picks three files while the upload request is held back, removes one, ends the main process with
 * a signal and relaunches on the same data folder. The files must then arrive at the service, and
 * the page's stored copies must be gone.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { findMainProcessId } from './mirror';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

/** Returns how many files the page has stored for the case that Velmo quits. */
function countKeptFiles(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const waitFor = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    // No version is given, so the database is opened as it is. The page must have created its
    // `keyval` store by now, or the transaction below throws.
    const database = await waitFor(indexedDB.open('keyval-store'));
    const keys = await waitFor(database.transaction('keyval').objectStore('keyval').getAllKeys());
    // A connection left open could block a later upgrade or deletion of the database.
    database.close();
    return keys.filter((key) => String(key).startsWith('velmo_upload_')).length;
  });
}

// Windows has neither SIGTERM nor pgrep.
test.skipIf(process.platform === 'win32')(
  'files that wait for the service are attached after Velmo has quit or crashed, unless they were removed',
  async () => {
    const account = await createTestAccount();
    const { device } = account;
    const categoryId = device.all('category').find(({ isDefault }) => isDefault)?.id;
    await device.push({
      task: [{ id: 'taxes', title: 'Taxes', categoryId, position: '8000', status: 'UNCHECKED' }],
    });
    const options = { account, dataFolder: createDataFolder() };
    const readFiles = async () => {
      await device.pull();
      // Sorting by creation date gives the files a fixed order to compare, whatever order the
      // device lists them in.
      const files = device.all('attachment').sort((a, b) => Number(a.creationDate) - Number(b.creationDate));
      return Promise.all(files.map(async ({ url }) => (await fetch(String(url))).text()));
    };

    let application = await startApplication(options);
    // The list grows over the rounds: two texts after the first restart, four after the second. A
    // removed file that comes back, or one that is attached twice, makes the comparison fail.
    const attached: string[] = [];
    for (const signal of ['SIGTERM', 'SIGKILL']) {
      const { page } = application;
      await page.locator('.TaskItem__title', { hasText: 'Taxes' }).click();
      // The service never responds.
      await page.route('**/me/request_s3_presigned_post?*', () => {});
      await page.getByLabel('Click to add / drop your files here').setInputFiles(
        ['first', 'unwanted', 'last'].map((name) => ({
          name: `${name}.txt`,
          mimeType: 'text/plain',
          buffer: Buffer.from(`${name}, ${signal}`),
        })),
      );
      await page.getByRole('button', { name: 'Delete unwanted.txt' }).click();
      // Three files less the deleted one leaves two. Waiting for exactly that number ensures that
      // both copies are stored, and the third is gone, before the signal arrives.
      await expect.poll(() => countKeptFiles(page)).toBe(2);
      // A process can react to SIGTERM and finish its work, but SIGKILL ends it at once, so the
      // second round depends on what was stored beforehand.
      process.kill(findMainProcessId(application), signal);
      await application.stop();

      application = await startApplication(options);
      attached.push(`first, ${signal}`, `last, ${signal}`);
      await expect.poll(readFiles).toEqual(attached);
      await expect.poll(() => countKeptFiles(application.page)).toBe(0);
    }
  },
);
