/*
 * Checks how typed text becomes a time of day, for the supported languages on both clocks. The
 * first suite takes each language's own display pattern, prints sample times with it and expects
 * them to be read back. The others cover loose spellings in English, text that must be refused,
 * and a day on which the clocks change.
 */
import moment from 'moment';
import { describe, expect, test, vi } from 'vitest';
import { timeFormatters } from '../../../../i18n/formatting/timeFormatters';
import { languageImports } from '../../../../i18n/locale/languageImports';
import { SUPPORTED_LANGUAGE_CODES } from '../../../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { getPossibleHours, parseTypedTime } from './parseTypedTime';

/**
 * Includes midnight and noon, where a 12-hour clock prints 12 for hours 0 and 12.
 */
const TIMES = ['00:00', '00:45', '06:15', '11:30', '12:00', '12:15', '18:45', '23:45'];

describe.each(SUPPORTED_LANGUAGE_CODES)('%s', (code) => {
  test.each(['CLOCK_12', 'CLOCK_24'] as const)('parses typed times with %s', async (clock) => {
    const formatters = code === 'en' ? timeFormatters : (await languageImports(code)).timeFormatters;
    const pattern = formatters.timePicker[clock];
    const print = (time: string, format: string) => moment(`2026-05-01T${time}`).locale(code).format(format);
    // The language's own word for "PM", which must work as well as the English one.
    const evening = print('19:30', 'A');
    // Digits without a separator are split before the last two: "115" becomes "1:15" and "1930"
    // becomes "19:30".
    const expected = {
      '730pm': '19:30',
      '730 PM': '19:30',
      '1030pm': '22:30',
      '7:30pm': '19:30',
      '7pm': '19:00',
      '1230am': '00:30',
      '12am': '00:00',
      noon: '12:00',
      [`730 ${evening}`]: '19:30',
      [`${evening} 7:30`]: '19:30',
      '730': '07:30',
      '115': '01:15',
      '200': '02:00',
      '215pm': '14:15',
      [print('02:15', pattern).replace(/[:.]/, '')]: '02:15',
      '1930': '19:30',
      '7.30': '07:30',
      '19h30': '19:30',
      ...Object.fromEntries(TIMES.map((time) => [print(time, pattern), time])),
    };
    // Formatting in English gives Latin digits whatever the language. Text that is refused yields
    // `undefined` and so fails the comparison.
    const read = Object.keys(expected).map((text) => {
      const typed = parseTypedTime(text, pattern, code);
      return [text, typed?.locale('en').format('HH:mm')];
    });
    expect(Object.fromEntries(read)).toEqual(expected);

    const hours = ['3', '03', '8', '15'].map((text) => {
      const typed = parseTypedTime(text, pattern, code);
      return typed && getPossibleHours(typed, pattern);
    });
    // On a 12-hour clock a bare "3" is more likely 15:00, and "8" stays open both ways. A leading
    // zero or an hour above 12 leaves one reading.
    expect(hours).toEqual(clock === 'CLOCK_12' ? [[15, 3], [3], [8, 20], [15]] : [[3], [3], [8], [15]]);
  });
});

test.each([
  ['7 p.m.', '19:00'],
  ['kl. 9', '09:00'],
  ['7 Uhr 30', '07:30'],
  ['٧:٣٠', '07:30'],
  // None of these may become another time.
  ['1.5', null],
  ['-3', null],
  ['1e5', null],
  ['90m', null],
  ['in 5 minutes', null],
  ['half 8', null],
  ['7:30 in the evening', null],
])('parses "%s" as %s', (text, time) => {
  const typed = parseTypedTime(text, timeFormatters.timePicker.CLOCK_12, 'en');
  expect(typed?.format('HH:mm') ?? null).toBe(time);
});

test('an hour that the clocks skip today can be typed, because it may be for another day', () => {
  // The zone must be set before the next line, which reads its date as local time.
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-28T12:00') });
  const read = ['2', '2:15'].map((text) => {
    const typed = parseTypedTime(text, timeFormatters.timePicker.CLOCK_24, 'en');
    return [typed?.hour(), typed?.minute()];
  });
  // Restored before the assertion, so that a failed comparison doesn't leave the fake clock to
  // later tests.
  vi.useRealTimers();
  vi.unstubAllEnvs();
  expect(read).toEqual([
    [2, 0],
    [2, 15],
  ]);
});
