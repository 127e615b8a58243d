/*
 * Checks that `load` waits for the texts as well as the import, except for modules on a first
 * screen.
 */
import { expect, test, vi } from 'vitest';

test('a module is available only once the texts are, unless it is part of a first screen', async () => {
  // An earlier test may have loaded the texts.
  vi.resetModules();
  const { loadedStrings } = await import('../../../i18n/locale/loadedStrings');
  const { LazyModule } = await import('./LazyModule');
  const load = async () => ({});
  await new LazyModule(load, { isOnFirstScreen: true }).load();
  expect(loadedStrings['_.buttons.agree']).toBeUndefined();

  const dialog = new LazyModule(load);
  const loading = dialog.load();
  // One microtask lets `load` itself finish but not the import of the texts, so `loaded` must
  // still be null.
  await Promise.resolve();
  expect(dialog.loaded).toBeNull();
  await loading;
  expect(loadedStrings['_.buttons.agree']).toBe('Agree');
});
