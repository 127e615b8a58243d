/*
 * Runs typed durations through the parser in several languages and compares amount and unit as one
 * string.
 */
import { expect, test } from 'vitest';
import { parseDuration } from './parseDuration';

test.each([
  ['1,5', 'en', '1.5 weeks'],
  ['90 min', 'en', '90 minutes'],
  ['90m', 'en', '90 minutes'],
  ['2 hrs.', 'en', '2 hours'],
  ['3.5h', 'en', '3.5 hours'],
  ['3 Days', 'en', '3 days'],
  ['1 wk', 'en', '1 weeks'],
  ['2 Std.', 'de', '2 hours'],
  ['3 Tage', 'de', '3 days'],
  ['3 days', 'de', '3 days'],
  ['2 j', 'fr', '2 days'],
  ['2 недели', 'ru', '2 weeks'],
  ['2時間', 'ja', '2 hours'],
  // None of these may become another duration.
  ['3 months', 'en', null],
  ['5 km', 'en', null],
  ['2h 30m', 'en', null],
  ['days', 'en', null],
])('%s in %s, in a field with weeks, is %s', (text, locale, expected) => {
  // The field's own unit only decides "1,5", the one valid row without a word.
  const duration = parseDuration(text, 'weeks', locale);
  // A null result passes through `&&` unchanged, so rejected texts are compared with null itself.
  expect(duration && `${duration.amount} ${duration.unit}`).toBe(expected);
});
