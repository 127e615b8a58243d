/*
 * Checks the links that `PreloadAsset` adds to the document head.
 */
import { expect, test } from 'vitest';
import { PreloadAsset } from './preloadAsset';

test('preloads each URL once and skips data URLs', () => {
  // An instance of its own, because the shared one remembers URLs for as long as the module lives.
  const assets = new PreloadAsset();
  for (const url of ['/a.svg', '/a.svg', '/b.webp', '/c', 'data:image/png,']) assets.preload(url);
  const links = [...document.head.querySelectorAll('link')];
  expect(links.map((link) => [link.getAttribute('href'), link.getAttribute('as')])).toEqual([
    ['/a.svg', 'image'],
    ['/b.webp', 'image'],
    ['/c', null],
  ]);
});
