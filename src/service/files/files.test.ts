/*
 * Runs the upload routes over HTTP against one service, which all tests share with one signed-in
 * device. A test first gets a key from `requestUpload`, then posts content with `upload`, and
 * reads it back with a plain `fetch`. Each reservation gives a new key, so the tests don't depend
 * on each other's files.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

let service: RunningService;
let anna: TestDevice;

beforeAll(async () => {
  service = await startService({ hasTestControls: true });
  anna = await TestDevice.signIn(service.origin);
});
afterAll(() => service.close());

async function requestUpload(
  type: string,
  name = 'file',
): Promise<{ status: number; body: { url: string; fields: { key: string } } }> {
  // Without the encoding, the "+" in "image/svg+xml" would arrive as a space and the type would
  // count as malformed.
  const query = `S3ObjectType=${encodeURIComponent(type)}&S3ObjectName=${encodeURIComponent(name)}&UploadType=attachment`;
  return anna.request('GET', `/me/request_s3_presigned_post?${query}`);
}

function upload(url: string, key: string, text: string): Promise<Response> {
  const form = new FormData();
  form.append('key', key);
  // The blob has no type or name of its own, so the headers that the tests expect can only come
  // from the reservation.
  form.append('file', new Blob([text]));
  return fetch(url, { method: 'POST', body: form });
}

test.each([
  ['image/png', 'image/png', 'inline'],
  ['image/svg+xml', 'image/svg+xml', 'attachment'],
  ['text/html', 'text/html', 'attachment'],
  ['text/xsl', 'text/xsl', 'attachment'],
  ['text/javascript', 'application/octet-stream', 'attachment'],
  ['application/x-ecmascript', 'application/octet-stream', 'attachment'],
  ['video/odd+xml', 'video/odd+xml', 'attachment'],
  ['Text/Plain; charset=utf-8', 'text/plain; charset=utf-8', 'inline'],
  // Browsers use the last of several types.
  ['image/png;a=b,text/xsl', 'image/png', 'inline'],
  // The content is not a PDF.
  ['application/pdf', 'application/pdf', 'attachment'],
  ['no type', 'application/octet-stream', 'attachment'],
])('an upload of type %s is served as %s with disposition %s', async (type, served, disposition) => {
  const { url, fields } = (await requestUpload(type, 'schöne Grüße.x')).body;
  expect((await upload(url, fields.key, 'hello')).ok).toBe(true);

  const response = await fetch(url + fields.key);

  expect(await response.text()).toBe('hello');
  // Iterating over `Headers` yields lowercase names, so the expected keys must be lowercase too.
  expect(Object.fromEntries(response.headers)).toMatchObject({
    'content-type': served,
    'content-disposition': `${disposition}; filename*=UTF-8''sch%C3%B6ne%20Gr%C3%BC%C3%9Fe.x`,
    'x-content-type-options': 'nosniff',
  });
  // An uploaded file can't be overwritten.
  expect((await upload(url, fields.key, 'changed')).status).toBe(404);
});

test('a browser can keep one copy of a file for pictures and downloads', async () => {
  const { url, fields } = (await requestUpload('image/png')).body;
  await upload(url, fields.key, 'hello');
  // A picture is loaded without an `Origin` header, a download by script from another origin with
  // one. Both must get the same headers: if the response varied by origin, a cached copy from one
  // couldn't serve the other.
  for (const headers of [{}, { Origin: 'https://localhost' }]) {
    const response = await fetch(url + fields.key, { headers });
    expect(response.headers.get('Cache-Control')).toContain('immutable');
    expect(response.headers.get('Access-Control-Allow-Origin')).toBe('*');
    expect(response.headers.get('Vary')).toBeNull();
  }
});

test('rejects the upload of an executable', async () => {
  expect(await requestUpload('application/x-msdownload')).toMatchObject({
    status: 400,
    body: { error_code: ErrorCode.FILE_TYPE_NOT_ALLOWED },
  });
});

test('serves thumbnails only for uploaded files', async () => {
  const { url, fields } = (await requestUpload('image/png')).body;
  await upload(url, fields.key, 'hello');
  // The route's schema has no `w` or `h`, so they have no effect and the whole content comes back.
  const thumbnail = (imageUrl: string) =>
    fetch(`${service.origin}/get_thumbnail?url=${encodeURIComponent(imageUrl)}&w=24&h=24`);
  expect(await (await thumbnail(url + fields.key)).text()).toBe('hello');
  // Nothing has to listen at this address, because the prefix check rejects it before any file is
  // looked up.
  expect((await thumbnail('http://127.0.0.1:1/secret')).status).toBe(400);
});

test('serves a PDF inline, under a name without direction overrides', async () => {
  // U+202E shows the text after it from right to left, so "gpj.pdf" would look like "fdp.jpg".
  // Both it and the line break must be gone from the served name.
  const { url, fields } = (await requestUpload('application/pdf', 'plan\u202egpj\n.pdf')).body;
  await upload(url, fields.key, '%PDF-1.4');
  const { headers } = await fetch(url + fields.key);
  expect(headers.get('Content-Disposition')).toBe("inline; filename*=UTF-8''plangpj.pdf");
});
