import type { Event, PatternedRecurrence, RecurrencePattern } from '@microsoft/microsoft-graph-types';
import { afterAll, beforeEach, expect, test } from 'vitest';
import { startService } from '../../startService';
import { authorizeCalendar } from '../../testing/authorizeCalendar';
import { TestDevice } from '../../testing/TestDevice';
import { addDays } from '../EventStore';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const PATH = '/outside/microsoft-graph/v1.0/me';
const ZONE = 'Europe/Brussels';

let token: string;
let calendarId: string;

async function connect(scope?: string): Promise<void> {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  const sam = await TestDevice.signIn(service.origin);
  const connection = await authorizeCalendar(service.origin, 'microsoft', scope);
  token = (await sam.post('/me/calendar_providers/connect', connection)).accessToken;
}
beforeEach(async () => {
  await connect();
  const { body } = await request('GET', '/calendars?top=999&$select=id,isDefaultCalendar');
  expect(Object.keys(body.value[0])).toEqual(['id', 'isDefaultCalendar']);
  calendarId = body.value[0].id;
});

async function request(method: string, path: string, body?: object) {
  const response = await fetch(path.startsWith('http') ? path : service.origin + PATH + path, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    ...(body && { body: JSON.stringify(body) }),
  });
  const text = await response.text();
  return { status: response.status, body: text ? JSON.parse(text) : null };
}

async function list(start: string, end: string, top = 999): Promise<Event[]> {
  const range = {
    startDateTime: `${start}T00:00:00.000Z`,
    endDateTime: `${end}T00:00:00.000Z`,
    top: String(top),
  };
  const events: Event[] = [];
  let next: string | undefined = `/calendars/${calendarId}/calendarView?${new URLSearchParams(range)}`;
  while (next) {
    const { body }: { body: { value: Event[]; '@odata.nextLink'?: string } } = await request('GET', next);
    expect(body.value.length).toBeLessThanOrEqual(top);
    events.push(...body.value);
    next = body['@odata.nextLink'];
  }
  return events;
}

const summarize = (events: readonly Event[]) =>
  events.map(({ start, subject }) => `${start?.dateTime?.slice(5, 16)} ${subject}`);

const createSeries = (recurrence: PatternedRecurrence): Event => ({
  subject: 'Firing',
  start: { dateTime: '2024-03-29T08:00:00.000Z', timeZone: ZONE },
  end: { dateTime: '2024-03-29T09:00:00.000Z', timeZone: ZONE },
  recurrence,
});

const DAILY: PatternedRecurrence = {
  pattern: { type: 'daily', interval: 1 },
  range: { type: 'numbered', numberOfOccurrences: 5, startDate: '2024-03-29', recurrenceTimeZone: ZONE },
};

test('a series keeps its hour when the clocks change, and its occurrences can be changed and deleted', async () => {
  const { body: created } = await request('POST', `/calendars/${calendarId}/events/`, createSeries(DAILY));
  const events = await list('2024-03-01', '2024-05-01', 2);
  expect(summarize(events)).toEqual([
    '03-29T08:00 Firing',
    '03-30T08:00 Firing',
    '03-31T07:00 Firing',
    '04-01T07:00 Firing',
    '04-02T07:00 Firing',
  ]);
  const [, second, third] = events;
  expect((await request('DELETE', `/events/${second?.id}`)).status).toBe(204);
  expect((await request('DELETE', `/events/${second?.id}`)).status).toBe(404);
  await request('PATCH', `/events/${third?.id}`, { ...third, subject: 'Third' });

  // Clients send back the whole series, with its times in UTC, to end it.
  const { body: series } = await request('GET', `/events/${created.id}`);
  const range = { ...DAILY.range, type: 'endDate', endDate: '2024-04-01' };
  await request('PATCH', `/events/${created.id}`, { ...series, recurrence: { ...series.recurrence, range } });
  expect(summarize(await list('2024-03-01', '2024-05-01'))).toEqual([
    '03-29T08:00 Firing',
    '03-31T07:00 Third',
    '04-01T07:00 Firing',
  ]);
});

test.each<[string, RecurrencePattern, string]>([
  ['weekly', { type: 'weekly', interval: 2, daysOfWeek: ['monday', 'friday'] }, '03-29 04-08 04-12'],
  [
    'on the last day of the month',
    { type: 'absoluteMonthly', interval: 1, dayOfMonth: 31 },
    '03-31 04-30 05-31',
  ],
  [
    'on the last Friday of the month',
    { type: 'relativeMonthly', interval: 1, daysOfWeek: ['friday'], index: 'last' },
    '03-29 04-26 05-31',
  ],
  ['yearly', { type: 'absoluteYearly', interval: 1, dayOfMonth: 29, month: 3 }, '03-29 03-29 03-29'],
])('repeats an event %s', async (_, pattern, expected) => {
  const range = { type: 'numbered', numberOfOccurrences: 3, startDate: '2024-03-29' } as const;
  const { status } = await request('POST', '/events/', createSeries({ pattern, range }));
  expect(status).toBe(201);
  const days = (await list('2024-03-01', '2026-06-01')).map(({ start }) => start?.dateTime?.slice(5, 10));
  expect(days.join(' ')).toBe(expected);
});

test('an all-day event is returned as midnight in UTC and must begin at midnight', async () => {
  const toTime = (dateTime: string) => ({ dateTime, timeZone: 'America/New_York' });
  const event = { subject: 'Fair', isAllDay: true, end: toTime('2024-05-05T00:00:00.000') };
  const { body } = await request('POST', '/events', { ...event, start: toTime('2024-05-03T00:00:00.000') });
  expect(
    [body.start, body.end].map(({ dateTime, timeZone }) => `${dateTime.slice(0, 19)} ${timeZone}`),
  ).toEqual(['2024-05-03T00:00:00 UTC', '2024-05-05T00:00:00 UTC']);
  expect((await request('POST', '/events', { ...event, start: toTime('2024-05-03T01:00:00') })).status).toBe(
    400,
  );
});

test('a repeated create request returns the event that the first one made', async () => {
  const event = { ...createSeries(DAILY), recurrence: null, transactionId: 'a' };
  const first = await request('POST', '/events', event);
  expect(await request('POST', '/events', event)).toEqual(first);
  expect((await request('POST', '/events', { ...event, subject: 'Other' })).status).toBe(400);
  expect(summarize(await list('2024-03-01', '2024-05-01'))).toEqual(['03-29T08:00 Firing']);
});

test('an invitation can be answered, but not by its organizer', async () => {
  const [yesterday = '', nextWeek = ''] = [-1, 7].map((days) => addDays(new Date().toISOString(), days));
  const events = await list(yesterday, nextWeek);
  const invitation = events.find(({ isOrganizer }) => !isOrganizer);
  expect(invitation?.responseStatus?.response).toBe('notResponded');
  expect((await request('POST', `/events/${invitation?.id}/tentativelyAccept`, {})).status).toBe(202);
  const { body } = await request('GET', `/events/${invitation?.id}`);
  expect(body.responseStatus.response).toBe('tentativelyAccepted');
  const own = events.find(({ isOrganizer }) => isOrganizer);
  expect((await request('POST', `/events/${own?.id}/accept`, {})).status).toBe(400);
});

test('a token without access to calendars is refused', async () => {
  await connect('User.Read');
  expect((await request('GET', '/calendars')).status).toBe(403);
  expect((await request('GET', '')).body.mail).toBe('sam@outlook.example');
});
