/*
 * Checks the order of the fallbacks: the exact code, the bare language, another region of the
 * language, then English.
 */
import { expect, test } from 'vitest';
import { parseLocaleForLanguageCode } from './parseLocaleForLanguageCode';

test.each([
  ['en_US', 'en'],
  ['ZH-tw', 'zh-TW'],
  ['zh-HK', 'zh-CN'],
  ['pt', 'pt-BR'],
  ['fr-CA', 'fr'],
  ['no-NO', 'no'],
  ['nb-NO', 'en'],
  ['', 'en'],
])('maps the locale %j to %s', (locale, languageCode) => {
  expect(parseLocaleForLanguageCode(locale)).toBe(languageCode);
});
