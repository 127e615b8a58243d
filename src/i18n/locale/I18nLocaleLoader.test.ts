import moment from 'moment';
import { beforeEach, expect, test, vi } from 'vitest';
import { logError } from '../../base/logError';
import { englishLocaleData } from './englishLocaleData';
import { I18nLocaleLoader, LOCAL_STORAGE_LANGUAGE_CODE_KEY } from './I18nLocaleLoader';

vi.mock('../../base/logError');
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

test.each([
  [undefined, 'en', undefined],
  ['de', 'de', 'de'],
  ['DE', 'en', undefined],
  ['xx', 'en', undefined],
])('a start with %j stored shows %s', async (before, locale, after) => {
  if (before) stored.set(LOCAL_STORAGE_LANGUAGE_CODE_KEY, before);
  const { localeData } = await create();
  expect([localeData.locale, getStored()]).toEqual([locale, after]);
});

test('a language lies over English, which lies over the texts that nobody translates', async () => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'de', setAsDefault: false });
  const { messages } = loader.localeData;
  expect(messages['_.buttons.cancel']).toBe(englishLocaleData.messages['_.buttons.cancel']);
  expect(messages['_.language-code-iso-639-1.de']).toBe('Deutsch');
  expect(getStored()).toBeUndefined();
});

test.each([
  ['xx', /unsupported language: xx/],
  ['fr', /./],
])('when %s cannot be had, the language in force stays', async (languageCode, message) => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'de', setAsDefault: true });
  await expect(loader.loadLanguageMessages({ languageCode, setAsDefault: true })).rejects.toThrow(message);
  expect([loader.localeData.locale, getStored()]).toEqual(['de', 'de']);
});

test('a start without its language fails, and says why in the log', async () => {
  stored.set(LOCAL_STORAGE_LANGUAGE_CODE_KEY, 'fr');
  await expect(create()).rejects.toThrow();
  expect(logError).toHaveBeenCalledWith(expect.any(Error), 'I18nLocaleLoader#loadLanguageMessages()');
});

test('loading a language leaves the dates of running code alone', async () => {
  const loader = await create();
  await loader.loadLanguageMessages({ languageCode: 'es', setAsDefault: false });
  expect(moment('2024-03-05').format('dddd')).toBe('Tuesday');
});
