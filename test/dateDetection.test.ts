/*
 * Checks that dates and times written in a query become the right timestamp, slice of text and
 * grain, with the clock held at one moment. Most tests call `start`, which runs a real service,
 * posts its remote configuration and hands back a parser that sends its requests there. The test
 * over the supported languages skips the service and calls `findDates` directly with text from the
 * application's own formatters. The last test watches the Authorization headers instead of the
 * results. The hook after each test undoes the clock, the variables and the spies.
 */
import { TZDate } from '@date-fns/tz';
import moment from 'moment';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { createI18nMomentParams } from '../src/i18n/formatting/createI18nMomentParams';
import { timeFormatters } from '../src/i18n/formatting/timeFormatters';
import { languageImports } from '../src/i18n/locale/languageImports';
import { SUPPORTED_LANGUAGE_CODES } from '../src/model/enums/SUPPORTED_LANGUAGE_CODES';
import { UserSettingsRecordDateFormat } from '../src/model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../src/model/enums/UserSettingsRecordTimeFormat';
import { removeQuerySlice } from '../src/pages/widgets/smartType/dates/querySlice';
import { startService } from '../src/service/startService';

// Node has no web workers.
vi.mock('../src/pages/widgets/smartType/dates/LanguageGuesser', async () => {
  const { guessLanguage } = await import('../src/pages/widgets/smartType/dates/guessLanguage');
  return {
    LanguageGuesser: class {
      /**
       * Runs the guess in the test's own thread, but still returns a promise, as a reply from a
       * worker would.
       */
      guess = async (text: string, ownLocale: string) => guessLanguage(text, ownLocale);
    },
  };
});

/** Wednesday, at 10:20 local time. */
const NOW = new Date(2027, 2, 10, 10, 20);

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

/** Starts a service and returns a parser from freshly loaded modules, so that nothing is cached. */
async function start(remoteConfig: Record<string, string> = {}) {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  // Posted before the parser is loaded, so that its first look at the configuration already finds
  // these values.
  await fetch(`${service.origin}/__test/config`, {
    method: 'POST',
    body: JSON.stringify({ remoteConfig }),
  });
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  // Fakes nothing but `Date`. Real timers must keep running, because the requests to the service
  // are real.
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
  vi.resetModules();
  const { parseWitQuery } = await import('../src/pages/widgets/smartType/dates/parseWitQuery');
  return (query: string, region = 'US', has24Hours = false) =>
    parseWitQuery({ query, region, has24Hours, defaultLanguage: 'en' });
}

// NOW is Wednesday the 10th, so Friday is the 12th. The words around an hour without am or pm
// decide its half of the day: a train at 6:05 stays in the morning, while dinner at 6:30 becomes
// 18:30. "Bus 7:10" has passed by 10:20 and moves to the 11th, and the price 6.50 must not be
// taken for a time.
test.each([
  ['Train 6:05 on Friday', 12, 6, 5],
  ['Friday taxi at 5:30', 12, 5, 30],
  ['Flight Friday 5:20', 12, 5, 20],
  ['Vet Friday 4.30', 12, 16, 30],
  ['Bus 7:10', 11, 7, 10],
  ['Dinner Friday 6:30', 12, 18, 30],
  ['Call Ann Friday at 5', 12, 17, 0],
  ['Pay 6.50 for lunch Friday at 6', 12, 18, 0],
  ['Call Ann today 6:05', 10, 18, 5], // 6:05 has passed
])('on a 24-hour clock, "%s" is on March %i at %i:%i', async (query, day, hours, minutes) => {
  const parse = await start();
  expect(await parse(query, 'GB', true)).toMatchObject({
    timestamp: new Date(2027, 2, day, hours, minutes).getTime(),
  });
});

// A day without a time gets 9:00, except today, where 9:00 is over at 10:20 and 12:00 is expected.
// A range yields its start.
test('returns the first future date in the text, in local time', async () => {
  const parse = await start();
  const cases = [
    ['Dentist tomorrow 5pm', 'US', 'tomorrow 5pm', new Date(2027, 2, 11, 17), 'hour'],
    ['Milk tomorrow', 'US', 'tomorrow', new Date(2027, 2, 11, 9), 'day'],
    ['Bins on Friday', 'US', 'on Friday', new Date(2027, 2, 12, 9), 'day'],
    ['Tea from 3 to 5 pm', 'US', 'from 3 to 5 pm', new Date(2027, 2, 10, 15), undefined],
    ['Missed yesterday & again 4/5', 'GB', '4/5', new Date(2027, 4, 4, 9), 'day'],
    ['Pay rent today', 'US', 'today', new Date(2027, 2, 10, 12), 'day'],
    ['Cena el viernes a las 15:00', 'US', 'el viernes a las 15:00', new Date(2027, 2, 12, 15), 'hour'],
  ] as const;
  for (const [query, region, querySlice, date, grain] of cases) {
    expect(await parse(query, region)).toMatchObject({ querySlice, timestamp: date.getTime(), grain });
  }
  // A date that is entirely in the past gives the same null as a text without one.
  expect(await parse('Pills today at 9am')).toBeNull();
  expect(await parse('Milk')).toBeNull();
});

test.each([
  ['Ann off 22-26 March', 22],
  ['Ann off 22nd to 26th March', 22],
  ['Ann off mon to weds', 15],
])('"%s" keeps its days in the title, because the reminder has only the first', async (query, day) => {
  const found = await (await start())(query, 'GB');
  expect(found).toMatchObject({ timestamp: new Date(2027, 2, day, 9).getTime(), grain: 'day' });
  expect(removeQuerySlice(query, found)).toBe(query);
});

test.each(SUPPORTED_LANGUAGE_CODES)(
  'understands dates and times as the application writes them in %s',
  async (code) => {
    const { findDates } = await import('../src/service/dates/findDates');
    const formatters = code === 'en' ? timeFormatters : (await languageImports(code)).timeFormatters;
    const now = new TZDate(NOW.getTime(), Intl.DateTimeFormat().resolvedOptions().timeZone);
    const [language = ''] = code.split('-');
    const wrong: string[] = [];
    for (const isMonthFirst of [true, false]) {
      for (const timeFormat of [
        UserSettingsRecordTimeFormat.CLOCK_12,
        UserSettingsRecordTimeFormat.CLOCK_24,
      ]) {
        const { dateShort, time } = createI18nMomentParams({
          formatters,
          dateFormat: UserSettingsRecordDateFormat[isMonthFirst ? 'MM_DD_YY' : 'DD_MM_YY'],
          timeFormat,
          weekStartDay: 1,
        });
        for (const hour of [7, 10, 14, 18, 22]) {
          // 6 May stays a valid date when day and month are swapped, so reading it in the wrong
          // order gives 5 June and fails.
          const date = new Date(2027, 4, 6, hour, 15);
          const written = moment(date).locale(code);
          const text = `${written.format(dateShort)} ${written.format(time)}`;
          const [item] = findDates(`Tea ${text}`, language, { now, isMonthFirst });
          // The match must cover the whole written text, not just its date. A missing item fails
          // the first comparison, so the later ones can read its fields.
          if (item?.body !== text || item.type !== 'value' || Date.parse(item.value) !== date.getTime())
            wrong.push(text);
        }
      }
    }
    expect(wrong).toEqual([]);
  },
);

test('uses the built-in API key until the keys in the remote configuration can be fetched', async () => {
  const parse = await start({ wit_ai_application_keys: JSON.stringify({ en: 'ENGLISH', de: 'GERMAN' }) });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Installed after `start`, so the configuration post is neither rejected nor counted. Just the
  // first request fails; later ones reach the service.
  const requests = vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));

  expect(await parse('Milk tomorrow')).not.toBeNull();
  await parse('Ich muss morgen unbedingt die Fenster putzen');
  await parse('Il faut absolument nettoyer les fenêtres demain');

  const keys = requests.mock.calls.map(([, init]) => new Headers(init?.headers).get('Authorization'));
  // The null entries are requests without a key: the one that fails, then the repeat before the
  // German query. French has no key of its own and falls back to the English one.
  expect(keys).toEqual([null, `Bearer ${'0'.repeat(32)}`, null, 'Bearer GERMAN', 'Bearer ENGLISH']);
});
