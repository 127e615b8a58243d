import { afterEach, expect, test, vi } from 'vitest';
import { loadScriptOnce } from './loadScriptOnce';

const countScripts = () => document.head.querySelectorAll('script[src^="data:"]').length;

afterEach(() => {
  vi.unstubAllGlobals();
});

test('a script is inserted once and says by its callback that it is ready', async () => {
  const load = loadScriptOnce('data:text/javascript,onWidgetReady("widget")', { callback: 'onWidgetReady' });
  const before = countScripts();
  const loading = load();
  expect(load()).toBe(loading);
  expect(countScripts()).toBe(before + 1);
  await expect(loading).resolves.toBe('widget');
});

test('a script without a callback is ready when it has loaded', async () => {
  await expect(loadScriptOnce('data:text/javascript,')()).resolves.toBeUndefined();
  await expect(loadScriptOnce('/missing.js')()).rejects.toBeInstanceOf(Event);
});

test('a script does not take over a global function', async () => {
  vi.stubGlobal('initMap', () => {});
  const load = loadScriptOnce('data:text/javascript,initMap()', { callback: 'initMap' });
  await expect(load()).rejects.toThrow('loadScriptOnce: initMap already defined');
});
