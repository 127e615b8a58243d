/*
 * Checks the due dates that repetition rules produce. Tables of worked examples run under several
 * machine time zones, because only the zone in the rule may affect the result. A further test
 * compares one jump from an old card to the present with a walk through the series step by step.
 * The last ones cover the memory of 29 February and the validation of rules.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { findFirstOccurrence, findNextOccurrence, Recurrence } from './recurrence';

/**
 * Parsing fills in defaults and throws for an invalid rule. The overrides come last, so they win.
 */
const createRule = (overrides: object) =>
  Recurrence.parse({
    type: 'daily',
    repeatEvery: 1,
    terminationType: null,
    timezone: 'Europe/Berlin',
    trigger: { type: 'card_due' },
    fieldsToDuplicate: {},
    createInSection: 'section',
    ...overrides,
  });

const yearly = { type: 'yearly' };
const tuesdays = { type: 'weekly', weekStartOn: 'mon', daysOfWeek: ['tue'] };
const mondaysAndFridays = { ...tuesdays, daysOfWeek: ['mon', 'fri'] };
/**
 * With weeks that start on Monday, Saturday and Sunday belong to the same week, so both are due
 * before a week is skipped.
 */
const everyOtherWeekend = { ...tuesdays, daysOfWeek: ['sat', 'sun'], repeatEvery: 2 };
const onDay = (dayOfMonth: number) => ({ type: 'monthly', repeatBy: { type: 'dayOfMonth', dayOfMonth } });
const onWeekday = (dayOfWeek: string, dayOfWeekIndex: number) => ({
  type: 'monthly',
  repeatBy: { type: 'dayOfWeek', dayOfWeek, dayOfWeekIndex },
});

/** Lists the next due dates, passing the rule from card to card as the service does. */
function listFollowing(dueDate: string, rule: Recurrence, count: number): (string | null)[] {
  if (count === 0) return [];
  // With `now` at 0 no date has passed yet, so none is skipped.
  const next = findNextOccurrence(dueDate, rule, 0);
  if (!next) return [null];
  // Parsing also proves that the rule meant for the next card is valid.
  return [next.dueDate, ...listFollowing(next.dueDate, Recurrence.parse(next.rule), count - 1)];
}

describe.each(['UTC', 'Asia/Tokyo', 'America/Los_Angeles'])('on a machine in %s', (machineZone) => {
  beforeEach(() => vi.stubEnv('TZ', machineZone));
  afterEach(() => vi.unstubAllEnvs());

  // A start that matches the rule is returned unchanged; otherwise the search moves forward. The
  // first Thursday of May 2024 is the 2nd, before the 10th, so the result is 6 June. The last row
  // gives null because the first Tuesday, 7 May, is after the end date.
  test.each([
    ['2024-05-01', {}, '2024-05-01'],
    ['2024-05-01', { timezone: 'America/New_York' }, '2024-05-01'],
    ['2024-05-01', tuesdays, '2024-05-07'],
    ['2024-05-07', tuesdays, '2024-05-07'],
    ['2024-05-10', onDay(5), '2024-06-05'],
    ['2024-05-10', onDay(-1), '2024-05-31'],
    ['2024-05-10', onWeekday('thu', 1), '2024-06-06'],
    ['2024-05-10', onWeekday('fri', -1), '2024-05-31'],
    // Midnight in Berlin is still the previous day in UTC.
    ['2024-05-06T22:00Z', tuesdays, '2024-05-06T22:00Z'],
    ['2024-05-06T21:00', tuesdays, '2024-05-07T21:00'],
    // The second 02:30 on the night the clocks go back.
    ['2024-10-27T01:30Z', {}, '2024-10-27T01:30Z'],
    ['2024-05-01', { ...tuesdays, terminationType: 'date', terminationDate: '2024-05-06' }, null],
  ])('the first occurrence on or after %s of %j is %s', (dueDate, overrides, expected) => {
    expect(findFirstOccurrence(dueDate, createRule(overrides))).toBe(expected);
  });

  // From Saturday 4 May, weeks starting on Monday allow Sunday the 5th. If weeks start on Sunday,
  // the 5th opens a new week, which is skipped, so the 12th follows. Two occurrences include the
  // current card, which leaves one more date and then null.
  test.each([
    ['2024-05-01', { repeatEvery: 3 }, ['2024-05-04']],
    ['2024-12-30', { timezone: 'America/New_York' }, ['2024-12-31', '2025-01-01']],
    ['2024-05-06', mondaysAndFridays, ['2024-05-10', '2024-05-13']],
    ['2024-05-06', { ...mondaysAndFridays, repeatEvery: 2 }, ['2024-05-10', '2024-05-20']],
    ['2024-05-04', everyOtherWeekend, ['2024-05-05', '2024-05-18']],
    ['2024-05-04', { ...everyOtherWeekend, weekStartOn: 'sun' }, ['2024-05-12', '2024-05-18']],
    ['2024-01-31', onDay(31), ['2024-02-29', '2024-03-31']],
    ['2024-05-10', onWeekday('fri', 2), ['2024-06-14']],
    ['2024-02-29', yearly, ['2025-02-28', '2026-02-28', '2027-02-28', '2028-02-29']],
    ['2027-02-28', yearly, ['2028-02-28']],
    // 09:00 stays 09:00 when the clocks go forward.
    ['2024-03-30T08:00Z', {}, ['2024-03-31T07:00Z']],
    // 02:30 does not exist on 31 March, so only that day's card is due at 03:30.
    ['2024-03-30T01:30Z', {}, ['2024-03-31T01:30Z', '2024-04-01T00:30Z', '2024-04-02T00:30Z']],
    // 02:30 occurs twice on 27 October.
    ['2024-10-26T00:30Z', {}, ['2024-10-27T00:30Z', '2024-10-28T01:30Z']],
    // Greenland skips from 23:00 to midnight, which moves the 23:30 card of 30 March to the next day.
    ['2024-03-30T01:30Z', { timezone: 'America/Nuuk' }, ['2024-03-31T01:30Z', '2024-04-01T00:30Z']],
    ['2024-05-01', { terminationType: 'occurrences', terminationOccurrences: 2 }, ['2024-05-02', null]],
    ['2024-05-01', { terminationType: 'date', terminationDate: '2024-05-02' }, ['2024-05-02', null]],
  ])('after %s, %j continues with %j', (dueDate, overrides, expected) => {
    expect(listFollowing(dueDate, createRule(overrides), expected.length)).toEqual(expected);
  });
});

test.each([
  ['2024-02-28T08:00Z', { repeatEvery: 3 }],
  ['2024-02-28', { ...everyOtherWeekend, daysOfWeek: ['mon', 'wed', 'sun'] }],
  ['2024-01-31', onDay(31)],
  ['2024-01-26T22:30Z', onWeekday('fri', -1)],
  ['2024-02-29', yearly],
])('a late series from %s with %j keeps to its dates', (start, overrides) => {
  const rule = createRule(overrides);
  // These rules have no end, so the list contains no null.
  const dueDates = listFollowing(start, rule, 300) as string[];
  for (let days = 0; days < 400; days++) {
    // Noon in UTC, when Berlin has the same calendar day. The UTC text below is therefore right
    // for dates without a time too.
    const now = Date.parse(start.slice(0, 10)) + days * 86_400_000 + 43_200_000;
    const nowText = new Date(now).toISOString().slice(0, start.length);
    // A date equal to the current day is already due, so only a later one counts.
    expect(findNextOccurrence(start, rule, now)?.dueDate).toBe(dueDates.find((date) => date > nowText));
  }
});

test('a series from 29 February keeps to its day when the user reschedules a card', () => {
  const { rule } = findNextOccurrence('2024-02-29', createRule(yearly), 0) ?? expect.unreachable();
  // The rule remembers day 29 from the first step, so the card's move to 10 March doesn't shift
  // the series. February 2026 has 28 days, hence the 28th.
  expect(listFollowing('2025-03-10', rule, 1)).toEqual(['2026-02-28']);
});

test('rejects day 0 of the month, which would repeat the same due date forever', () => {
  // Day 0 would mean the day before the first of the month: from 30 April, the step to May would
  // give 30 April again.
  expect(() => createRule(onDay(0))).toThrow();
});
