import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { GoogleEvent } from '../google/CalendarGoogleRestAdapterFetcher';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import { EventOperations } from './EventOperations';

vi.mock('../accounts/calendarProviderRequests', () => ({
  fetchSyncHttpCalendarProviderToken: async () => ({ accessToken: 'renewed' }),
}));

beforeEach(() => void vi.stubEnv('VELMO_SERVICE_URL', 'http://127.0.0.1:4000'));

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

/** Behaves like Google, which still returns deleted events. The response to the first deletion is lost. */
function stubGoogle(series: GoogleEvent & { id: string }) {
  const events = new Map<string, GoogleEvent>([[series.id, series]]);
  let isResponseLost = true;
  vi.stubGlobal('fetch', async (url: URL | string, { method = 'GET', body = '{}' }: RequestInit) => {
    const { pathname, searchParams } = new URL(url);
    if (pathname.endsWith('/calendarList')) return Response.json({ items: [], nextSyncToken: 'token' });
    if (method === 'GET' && pathname.endsWith('/events')) return Response.json({ items: [] });
    const id = pathname.split('/').at(-1) ?? '';
    const event = events.get(id);
    const sent = JSON.parse(String(body)) as GoogleEvent;
    const updated = new Date().toISOString();
    if (method === 'POST') {
      if (searchParams.get('conferenceDataVersion') !== '1') delete sent.conferenceData;
      events.set(sent.id ?? '', { ...sent, status: 'confirmed', updated });
    } else if (method === 'PUT') {
      events.set(id, { ...sent, updated });
    } else if (method === 'DELETE') {
      if (event?.status === 'cancelled') return new Response(null, { status: 410 });
      events.set(id, { ...event, status: 'cancelled', updated });
      if (isResponseLost) {
        isResponseLost = false;
        throw new TypeError('Failed to fetch');
      }
    }
    return Response.json(events.get(id) ?? {});
  });
  return () => [...events.values()].filter(({ status }) => status !== 'cancelled');
}

test('a series that is changed from its first event on survives a lost response', async () => {
  const start = { dateTime: '2024-03-06T10:00:00.000Z', timeZone: 'UTC' };
  const end = { dateTime: '2024-03-06T11:00:00.000Z', timeZone: 'UTC' };
  const conferenceData = { conferenceId: 'abc-defg-hij' };
  const getEvents = stubGoogle({
    id: 'series',
    status: 'confirmed',
    updated: '2024-03-01T00:00:00.000Z',
    summary: 'Glaze review',
    recurrence: ['RRULE:FREQ=WEEKLY;BYDAY=WE'],
    start,
    end,
    conferenceData,
  });
  const occurrence = CalendarEventRecord.create({
    id: 'series_20240306T100000Z',
    recurrentId: 'series',
    isRecurrent: true,
    calendarId: 'c',
    startDateTime: start.dateTime,
    endDateTime: end.dateTime,
  });
  const operations = new EventOperations({ id: 'a', provider: 'google', name: 'a@b.example' }, '');
  await operations.updateFollowing(
    occurrence,
    {
      summary: 'Glaze talk',
      startDateTime: Date.parse(start.dateTime),
      endDateTime: Date.parse(end.dateTime),
    },
    { sendUpdates: 'none', conference: { record: null } },
    'mon',
  );
  expect(getEvents()).toMatchObject([{ summary: 'Glaze talk', conferenceData }]);
});

test('changes of an event that was moved by itself apply to the right part of its series', async () => {
  const weekly = {
    status: 'confirmed',
    updated: '2024-03-01T00:00:00.000Z',
    recurrence: ['RRULE:FREQ=WEEKLY;BYDAY=WE'],
    start: { dateTime: '2024-03-06T10:00:00.000Z', timeZone: 'UTC' },
    end: { dateTime: '2024-03-06T11:00:00.000Z', timeZone: 'UTC' },
  };
  const getEvents = stubGoogle({ id: 'series', ...weekly });
  // Moved from Wednesday at 10:00 to Friday at 15:00.
  const moved = CalendarEventRecord.create({
    id: 'series_20240313T100000Z',
    recurrentId: 'series',
    isRecurrent: true,
    calendarId: 'c',
    startDateTime: '2024-03-15T15:00:00.000Z',
    endDateTime: '2024-03-15T17:00:00.000Z',
    originalStartDateTime: '2024-03-13T10:00:00.000Z',
  });
  const operations = new EventOperations({ id: 'a', provider: 'google', name: 'a@b.example' }, '');
  const options = { sendUpdates: 'none', conference: { record: null } } as const;
  const times = {
    startDateTime: Date.parse(moved.startDateTime),
    endDateTime: Date.parse(moved.endDateTime),
  };
  await operations.updateSeries(moved, { summary: 'Glaze talk', isAllDay: false, ...times }, options, 'mon');
  expect(getEvents()).toMatchObject([{ ...weekly, updated: expect.any(String), summary: 'Glaze talk' }]);

  const getRemaining = stubGoogle({ id: 'series', ...weekly });
  await operations.deleteFollowing(moved, options);
  const until = /UNTIL=(\d{8})/.exec(getRemaining()[0]?.recurrence?.[0] ?? '')?.[1] ?? '';
  expect(until >= '20240306' && until < '20240313').toBe(true);
});

test.each([
  ['FREQ=DAILY;COUNT=3', '2024-03-07', 2],
  ['FREQ=WEEKLY;BYDAY=WE,FR;COUNT=5', '2024-03-13', 3],
  ['FREQ=WEEKLY;INTERVAL=2;BYDAY=WE;COUNT=4', '2024-04-03', 2],
  ['FREQ=MONTHLY;BYSETPOS=1;BYDAY=WE;COUNT=6', '2024-05-01', 4],
  ['FREQ=YEARLY;COUNT=3', '2026-03-06', 1],
])('a series with the rule %s that is changed from %s on goes on with %i events', async (rule, day, left) => {
  const getEvents = stubGoogle({
    id: 'series',
    status: 'confirmed',
    updated: '2024-03-01T00:00:00.000Z',
    recurrence: [`RRULE:${rule}`],
    start: { dateTime: '2024-03-06T10:00:00.000Z', timeZone: 'UTC' },
    end: { dateTime: '2024-03-06T11:00:00.000Z', timeZone: 'UTC' },
  });
  const occurrence = CalendarEventRecord.create({
    id: 'series_occurrence',
    recurrentId: 'series',
    isRecurrent: true,
    calendarId: 'c',
    startDateTime: `${day}T10:00:00.000Z`,
    endDateTime: `${day}T11:00:00.000Z`,
  });
  const operations = new EventOperations({ id: 'a', provider: 'google', name: 'a@b.example' }, '');
  await operations.updateFollowing(
    occurrence,
    { startDateTime: Date.parse(`${day}T12:00:00.000Z`), endDateTime: Date.parse(`${day}T13:00:00.000Z`) },
    { sendUpdates: 'none', conference: { record: null } },
    'mon',
  );
  const rules = getEvents().map(({ recurrence }) => recurrence?.[0]);
  expect(rules.filter((line) => line?.includes(`COUNT=${left}`))).toHaveLength(1);
  expect(rules.filter((line) => line?.includes('UNTIL='))).toHaveLength(1);
});

test('a discarded event is deleted although its creation arrives only after the first look for it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const getEvents = stubGoogle({ id: 'other', status: 'confirmed' });
  const operations = new EventOperations({ id: 'a', provider: 'google', name: 'a@b.example' }, '');
  const startDateTime = Date.parse('2024-03-06T10:00:00.000Z');
  const payload = {
    calendarId: 'c',
    summary: 'Lunch',
    description: '',
    location: '',
    attendees: [],
    isAllDay: false,
    startDateTime,
    endDateTime: startDateTime + 3_600_000,
    recurrence: null,
  };
  const id = crypto.randomUUID();
  void operations.deleteCreated([payload], 'none', id);
  await vi.advanceTimersByTimeAsync(1000);
  await operations.create(payload, { sendUpdates: 'none', conference: { record: null } }, id);
  expect(getEvents()).toHaveLength(2);
  const countLater = async () => {
    await vi.advanceTimersByTimeAsync(10_000);
    return getEvents().length;
  };
  await expect.poll(countLater).toBe(1);
});
