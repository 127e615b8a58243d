/*
 * Covers how the loader picks the starting language, falls back to English and behaves when a
 * language fails to load. Each test runs on an in-memory storage that is emptied beforehand, so
 * what `getStored` returns was written by that test or by the loader.
 */
import moment from 'moment';
import { beforeEach, expect, test, vi } from 'vitest';
import { logError } from '../../base/logError';
import { VelmoI18n } from '../VelmoI18n';
import { I18nLocaleLoader, LOCAL_STORAGE_LANGUAGE_CODE_KEY } from './I18nLocaleLoader';

vi.mock('../../base/logError');
// Makes loading French fail, so `fr` serves below as a supported language that cannot be loaded.
vi.mock('../catalogs/fr', () => {
  throw new Error('The file is gone');
});

let stored: Map<string, string>;
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
  removeItem: (key: string) => void stored.delete(key),
};
const create = () => I18nLocaleLoader.create({ detectedLocale: 'en', storage });
const getStored = () => stored.get(LOCAL_STORAGE_LANGUAGE_CODE_KEY);

beforeEach(() => {
  stored = new Map();
});

// Codes must match exactly: `DE` is dropped from the storage and the detected `en` applies.
// Starting does not record the detected language as a selection.
test.each([
  [undefined, 'en', undefined],
  ['de', 'de', 'de'],
  ['DE', 'en', undefined],
  ['xx', 'en', undefined],
])('with the stored language %j, starts in %s', async (before, locale, after) => {
  if (before) stored.set(LOCAL_STORAGE_LANGUAGE_CODE_KEY, before);
  const { localeData } = await create();
  expect([localeData.locale, getStored()]).toEqual([locale, after]);
});

// The strings are imported after `VelmoI18n` exists, so the fallback has to find them at lookup
// time.
test('falls back to English and to the untranslated messages, even if they load later', async () => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'de', setAsDefault: false });
  const i18n = new VelmoI18n(loader.localeData);
  expect(i18n.formatMessage('_.language-code-iso-639-1.de')).toBe('Deutsch');
  await import('./localStrings');
  expect(i18n.formatMessage('BoardFormEditor.list.formLink', { link: 'velmo' })).toBe('Link: velmo');
  expect(getStored()).toBeUndefined();
});

// `xx` is refused before anything loads and `fr` fails during the load, so neither reaches the
// assignment or the storage.
test.each([
  ['xx', /unsupported language: xx/],
  ['fr', /./],
])('keeps the current language when %s cannot be loaded', async (languageCode, message) => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'de', setAsDefault: true });
  await expect(loader.loadLanguageMessages({ languageCode, setAsDefault: true })).rejects.toThrow(message);
  expect([loader.localeData.locale, getStored()]).toEqual(['de', 'de']);
});

test('create() rejects and logs the error when the stored language fails to load', async () => {
  stored.set(LOCAL_STORAGE_LANGUAGE_CODE_KEY, 'fr');
  await expect(create()).rejects.toThrow();
  expect(logError).toHaveBeenCalledWith(expect.any(Error), 'I18nLocaleLoader#loadLanguageMessages()');
});

// The weekday name follows moment's global locale, so a switch to Spanish would show here.
test('loading a language does not change the global locale of moment', async () => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'es', setAsDefault: false });
  expect(moment('2024-03-05').format('dddd')).toBe('Tuesday');
});
