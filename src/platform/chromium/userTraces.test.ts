/*
 * Leaves a recognisable text in the browser's cache and database, asks the shell to forget the
 * user, and then searches the profile's files for that text. A second shell on the same profile
 * shows that `localStorage` has survived.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { createTestShell } from './testShell';

const SECRET = 'Private matters';

test('once the browser has exited, nothing of the user remains in its profile except localStorage', async () => {
  const profileFolder = mkdtempSync(join(tmpdir(), 'velmo-profile-'));
  onTestFinished(() => rmSync(profileFolder, { recursive: true, force: true, maxRetries: 5 }));
  const findTraces = () =>
    readdirSync(profileFolder, { recursive: true, encoding: 'utf8' }).filter((name) => {
      const path = join(profileFolder, name);
      // Chromium may delete a file between the listing and this check, so a missing entry counts
      // as no trace.
      return statSync(path, { throwIfNoEntry: false })?.isFile() && readFileSync(path).includes(SECRET);
    });
  const site = createServer((_, response) => {
    // The page has another origin, so it may read the response only with the first header. The
    // second lets Chromium keep the response in its cache.
    response.writeHead(200, { 'access-control-allow-origin': '*', 'cache-control': 'max-age=600' });
    response.end(SECRET);
  });
  await new Promise<void>((resolve) => site.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void site.close());

  // The profile lies outside the shell's own temporary folder, so `end` doesn't delete it and it
  // can be searched and used again.
  const first = createTestShell({ profileFolder });
  await first.shell.pages.allowLoopback();
  const window = await first.open('');
  const url = `http://127.0.0.1:${(site.address() as AddressInfo).port}/`;
  expect(await first.evaluate(window, `fetch('${url}').then((response) => response.text())`)).toBe(SECRET);
  await first.evaluate(
    window,
    `localStorage.setItem('sign-in', 'email'), new Promise((resolve) => {
      const request = indexedDB.open('events');
      request.onupgradeneeded = () => request.result.createObjectStore('event').put('${SECRET}', 1);
      request.onsuccess = resolve;
    }).then(() => {})`,
  );
  // Takes the folder below the profile's first level: "Default/Cache/x" gives "Cache". The check
  // is repeated because Chromium writes to the disk with a delay.
  const getPlaces = () => new Set(findTraces().map((path) => path.split(/[\\/]/)[1]));
  await expect.poll(getPlaces).toEqual(new Set(['Cache', 'IndexedDB']));
  first.shell.forgetUser();
  await first.end();
  expect(findTraces()).toEqual([]);

  const next = createTestShell({ profileFolder });
  onTestFinished(next.end);
  expect(await next.evaluate(await next.open(''), `localStorage.getItem('sign-in')`)).toBe('email');
});
