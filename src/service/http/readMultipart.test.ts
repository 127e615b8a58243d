import type { IncomingMessage } from 'node:http';
import { Readable } from 'node:stream';
import { expect, onTestFinished, test } from 'vitest';
import { FileStore } from '../files/FileStore';
import { ServiceDatabase } from '../storage/ServiceDatabase';
import { readMultipart } from './readMultipart';

function createStore(): FileStore {
  const database = ServiceDatabase.open(undefined);
  const files = new FileStore(database);
  onTestFinished(() => {
    files.close();
    database.close();
  });
  return files;
}

const BODY = [
  '--edge',
  'Content-Disposition: form-data; name="key"',
  '',
  'ü',
  '--edge',
  'Content-Disposition: form-data; name="file"; filename="a %22b%22.txt"',
  'Content-Type: text/plain',
  '',
  'one\r\n--edg\r\n',
  '--edge',
  'Content-Disposition: form-data; name="file"; filename=""',
  '',
  '',
  '--edge--',
].join('\r\n');

/** Delivers the body in chunks of this many bytes. */
function createRequest(body: string, chunkSize: number): IncomingMessage {
  const bytes = Buffer.from(body);
  const chunks = Array.from({ length: Math.ceil(bytes.length / chunkSize) }, (_, index) =>
    bytes.subarray(index * chunkSize, (index + 1) * chunkSize),
  );
  const headers = { 'content-type': 'multipart/form-data; boundary=edge' };
  return Object.assign(Readable.from(chunks), { headers }) as unknown as IncomingMessage;
}

test.each([1, 7, 1000])('reads texts and files from chunks of %i bytes', async (chunkSize) => {
  const files = createStore();
  const form = await readMultipart(createRequest(BODY, chunkSize), files);
  expect(form.get('key')).toBe('ü');
  expect(form.getAll('file')).toMatchObject([
    { name: 'a "b".txt', type: 'text/plain', size: 12 },
    { name: '', size: 0 },
  ]);
});

test.each([
  ['ends too early', BODY.slice(0, -10), undefined, 400],
  ['is too large', BODY, 100, 413],
])('refuses a body that %s', async (_, body, maxSize, status) => {
  await expect(readMultipart(createRequest(body, 7), createStore(), maxSize)).rejects.toMatchObject({
    status,
  });
});
