/*
 * Checks in a running app which content the page's security policy lets through. Files are first
 * uploaded to storage with a chosen type, then either attached to a task and opened in the viewer,
 * or used as script sources. The first test expects real pictures and PDFs to show without a
 * violation in the console, and the second compares a table of which kinds of script ran.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { TestDevice } from '../../src/service/testing/TestDevice';
import { createTestAccount, startApplication } from './startApplication';

/**
 * A minimal document with a single empty page, enough for the browser to treat it as a PDF.
 */
const PDF = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 200 200]>>endobj
trailer<</Root 1 0 R>>`;

/**
 * The width of 7 is checked later to see that this very picture was drawn.
 */
const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="7" height="7"/>';

async function upload(device: TestDevice, type: string, content: string): Promise<string> {
  const query = new URLSearchParams({ S3ObjectType: type, S3ObjectName: 'file', UploadType: 'attachment' });
  // The service first hands out the address and the key, and the file is then posted straight to
  // the storage.
  const { body } = await device.request('GET', `/me/request_s3_presigned_post?${query}`);
  const form = new FormData();
  // The key has to come before the file, because S3 ignores form fields that follow it.
  form.append('key', body.fields.key);
  form.append('file', new Blob([content]));
  await fetch(body.url, { method: 'POST', body: form });
  return body.url + body.fields.key;
}

function collectViolations(page: Page): string[] {
  const violations: string[] = [];
  // Violations are recognised by the wording of the browser's console message. Messages from
  // before this call are not collected, so it must come before the files are opened.
  page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) violations.push(message.text());
  });
  return violations;
}

test('shows pictures and PDFs, but no other document that is recorded as a PDF', async () => {
  const account = await createTestAccount();
  const { device } = account;
  const script = `<html xmlns="http://www.w3.org/1999/xhtml"><script>parent.postMessage('ran', '*')</script></html>`;
  // The first file is recorded as a PDF but stored as text/xsl, and holds a page with a script.
  // The recorded type and the stored one are thus set apart on purpose.
  const files = [
    ['fake.pdf', 'application/pdf', await upload(device, 'text/xsl', script)],
    ['real.pdf', 'application/pdf', await upload(device, 'application/pdf', PDF)],
    ['picture.svg', 'image/svg+xml', await upload(device, 'image/svg+xml', PICTURE)],
  ];
  await device.push({
    task: [{ id: 'task', title: 'Taxes', categoryId: device.all('category')[0]?.id, status: 'UNCHECKED' }],
    attachment: files.map(([displayName, mimeType, url], index) => ({
      id: `file${index}`,
      globalTaskId: 'task',
      displayName,
      mimeType,
      url,
    })),
  });
  const { page } = await startApplication({ account });
  const violations = collectViolations(page);
  await page.locator('.TaskItem__title', { hasText: 'Taxes' }).click();
  const open = async (name: string) => {
    await page.getByRole('button', { name, exact: true }).click();
    return page.getByRole('dialog', { name });
  };
  const close = () => page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();

  await (await open('fake.pdf')).getByRole('alert').waitFor();
  // The alert alone is not enough: no frame may have been created for the file either.
  expect(await page.locator('iframe[title="fake.pdf"]').count()).toBe(0);
  await close();

  const frame = await (await open('real.pdf')).locator('iframe').elementHandle();
  // contentDocument is null for a frame of another origin, so this gives a type only if the PDF is
  // shown from the page's own origin.
  const readType = () =>
    frame?.evaluate((element: HTMLIFrameElement) => element.contentDocument?.contentType);
  await expect.poll(readType).toBe('application/pdf');
  await close();

  const picture = (await open('picture.svg')).getByRole('img', { name: 'picture.svg' });
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(7);
  expect(violations).toEqual([]);
});

test('runs our own and third-party scripts, but no injected or uploaded ones', async () => {
  const account = await createTestAccount();
  const { device, service } = account;
  const uploaded = await upload(device, 'text/javascript', 'void 0');
  // After a redirect, a policy compares only the origin of a source and no longer its path.
  const query = new URLSearchParams({ redirect_uri: uploaded, state: 'state' });
  const redirected = `${service.origin}/outside/google-oidc/authorize?${query}`;
  // Makes sure that the redirect really ends at the uploaded file. Otherwise a failed load further
  // down would prove nothing about the policy.
  expect((await fetch(redirected)).url).toContain(uploaded);
  const path = '/outside/picker/script.js';
  // Sets a one-time answer for this path, a script that does nothing, so the load below depends on
  // no outside service.
  await device.post('/__test/faults', { path, times: 1, body: 'void 0', contentType: 'text/javascript' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'All my tasks' }).waitFor();

  // The function runs inside the page and cannot see the variables of the test, so the addresses
  // are passed as an argument.
  const results = await page.evaluate(
    async (urls) => {
      const toUrl = (code: string) => URL.createObjectURL(new Blob([code], { type: 'text/javascript' }));
      const succeeds = (target: EventTarget, event: string) =>
        new Promise((resolve) => {
          // A promise settles once, so whichever of the two events comes first decides the result.
          target.addEventListener(event, () => resolve(true));
          target.addEventListener('error', () => resolve(false));
        });
      const addScript = (properties: object) =>
        document.head.appendChild(Object.assign(document.createElement('script'), properties));
      // An inline script runs during appendChild if it is allowed to, so hasRun can be checked
      // right afterwards without waiting.
      addScript({ text: 'window.hasRun = true' });
      // A module that is refused rejects the promise, which makes the whole evaluate call fail
      // instead of giving false.
      const worklet = new OfflineAudioContext(1, 1, 16_000).audioWorklet.addModule(toUrl(''));
      return {
        ownInline: '_INITIALIZE_NOW_' in window,
        injectedInline: 'hasRun' in window,
        uploaded: await succeeds(addScript({ src: urls.uploaded }), 'load'),
        redirected: await succeeds(addScript({ src: urls.redirected }), 'load'),
        thirdParty: await succeeds(addScript({ src: urls.thirdParty }), 'load'),
        worker: await succeeds(new Worker(toUrl('postMessage(0)')), 'message'),
        worklet: await worklet.then(() => true),
      };
    },
    { uploaded, redirected, thirdParty: service.origin + path },
  );

  expect(results).toEqual({
    ownInline: true,
    injectedInline: false,
    uploaded: false,
    redirected: false,
    thirdParty: true,
    worker: true,
    worklet: true,
  });
});
