import { expect, test } from 'vitest';
import { createTestAccount, startApplication } from './startApplication';

test('reports a failed upload, and attaches a slow upload to its task after another task is opened', async () => {
  const account = await createTestAccount();
  const { device } = account;
  const categoryId = device.all('category').find(({ isDefault }) => isDefault)?.id;
  await device.push({
    task: ['Taxes', 'Garden'].map((id, index) => ({
      id,
      title: id,
      categoryId,
      position: `800${index}`,
      status: 'UNCHECKED',
    })),
  });
  const { page } = await startApplication({ account });
  const open = (title: string) => page.locator('.TaskItem__title', { hasText: title }).click();
  const attach = (name: string) =>
    page
      .getByLabel('Click to add / drop your files here')
      .setInputFiles({ name, mimeType: 'text/plain', buffer: Buffer.from('Receipts') });

  await open('Taxes');
  await device.post('/__test/faults', { path: '/files/', method: 'POST', status: 507, times: 1 });
  await attach('refused.txt');
  await page.getByRole('button', { name: 'Got it' }).click();

  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/me/request_s3_presigned_post?*', (route) => isReleased.then(() => route.continue()));
  await attach('late.txt');
  await open('Garden');
  await expect.poll(() => page.getByRole('textbox').filter({ hasText: 'Garden' }).count()).toBe(1);
  release();

  const readFiles = async () => {
    await device.pull();
    return device.all('attachment');
  };
  await expect.poll(readFiles).toMatchObject([{ globalTaskId: 'Taxes', displayName: 'late.txt' }]);
  const [file] = await readFiles();
  expect(await (await fetch(String(file?.url))).text()).toBe('Receipts');
});

test('attaching a file without the service says so, and leaves the terminal free of traces', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const application = await startApplication({ account, environment: { VELMO_DEBUG: '0' } });
  const { page } = application;
  const input = page.getByLabel('Click to add / drop your files here');
  await input.waitFor({ state: 'attached' });

  await account.service.close();
  await page.getByRole('button', { name: 'Mark as complete' }).click();
  await page.locator('.TaskItem__title', { hasText: 'Pay the window cleaner' }).click();
  await input.setInputFiles({ name: 'bill.txt', mimeType: 'text/plain', buffer: Buffer.from('Paid') });
  await page.getByRole('heading', { name: 'Hey, you’re offline' }).waitFor();
  await application.stop();
  expect(application.readLog()).not.toMatch(/SYNC2|\n\s+at /);
});
