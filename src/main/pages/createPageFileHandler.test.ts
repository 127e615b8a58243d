/*
 * Tests the page file handler against real files in a temporary folder. The files are written once
 * before the tests, which only read them, and the whole folder is removed at the end. Each request
 * builds a new handler, so the tests share nothing but the files.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { createPageFileHandler } from './createPageFileHandler';

let folder: string;
beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmo-pages-'));
  mkdirSync(join(folder, 'pages'));
  // This lies next to the pages folder, not in it, so a path that climbs one level up would reach
  // an existing file.
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  writeFileSync(join(folder, 'pages/index.html'), '<meta content="%SERVICE%">');
  mkdirSync(join(folder, 'pages/renderer'));
  for (const name of ['index', 'other']) {
    writeFileSync(
      join(folder, `pages/renderer/${name}.html`),
      '<head><script src="/assets/entry.js"></script></head>',
    );
  }
});
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * The quote in the setting would end the attribute that the placeholder stands in, so the first
 * test can tell whether it is escaped.
 */
const get = (path: string) =>
  createPageFileHandler(
    join(folder, 'pages'),
    { SERVICE: 'http://"a' },
    'https://api.example.com',
  )({
    url: `https://localhost${path}`,
    method: 'GET',
  });

test('substitutes escaped settings and ignores the query string', async () => {
  const { status, body } = await get('/index.html?cardId=5#top');
  // The quote has character code 34, hence the entity in the expected text.
  expect([status, body.toString()]).toEqual([200, '<meta content="http://&#34;a">']);
});

test('only the main page links the files to load at once, each of them once', async () => {
  const links = async (path: string) => {
    const findPreloads = async () => ['assets/entry.js', 'assets/a.js', 'assets/a.css'];
    const get = createPageFileHandler(join(folder, 'pages'), {}, 'https://api.example.com', findPreloads);
    return (await get({ url: `https://localhost${path}`, method: 'GET' })).body.toString();
  };
  // The entry script is among the preloads but already named in the page, so only the other two
  // get a link, placed just before the end of the head.
  expect(await links('/renderer/index.html')).toBe(
    '<head><script src="/assets/entry.js"></script><link rel="modulepreload" href="/assets/a.js"><link rel="stylesheet" crossorigin href="/assets/a.css"></head>',
  );
  expect(await links('/renderer/other.html')).toBe('<head><script src="/assets/entry.js"></script></head>');
});

// These fail for different reasons: the dots resolve to a place outside the folder, the encoded
// slash makes the URL conversion throw, the bare slash is the folder itself, and the last but one
// decodes to a null character.
test.each([
  '/../secret.txt',
  '/%2e%2e/secret.txt',
  '/..%2fsecret.txt',
  '/',
  '/%00',
  '/x/../../pages/../secret.txt',
])('rejects the path %s', async (path) => {
  const { status, body, headers } = await get(path);
  expect([status, body, headers['content-type']]).toEqual([400, 'Bad request', 'text/html']);
});

test('responds with 404 for a missing file', async () => {
  expect((await get('/none.js')).status).toBe(404);
});
