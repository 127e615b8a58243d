import { expect, test } from 'vitest';
import { loadedStrings } from '../../../i18n/locale/loadedStrings';
import { LazyModule } from './LazyModule';

test('a module is available only once the texts are, unless it is part of a first screen', async () => {
  const load = async () => ({});
  await new LazyModule(load, { isOnFirstScreen: true }).load();
  expect(loadedStrings['_.buttons.agree']).toBeUndefined();

  const dialog = new LazyModule(load);
  const loading = dialog.load();
  await Promise.resolve();
  expect(dialog.loaded).toBeNull();
  await loading;
  expect(loadedStrings['_.buttons.agree']).toBe('Agree');
});
