/*
 * Follows attached files from the file input to the service and back, along with what the user
 * sees when that fails. Faults, a held request and a closed service create the bad conditions,
 * while the account's device reads what the service has stored. Test pictures are drawn on a
 * canvas in the page, so their bytes are real PNG data. The order of steps matters throughout,
 * because each condition must be in place before the file is chosen or opened.
 */
import { expect, test } from 'vitest';
import { createTestAccount, startApplication } from './startApplication';
import { chooseInSettings } from './userSteps';

test('reports a failed upload, and attaches a slow upload to its task after another task is opened', async () => {
  const account = await createTestAccount();
  const { device } = account;
  const categoryId = device.all('category').find(({ isDefault }) => isDefault)?.id;
  // The index gives the tasks different positions: Taxes gets 8000 and Garden 8001.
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
  // The fault is used up by one request, so refused.txt fails with status 507 and late.txt can go
  // through.
  await device.post('/__test/faults', { path: '/files/', method: 'POST', status: 507, times: 1 });
  await attach('refused.txt');
  await page.getByRole('button', { name: 'Got it' }).click();

  // The empty function only satisfies the compiler. A promise runs its executor at once, so the
  // real resolver is in place before the route can need it.
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds back the request that precedes the upload, which leaves time to open the other task.
  await page.route('**/me/request_s3_presigned_post?*', (route) => isReleased.then(() => route.continue()));
  await attach('late.txt');
  await open('Garden');
  // Garden must have replaced Taxes on the screen before the upload goes on, or the test wouldn't
  // cover the switch.
  await expect.poll(() => page.getByRole('textbox').filter({ hasText: 'Garden' }).count()).toBe(1);
  release();

  const readFiles = async () => {
    await device.pull();
    return device.all('attachment');
  };
  // The list must have exactly one entry, so this also shows that refused.txt left no attachment
  // behind.
  await expect.poll(readFiles).toMatchObject([{ globalTaskId: 'Taxes', displayName: 'late.txt' }]);
  const [file] = await readFiles();
  expect(await (await fetch(String(file?.url))).text()).toBe('Receipts');
});

test('attached files open under their names without the service', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.locator('.TaskItem__title', { hasText: 'Pay the window cleaner' }).click();
  const picture = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(40, 30);
    canvas.getContext('2d')?.fillRect(0, 0, 20, 20);
    // A plain array of numbers passes from the page to the test, where Buffer.from turns it back
    // into bytes.
    return [...new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())];
  });
  const loaded = new Set<string>();
  page.on('requestfinished', (request) => {
    // The pattern needs a character after "/files/", so a request to that path itself doesn't
    // count. The set counts a file once even if it is fetched again.
    if (request.resourceType() === 'fetch' && /\/files\/./.test(request.url())) loaded.add(request.url());
  });
  await page.getByLabel('Click to add / drop your files here').setInputFiles([
    { name: 'ticket #1.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') },
    { name: 'code.png', mimeType: 'image/png', buffer: Buffer.from(picture) },
  ]);
  // Closing the service before both files have been fetched would leave nothing to open them from.
  await expect.poll(() => loaded.size).toBe(2);

  await account.service.close();
  await page.getByRole('button', { name: 'code.png', exact: true }).click();
  const gallery = page.getByRole('dialog');
  await gallery.getByRole('img', { name: 'code.png' }).waitFor();
  // The browser's viewer names the document after the end of its URL.
  const document = page.waitForResponse(/\/ticket%20%231\.pdf$/);
  // The wait for the response starts before the key is pressed, so a quick response can't be
  // missed. In the expected URL, %20 is the space and %23 the number sign of "ticket #1.pdf".
  await page.keyboard.press('ArrowRight');
  expect(await (await document).headerValue('content-type')).toBe('application/pdf');
});

test('attaching a file without the service says so, and leaves the terminal free of traces', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const application = await startApplication({ account, environment: { VELMO_DEBUG: '0' } });
  const { page } = application;
  const input = page.getByLabel('Click to add / drop your files here');
  await input.waitFor({ state: 'attached' });

  await account.service.close();
  // Makes a change that can't reach the service, which is another occasion for an error in the
  // log.
  await page.getByRole('button', { name: 'Mark as complete' }).click();
  await page.locator('.TaskItem__title', { hasText: 'Pay the window cleaner' }).click();
  await input.setInputFiles({ name: 'bill.txt', mimeType: 'text/plain', buffer: Buffer.from('Paid') });
  await page.getByRole('heading', { name: 'Hey, you’re offline' }).waitFor();
  await application.stop();
  // Reading after the stop includes what is logged while quitting. The second alternative finds
  // the indented "at" lines of a stack trace.
  expect(application.readLog()).not.toMatch(/SYNC2|\n\s+at /);
});

test('a new profile picture is cut to a small square, and a file that is no picture changes nothing', async () => {
  const account = await createTestAccount();
  const { page } = await startApplication({ account });
  const picture = await page.evaluate(async () => {
    // The canvas is neither square nor 180 pixels in any direction, so the size checked below
    // can't come from an unchanged picture.
    const canvas = new OffscreenCanvas(400, 300);
    canvas.getContext('2d')?.fillRect(250, 50, 60, 200);
    return [...new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())];
  });
  await chooseInSettings(page, 'Profile');
  await page.locator('.SettingsMenu').getByRole('button', { name: 'Sign out' }).waitFor();
  // The menu's first tab has the same field, and stays until the next one has slid in.
  await expect.poll(() => page.getByLabel('Change your profile picture').count()).toBe(1);
  const choose = (name: string, buffer: Buffer) =>
    page.getByLabel('Change your profile picture').setInputFiles({ name, mimeType: 'image/png', buffer });

  // The name and the type claim a PNG, so only reading the bytes can reveal that this is none.
  await choose('notes.png', Buffer.from('no picture'));
  await page.getByText('This picture can’t be read').waitFor();
  await choose('me.png', Buffer.from(picture));
  const readPicture = async () => {
    await account.device.pull();
    return account.device.all('user')[0]?.profilePicture;
  };
  // Polling goes on until the user has a picture with a web address, which takes an upload and a
  // sync.
  await expect.poll(readPicture).toMatch(/^http/);
  // The page decodes the stored file to measure it. The address is passed as an argument because
  // the function can't see the test's variables there.
  const size = await page.evaluate(
    async (url) => {
      const { width, height } = await createImageBitmap(await (await fetch(url)).blob());
      return [width, height];
    },
    String(await readPicture()),
  );
  expect(size).toEqual([180, 180]);
  await page.locator('.AppSidebarProfileImage img').waitFor();
});
