import ICAL from 'ical.js';
import { tzlib_get_ical_block } from 'timezones-ical-library';
import { afterEach, expect, test, vi } from 'vitest';
import { uiToGoogleMapper } from '../google/uiToGoogleMapper';
import type { EventFormPayload } from '../records/EventFormPayload';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { calendarGoogleRecurrenceMapper } from './calendarGoogleRecurrenceMapper';

const ZONES = ['America/Los_Angeles', 'Europe/Berlin', 'Asia/Kolkata', 'Pacific/Auckland'];

afterEach(() => vi.unstubAllEnvs());

function getZone(name: string) {
  const [block = ''] = tzlib_get_ical_block(name);
  return new ICAL.Timezone({ component: new ICAL.Component(ICAL.parse(block) as never), tzid: name });
}

/** Returns the starts of the first occurrences as local times, expanded by an independent library. */
function expand(event: gapi.client.calendar.Event, zone: string, limit = 8): string[] {
  const { date, dateTime = '' } = event.start ?? {};
  const start = date
    ? ICAL.Time.fromDateString(date)
    : ICAL.Time.fromJSDate(new Date(dateTime), true).convertToZone(getZone(zone));
  const rule = event.recurrence?.[0]?.replace('RRULE:', '') ?? '';
  const iterator = ICAL.Recur.fromString(rule).iterator(start);
  const found: string[] = [];
  for (let next = iterator.next(); next && found.length < limit; next = iterator.next()) {
    found.push(next.toString().slice(5, 16));
  }
  return found;
}

function createPayload(
  start: string,
  recurrence: Omit<CalendarEventRecurrence, 'timezone'>,
  zone: string,
): EventFormPayload {
  const isAllDay = !start.includes('T');
  const startDateTime = new Date(isAllDay ? `${start}T00:00` : start).getTime();
  return {
    summary: '',
    description: '',
    location: '',
    attendees: [],
    isAllDay,
    startDateTime,
    endDateTime: startDateTime + (isAllDay ? 0 : 3_600_000),
    recurrence: { ...recurrence, timezone: zone } as CalendarEventRecurrence,
  };
}

// The series cross a change of clocks in every zone that has one.
const weekly = { type: 'weekly', weekStartOn: 'mon', daysOfWeek: ['wed'], repeatEvery: 1 } as const;
const until = { terminationType: 'date', terminationDate: '2024-11-06' } as const;
const times = (count: number) => ({ terminationType: 'occurrences', terminationOccurrences: count }) as const;

test.each([
  [
    'a late weekly event',
    '2024-10-16T23:30',
    { ...weekly, ...until },
    '10-16T23:30 10-23T23:30 10-30T23:30 11-06T23:30',
  ],
  [
    'an early weekly event',
    '2024-10-23T00:15',
    { ...weekly, ...until },
    '10-23T00:15 10-30T00:15 11-06T00:15',
  ],
  ['an all-day weekly event', '2024-10-23', { ...weekly, ...until }, '10-23 10-30 11-06'],
  [
    'the last Friday of every second month',
    '2024-09-27T09:00',
    {
      type: 'monthly',
      repeatEvery: 2,
      repeatBy: { type: 'dayOfWeek', dayOfWeek: 'fri', dayOfWeekIndex: -1 },
      ...times(3),
    },
    '09-27T09:00 11-29T09:00 01-31T09:00',
  ],
  [
    'the last day of the month',
    '2024-01-31T09:00',
    { type: 'monthly', repeatEvery: 1, repeatBy: { type: 'dayOfMonth', dayOfMonth: -1 }, ...times(3) },
    '01-31T09:00 02-29T09:00 03-31T09:00',
  ],
  ['every year', '2024-03-10', { type: 'yearly', repeatEvery: 1, ...times(2) }, '03-10 03-10'],
  [
    'every third day',
    '2024-10-25T08:00',
    { type: 'daily', repeatEvery: 3, ...times(4) },
    '10-25T08:00 10-28T08:00 10-31T08:00 11-03T08:00',
  ],
] as const)('%s has the intended occurrences and reads back in every zone', (_, start, rule, expected) => {
  for (const zone of ZONES) {
    vi.stubEnv('TZ', zone);
    const payload = createPayload(start, rule as Omit<CalendarEventRecurrence, 'timezone'>, zone);
    const event = uiToGoogleMapper.fromCreationPayload(payload);
    expect([zone, ...expand(event, zone)]).toEqual([zone, ...expected.split(' ')]);

    // The rule must survive on a computer in another zone too.
    vi.stubEnv('TZ', 'Pacific/Honolulu');
    const read = calendarGoogleRecurrenceMapper.mapGoogleToRecurrence({
      recurrence: event.recurrence,
      timezone: zone,
      weekStartOn: 'mon',
      startDate: start,
    });
    expect(read).toEqual({ recurrence: payload.recurrence, isPotentiallyIncomplete: false });
  }
});

test.each(['2024-10-16T20:00', '2024-10-16'])(
  'splitting the series of %s neither repeats nor drops an occurrence',
  (start) => {
    for (const zone of ZONES) {
      vi.stubEnv('TZ', zone);
      const payload = createPayload(start, { ...weekly, ...until } as never, zone);
      const series = { id: 'a', ...uiToGoogleMapper.fromCreationPayload(payload) };
      const time = start.slice(10);
      const startDateTime = new Date(time ? `2024-10-30${time}` : '2024-10-30T00:00').getTime();
      const update = { startDateTime, endDateTime: startDateTime };
      const { updatedEvent, newEvent } = uiToGoogleMapper.fromThisAndTheFollowing(series, update);
      const days = [updatedEvent, newEvent].map((event) =>
        expand(event, zone).map((text) => text.slice(0, 5)),
      );
      expect([zone, days]).toEqual([
        zone,
        [
          ['10-16', '10-23'],
          ['10-30', '11-06'],
        ],
      ]);
    }
  },
);

test('a change of all events keeps the time of a series from another zone across clock changes', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // 09:00 in New York. On 20 March only America has changed its clocks, so the user sees 14:00, not 15:00.
  const series = {
    start: { dateTime: '2024-01-10T14:00:00Z', timeZone: 'America/New_York' },
    end: { dateTime: '2024-01-10T15:00:00Z', timeZone: 'America/New_York' },
    recurrence: ['RRULE:FREQ=WEEKLY'],
  };
  const occurrence = Date.parse('2024-03-20T13:00:00Z');
  const update = { startDateTime: occurrence, endDateTime: occurrence + 3_600_000, summary: 'New title' };
  expect(uiToGoogleMapper.fromAllEvents(series, update)).toMatchObject({
    summary: 'New title',
    start: { dateTime: '2024-01-10T14:00:00.000Z', timeZone: 'America/New_York' },
    end: { dateTime: '2024-01-10T15:00:00.000Z', timeZone: 'America/New_York' },
  });
});

test.each([
  ['UTC', 'America/Los_Angeles'],
  ['America/New_York', 'America/New_York'],
])('a new rule for an event in the zone %s has the days that the user chose', (own, expectedZone) => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  // Monday at 18:00 for the user, which is Tuesday in UTC.
  const startDateTime = Date.parse('2024-10-15T01:00:00Z');
  const event = {
    start: { dateTime: '2024-10-15T01:00:00Z', timeZone: own },
    end: { dateTime: '2024-10-15T02:00:00Z', timeZone: own },
    recurrence: ['RRULE:FREQ=DAILY', 'EXDATE:20241022T010000Z'],
  };
  const recurrence: CalendarEventRecurrence = {
    ...weekly,
    daysOfWeek: ['mon'],
    terminationType: 'date',
    terminationDate: '2024-10-28',
    timezone: 'America/Los_Angeles',
  };
  const update = { startDateTime, endDateTime: startDateTime + 3_600_000, recurrence };
  const changed = uiToGoogleMapper.applyUpdateToApiEvent(event, update);
  expect(changed.start?.timeZone).toBe(expectedZone);
  expect(expand(changed, expectedZone).map((text) => text.slice(0, 5))).toEqual(['10-14', '10-21', '10-28']);
  // A day that was cancelled stays cancelled, and the last day is read as it was chosen.
  expect(changed.recurrence?.slice(1)).toEqual(['EXDATE:20241022T010000Z']);
  const read = calendarGoogleRecurrenceMapper.mapGoogleToRecurrence({
    recurrence: changed.recurrence,
    timezone: expectedZone,
    weekStartOn: 'mon',
    startDate: '2024-10-15T01:00:00Z',
  });
  expect(read.recurrence?.terminationDate).toBe('2024-10-28');
});

const UNREADABLE = { recurrence: null, isPotentiallyIncomplete: true };
const monthly = (repeatBy: object) => ({
  recurrence: { type: 'monthly', repeatBy },
  isPotentiallyIncomplete: false,
});
const onWeekday = (dayOfWeek: string, dayOfWeekIndex: number) =>
  monthly({ type: 'dayOfWeek', dayOfWeek, dayOfWeekIndex });

test.each<[lines: string[], expected: object]>([
  [['FREQ=MONTHLY;BYDAY=2TU'], onWeekday('tue', 2)],
  [['FREQ=MONTHLY;BYSETPOS=2;BYDAY=TU'], onWeekday('tue', 2)],
  [['FREQ=MONTHLY;BYDAY=-1FR'], onWeekday('fri', -1)],
  [['FREQ=MONTHLY'], monthly({ type: 'dayOfMonth', dayOfMonth: 8 })],
  [['FREQ=MONTHLY;BYMONTHDAY=-1'], monthly({ type: 'dayOfMonth', dayOfMonth: -1 })],
  [['FREQ=DAILY;BYDAY=MO,TU'], { recurrence: { type: 'weekly', daysOfWeek: ['mon', 'tue'] } }],
  // The order of the lines has no meaning.
  [
    ['EXDATE:20241015T090000Z', 'FREQ=DAILY'],
    { recurrence: { type: 'daily' }, isPotentiallyIncomplete: false },
  ],
  [[], { recurrence: null, isPotentiallyIncomplete: false }],
  [['FREQ=YEARLY;BYMONTH=11;BYDAY=4TH'], { recurrence: { type: 'yearly' }, isPotentiallyIncomplete: true }],
  [['FREQ=MONTHLY;BYDAY=TU'], UNREADABLE],
  [['FREQ=MONTHLY;BYDAY=5TU'], UNREADABLE],
  [['FREQ=MONTHLY;BYDAY=1MO,3MO'], UNREADABLE],
  [['FREQ=MONTHLY;BYDAY=MO,TU,WE,TH,FR;BYSETPOS=-1'], UNREADABLE],
  [['FREQ=MONTHLY;BYMONTHDAY=1,15'], UNREADABLE],
  [['FREQ=MONTHLY;BYMONTHDAY=13;BYDAY=FR'], UNREADABLE],
  [['FREQ=WEEKLY;BYDAY=MO;BYMONTH=1,2'], UNREADABLE],
  [['FREQ=HOURLY'], UNREADABLE],
  [['RDATE:20241015T090000Z'], UNREADABLE],
])('the rule %j of another program is read completely, or reported as unreadable', (lines, expected) => {
  const read = calendarGoogleRecurrenceMapper.mapGoogleToRecurrence({
    recurrence: lines.map((line) => line.replace(/^FREQ/, 'RRULE:FREQ')),
    timezone: 'Europe/Berlin',
    weekStartOn: 'mon',
    startDate: '2024-10-08T09:00:00+02:00',
  });
  expect(read).toMatchObject(expected);
});
