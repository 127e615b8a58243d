/*
 * Checks that due-date text converts to epoch milliseconds and back in several time zones, and how
 * invalid input fails. Each zone is set through `TZ` before any date is built, because local
 * midnight depends on it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cardDueDateFromString, cardRecordDueDateToString } from './cardDueDate';

afterEach(() => vi.unstubAllEnvs());

const zones = ['UTC', 'Europe/Athens', 'America/New_York', 'Asia/Kolkata'];

test.each(zones)(
  'in %s, parses a date with a time as UTC and a date without one as the local day',
  (zone) => {
    vi.stubEnv('TZ', zone);
    const moment = { date: Date.UTC(2021, 7, 8, 0, 5), hasTime: true };
    for (const text of [
      '2021-08-08T00:05Z',
      '2021-08-08T00:05',
      '2021-08-08T00:05:00.000Z',
      '2021-08-08T02:05+02:00',
    ]) {
      expect(cardDueDateFromString(text), text).toEqual(moment);
    }
    expect(cardRecordDueDateToString(moment)).toBe('2021-08-08T00:05Z');

    // Months count from 0, so 7 is August. This constructor gives local midnight, so the expected
    // value differs from zone to zone, unlike `Date.UTC` above.
    const day = { date: new Date(2021, 7, 8).getTime(), hasTime: false };
    expect(cardDueDateFromString('2021-08-08')).toEqual(day);
    expect(cardRecordDueDateToString(day)).toBe('2021-08-08');
    // Without a "T" this text counts as a day, yet its "Z" still makes the result midnight UTC
    // rather than local midnight.
    expect(cardDueDateFromString('2021-08-08 00:00Z')).toEqual({
      date: Date.UTC(2021, 7, 8),
      hasTime: false,
    });
  },
);

test('stubbing TZ changes the time zone', () => {
  // Guards the test above, which would prove little if the stub had no effect. Offsets are UTC
  // minus local time in minutes, with summer time in August: Athens at UTC+3 gives -180.
  const offsets = zones.map((zone) => {
    vi.stubEnv('TZ', zone);
    return new Date(2021, 7, 8).getTimezoneOffset();
  });
  expect(offsets).toEqual([0, -180, 240, -330]);
});

test('parses invalid text as NaN and throws when formatting NaN', () => {
  expect(cardDueDateFromString('soon').date).toBeNaN();
  expect(() => cardRecordDueDateToString({ date: Number.NaN, hasTime: true })).toThrow(RangeError);
  expect(() => cardRecordDueDateToString({ date: Number.NaN, hasTime: false })).toThrow(RangeError);
});
