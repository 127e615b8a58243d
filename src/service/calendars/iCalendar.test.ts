import { expect, test } from 'vitest';
import { createSeries, listStarts } from './iCalendar';

const START = Date.parse('2024-01-01');
const END = Date.parse('2033-01-01');

test.each([
  // The clocks change on 31 March and 10 March 2024.
  ['2024-03-30T09:00:00', 'Europe/Berlin', 'FREQ=DAILY;COUNT=3', '03-30T08 03-31T07 04-01T07'],
  ['2024-03-09T09:00:00', 'America/New_York', 'FREQ=DAILY;COUNT=3', '03-09T14 03-10T13 03-11T13'],
  ['2024-03-30T09:30:00', 'Asia/Calcutta', 'FREQ=DAILY;COUNT=2', '03-30T04 03-31T04'],
  ['2024-04-06T09:00:00', 'Australia/Sydney', 'FREQ=DAILY;COUNT=2', '04-05T22 04-06T23'],
  ['2024-02-29T09:00:00', 'UTC', 'FREQ=YEARLY;COUNT=3', '02-29T09 02-29T09 02-29T09'],
  ['2024-01-31T09:00:00', 'UTC', 'FREQ=MONTHLY;COUNT=3', '01-31T09 03-31T09 05-31T09'],
])('%s in %s with %s starts at %s UTC', (dt, zone, rule, expected) => {
  const starts = listStarts(createSeries({ dt, zone }, [`RRULE:${rule}`]), START, END);
  expect(starts.map((time) => time.toJSDate().toISOString().slice(5, 13)).join(' ')).toBe(expected);
});

test('excluded days are left out, although others match no occurrence', () => {
  const lines = [
    'RRULE:FREQ=WEEKLY;COUNT=4',
    'EXDATE:20240102T090000Z,20240108T090000Z',
    'EXDATE:20240104T090000Z',
  ];
  const starts = listStarts(createSeries({ dt: '2024-01-01T09:00:00', zone: 'UTC' }, lines), START, END);
  expect(starts.map(({ day }) => day)).toEqual([1, 15, 22]);
});

test.each([
  ['FREQ=DAILY;INTERVAL=3', '2024-06-03 2024-06-06'],
  ['FREQ=WEEKLY;INTERVAL=2;BYDAY=MO,TH;WKST=MO', '2024-06-03 2024-06-06'],
  ['FREQ=WEEKLY;UNTIL=20240603T090000Z', '2024-06-03'],
  ['FREQ=MONTHLY;BYDAY=SA;BYSETPOS=1', '2024-06-01'],
])('%s has the same occurrences when years are skipped', (rule, expected) => {
  const series = createSeries({ dt: '2014-06-02T11:00:00', zone: 'Europe/Berlin' }, [`RRULE:${rule}`]);
  const [from, to] = [Date.parse('2024-06-01'), Date.parse('2024-06-08')];
  const all = listStarts(series, 0, to).filter((time) => time.toUnixTime() * 1000 >= from);
  const starts = listStarts(series, from, to).map(String);
  expect(starts.map((text) => text.slice(0, 10)).join(' ')).toBe(expected);
  expect(starts).toEqual(all.map(String));
});
