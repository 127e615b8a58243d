import { afterEach, expect, test, vi } from 'vitest';
import { loadScriptOnce } from './loadScriptOnce';

const countScripts = () => document.head.querySelectorAll('script[src^="data:"]').length;

afterEach(() => {
  vi.unstubAllGlobals();
});

test('inserts the script once and resolves with the value passed to its callback', async () => {
  const load = loadScriptOnce('data:text/javascript,onWidgetReady("widget")', { callback: 'onWidgetReady' });
  const before = countScripts();
  const loading = load();
  expect(load()).toBe(loading);
  expect(countScripts()).toBe(before + 1);
  await expect(loading).resolves.toBe('widget');
});

test('without a callback, resolves on load and rejects on a load error', async () => {
  await expect(loadScriptOnce('data:text/javascript,')()).resolves.toBeUndefined();
  await expect(loadScriptOnce('/missing.js')()).rejects.toBeInstanceOf(Event);
});

test('the next call after a failure loads the script again', async () => {
  const load = loadScriptOnce('/missing.js', { callback: 'onLateWidgetReady' });
  await expect(load()).rejects.toBeInstanceOf(Event);
  const insert = vi.spyOn(document.head, 'append').mockImplementationOnce(() => {
    Reflect.get(globalThis, 'onLateWidgetReady')('widget');
  });
  await expect(load()).resolves.toBe('widget');
  insert.mockRestore();
});

test('rejects if a global with the name of the callback already exists', async () => {
  vi.stubGlobal('initMap', () => {});
  const load = loadScriptOnce('data:text/javascript,initMap()', { callback: 'initMap' });
  await expect(load()).rejects.toThrow('loadScriptOnce: initMap already defined');
});
