/*
 * Exercises `VelmoI18n` without React: message formatting, the fallback to English, and which
 * settings rebuild the date patterns. Most cases use English texts even under the German locale,
 * so that a difference in output comes from the locale and not from a translation.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { logError } from '../base/logError';
import { UserSettingsRecordTimeFormat } from '../model/enums/UserSettingsRecordTimeFormat';
import { englishLocaleData } from './locale/englishLocaleData';
import type { MessageId } from './MessageId';
import { VelmoI18n } from './VelmoI18n';

// Replaces the logger so that the fallback tests can count its calls.
vi.mock('../base/logError');
// The fallback table expects one call per row, so the count must restart each time. `void`
// matters: `mockClear` returns the mock, and Vitest would run a function returned from
// `beforeEach` as a cleanup step.
beforeEach(() => void vi.mocked(logError).mockClear());

const german = { ...englishLocaleData, locale: 'de' as const };

// The ordinals include 12 and 111, which take `th` although 2 and 1 take `nd` and `st`. In the
// last row, `em` ignores the tagged text and returns `starts`.
test.each([
  ['_.ordinal', { value: 1 }, '1st'],
  ['_.ordinal', { value: 12 }, '12th'],
  ['_.ordinal', { value: 23 }, '23rd'],
  ['_.ordinal', { value: 111 }, '111th'],
  ['_.buttons.snooze-for-minutes', { minutes: 1 }, 'Snooze for 1 minute'],
  ['_.buttons.snooze-for-hours', { hours: 3 }, 'Snooze for 3 hours'],
  ['_.calendar.recurrence.daily.plural', { interval: 1000 }, 'Repeat every 1,000 days'],
  ['_.buttons.dontSend', undefined, "Don't send"],
  ['_.boardAutomations.trigger.card-created', { b: String, em: () => 'starts' }, 'When a task starts'],
] as const)('formats %s with %o as "%s"', (id, values, text) => {
  expect(new VelmoI18n(englishLocaleData).formatMessage(id, values)).toBe(text);
});

// The same 1000 that English groups as `1,000` becomes `1.000`, while the words stay English.
test('formats numbers according to the locale', () => {
  const text = new VelmoI18n(german).formatMessage('_.calendar.recurrence.daily.plural', { interval: 1000 });
  expect(text).toBe('Repeat every 1.000 days');
});

// In the third row the English text lacks its value too, so the raw text `Up to {number}` is
// returned. In the last row there is no text at all, so the ID itself is shown.
test.each([
  ['a syntax error', '_.buttons.up-to', 'Bis {number', { number: 3 }, 'Up to 3'],
  ['a placeholder without a value', '_.buttons.up-to', 'Bis {zahl}', { number: 3 }, 'Up to 3'],
  ['a value that English needs too', '_.buttons.up-to', 'Bis {number}', {}, 'Up to {number}'],
  ['an unknown ID', '_.nowhere', undefined, {}, '_.nowhere'],
])('logs %s once and falls back to English', (_, id, translation, values, text) => {
  const messages = { ...englishLocaleData.messages, [id]: translation };
  const i18n = new VelmoI18n({ ...german, messages });
  expect(i18n.formatMessage(id as MessageId, values)).toBe(text);
  // The repeated call must give the same text without a second log entry.
  expect(i18n.formatMessage(id as MessageId, values)).toBe(text);
  expect(logError).toHaveBeenCalledOnce();
});

test('momentParams keeps its identity until a setting that affects it changes', () => {
  const i18n = new VelmoI18n(englishLocaleData);
  const { momentParams } = i18n;
  // `german` differs from the first settings only in `locale`, so the patterns must be kept.
  i18n.set(german);
  expect([i18n.locale, i18n.momentParams]).toEqual(['de', momentParams]);
  // `toEqual` above compares contents only; `toBe` proves that it is the same object.
  expect(i18n.momentParams).toBe(momentParams);
  i18n.set({ ...german, timeFormat: UserSettingsRecordTimeFormat.CLOCK_24 });
  expect(i18n.momentParams.time).toBe('H:mm');
});

test('unknown format settings fall back to the defaults', () => {
  // 9, null and 0 are not usable settings. They give month-first dates, a 12-hour clock and a week
  // that starts on Monday.
  const i18n = new VelmoI18n({ ...englishLocaleData, dateFormat: 9, timeFormat: null, weekStartDay: 0 });
  expect(i18n.momentParams).toMatchObject({ dateShort: 'M.D.YY', time: 'h:mmA', isoWeekStartDay: 1 });
});
