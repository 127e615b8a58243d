import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { ShellWindow } from '../DesktopShell';
import { createTestShell } from './testShell';

const { shell, pages, open, waitForPage, evaluate, end } = createTestShell();

/** A third-party site. Its pages report the shell's globals that they can see to their opener or parent. */
const site = createServer(({ url = '' }, response) => {
  // The browser follows the redirect and ignores the script in its body, so the report for `/back`
  // has to come from the page it leads to.
  if (url === '/back') response.writeHead(302, { location: 'velmo://localhost/returned.html?code=1' });
  else response.writeHead(200, { 'content-type': 'text/html' });
  // A popup has an `opener`; in an iframe that is null and `parent` is used. An empty array means
  // that no matching global was visible. The target `*` is needed because the receiver has another
  // origin.
  response.end(`<script>
    const found = Object.getOwnPropertyNames(self).filter((name) => /velmo|^channel$/i.test(name));
    (opener ?? parent).postMessage(found, '*');
  </script>`);
});
let siteOrigin: string;

beforeAll(async () => {
  // Port 0 lets the system choose a free port, which is known only once listening has begun. Hence
  // the origin is built afterwards.
  await new Promise<void>((resolve) => site.listen(0, '127.0.0.1', resolve));
  siteOrigin = `http://127.0.0.1:${(site.address() as AddressInfo).port}`;
  await shell.pages.allowLoopback();
});
afterAll(async () => {
  site.close();
  await end();
});

type PlainEvent = 'closed' | 'crashed' | 'focus' | 'online' | 'ready-to-show';
/**
 * Subscribes as soon as it is called, so call it before the action that triggers the event and
 * await the promise later. An event emitted earlier is missed.
 */
const next = (window: ShellWindow, event: PlainEvent) =>
  new Promise<void>((resolve) => {
    const release = window.on(event, () => {
      release();
      resolve();
    });
  });

test('iframes cannot reach the main process', async () => {
  // The request is synchronous, so its status is ready when the message is posted. Any leaked
  // global's name would come before the status, making `[404]` proof of both conditions.
  const spy = `<script>
    const found = Object.getOwnPropertyNames(self).filter((name) => /velmo|^channel$/i.test(name));
    const request = new XMLHttpRequest();
    request.open('GET', 'https://localhost/.read/1', false);
    request.send();
    parent.postMessage([...found, request.status], '*');
  </script>`;
  pages.set('/spy.html', spy);
  const window = await open(`<body><script>
    const found = [];
    addEventListener('message', ({ data }) => found.push(data));
    const add = (fields) => document.body.append(Object.assign(document.createElement('iframe'), fields));
  </script>`);
  await evaluate(window, `add({ src: '/spy.html' })`);
  await expect.poll(() => evaluate(window, 'found')).toEqual([[404]]);
  await evaluate(window, `add({ src: '${siteOrigin}/' })`);
  // The same-origin frame reported first; the foreign frame then adds an empty list.
  await expect.poll(() => evaluate(window, 'found')).toEqual([[404], []]);
});

test('a prepared page and its files are served as they were, but only once', async () => {
  pages.set('/prepared.html', '<script src="/prepared.js"></script>');
  pages.set('/prepared.js', 'var version = 1');
  await shell.pages.prepare('https://localhost/prepared.html');
  // Changed after `prepare` has finished, so version 1 can come only from the prepared copy. The
  // second load must see version 2.
  pages.set('/prepared.js', 'var version = 2');

  const window = await open('');
  for (const version of [1, 2]) {
    window.load('https://localhost/prepared.html');
    await waitForPage(window);
    expect(await evaluate(window, 'version')).toBe(version);
  }
});

test('a window tells when the system has a network again', async () => {
  const window = await open('');
  const returned = next(window, 'online');
  await evaluate(window, `void dispatchEvent(new Event('online'))`);
  await returned;
});

test("the navigation rule applies to the page's navigations but not to load()", async () => {
  const window = await open('');
  // Kept for comparison: after both refused navigations, the page must still be at this address.
  const { url } = window;
  const visited: string[] = [];
  window.on('navigate', (target) => visited.push(target));
  window.setNavigationRule((target) => target.endsWith('/allowed.html'));
  pages.set('/allowed.html', '');
  pages.set('/refused.html', '');

  await evaluate(window, `location.href = '/refused.html'`);
  await evaluate(window, `location.href = 'mailto:a@example.com'`);
  expect(await evaluate(window, 'location.href')).toBe(url);
  await evaluate(window, `location.href = '/allowed.html'`);
  await waitForPage(window);
  window.load('https://localhost/refused.html');
  await waitForPage(window);

  expect(window.url).toBe('https://localhost/refused.html');
  // The refused page appears once, from `load()`. The page's own two refused attempts leave no
  // entry.
  expect(visited).toEqual(['https://localhost/allowed.html', 'https://localhost/refused.html']);
});

test('a third-party window opens only if the rule allows it, has no bridge and can redirect to velmo://', async () => {
  const window = await open(`<a id="link" target="_blank">Link</a><script>
    const found = [];
    addEventListener('message', ({ data }) => found.push(data));
  </script>`);
  const checkedUrls: string[] = [];
  window.setChildWindowRule((url) => {
    checkedUrls.push(url);
    return url.startsWith(siteOrigin) ? 'child' : 'refuse';
  });

  expect(await evaluate(window, `window.open('https://example.com/a')`)).toBeNull();
  // A click returns nothing to check, unlike `window.open`, so the recorded URLs show that the
  // rule was asked here too.
  await evaluate(window, `link.href = 'https://example.com/b'; link.click()`);
  expect(checkedUrls).toEqual(['https://example.com/a', 'https://example.com/b']);

  pages.set('/returned.html', `<script>opener.postMessage([typeof channel, location.href], '*')</script>`);
  await evaluate(window, `void window.open('${siteOrigin}/')`);
  await expect.poll(() => evaluate(window, 'found')).toEqual([[]]);
  await evaluate(window, `void window.open('${siteOrigin}/back')`);
  await expect
    .poll(() => evaluate(window, 'found'))
    .toEqual([[], ['undefined', 'https://localhost/returned.html?code=1']]);
});

test('a sign-in window emits "navigate" with its full URL', async () => {
  // Browsers don't send the fragment to the server, so a URL taken from the HTTP request would
  // lack `#token=1`.
  const url = `${siteOrigin}/start#token=1`;
  const signIn = await shell.createWindow({
    url,
    title: 'Login',
    width: 600,
    height: 630,
    isOwnPage: false,
  });
  // Subscribing now is early enough, because `createWindow` resolves without waiting for Chromium
  // to open the window.
  const visited: string[] = [];
  signIn.on('navigate', (target) => visited.push(target));
  await next(signIn, 'ready-to-show');
  expect(visited).toEqual([url]);
  signIn.destroy();
});

test("the application's pages get only the permissions that the rule grants", async () => {
  // The rule belongs to the shell, not to a window, and stays in force after this test. The page's
  // `microphone` reaches it as `audio`.
  shell.pages.setPermissionRule(({ permission }) => permission === 'audio');
  const window = await open('');
  const queryPermission = (name: string) =>
    evaluate(window, `navigator.permissions.query({ name: '${name}' }).then((p) => p.state)`);
  expect(await queryPermission('microphone')).toBe('granted');
  expect(await queryPermission('camera')).toBe('denied');
  expect(await queryPermission('geolocation')).toBe('denied');
});

test('a "close" listener can prevent the window from closing', async () => {
  const window = await open('');
  const release = window.on('close', (event) => event.preventDefault());
  window.close();
  expect(window.isDestroyed).toBe(false);
  // An answer from the page shows that it is still running, not just that the flag is unset.
  expect(await evaluate(window, '1 + 1')).toBe(2);

  release();
  window.close();
  expect(window.isDestroyed).toBe(true);
});

test('a crashed page emits "crashed", does not block broadcasts and can be reloaded', async () => {
  const [broken, healthy] = await Promise.all([
    open(''),
    open(`<script>channel.on('news', (value) => { window.news = value; })</script>`),
  ]);
  // Read before the crash address is loaded, so that the original page can be restored.
  const { url } = broken;
  const crashed = next(broken, 'crashed');
  broken.load('chrome://crash');
  await crashed;
  shell.messages.broadcast('news', 'fresh');
  // The broadcast goes out while the crashed window still exists; the healthy page must receive it
  // regardless.
  expect(await evaluate(healthy, 'news')).toBe('fresh');

  broken.load(url);
  await waitForPage(broken);
  expect(await evaluate(broken, '1 + 1')).toBe(2);
});

test('only one window is focused at a time, and hiding it removes the focus', async () => {
  const [first, second] = await Promise.all([open(''), open('')]);
  first.focus();
  second.focus();
  // Checked without polling, so `focus()` has to update both windows before it returns.
  expect([first.isFocused, second.isFocused]).toEqual([false, true]);
  second.hide();
  expect([second.isFocused, second.isVisible]).toEqual([false, false]);
  second.show();
  expect(second.isVisible).toBe(true);
});

test('a window gets the requested size and position, and is centred by default', async () => {
  const window = await open('', { width: 600, height: 400 });
  const measure = () => evaluate(window, '[screenX, screenY, outerWidth, outerHeight]');
  // Centring in a 1920 × 1080 area gives x = (1920 − 600) / 2 = 660 and y = (1080 − 400) / 2 =
  // 340.
  await expect.poll(measure).toEqual([660, 340, 600, 400]);
  // Without a width and height, the size must stay 600 × 400.
  window.setBounds({ x: 20, y: 30 });
  await expect.poll(measure).toEqual([20, 30, 600, 400]);
});

test('a URL that is loaded before Chromium has opened the window replaces the initial one', async () => {
  // Uses up the window that may open together with Chromium, so that the next one takes the
  // ordinary path even if this test runs alone.
  await open('<p>The first window is opened early and always navigates');
  pages.set('/initial.html', 'initial').set('/replacement.html', 'replacement');
  const size = { width: 400, height: 300 };
  const window = await shell.createWindow({ url: 'https://localhost/initial.html', title: 'Test', ...size });
  // Refusing everything shows that the replacement gets through as a `load()`, which is exempt
  // from the rule.
  window.setNavigationRule(() => false);
  window.load('https://localhost/replacement.html');
  await waitForPage(window);
  expect(await evaluate(window, 'document.body.textContent')).toBe('replacement');
});
