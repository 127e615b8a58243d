import { afterAll, beforeEach, expect, test } from 'vitest';
import { startService } from '../../startService';
import { authorizeCalendar } from '../../testing/authorizeCalendar';
import { TestDevice } from '../../testing/TestDevice';
import type { GoogleEvent } from './GoogleCalendars';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const CALENDAR = '/outside/google/calendar/v3/calendars/sam%40google.example/events';
const HOLIDAYS = encodeURIComponent('en.be#holiday@group.v.calendar.google.example');
const ZONE = 'Europe/Brussels';

let token: string;

async function connect(scope?: string): Promise<void> {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  const sam = await TestDevice.signIn(service.origin);
  const connection = await authorizeCalendar(service.origin, 'google', scope);
  token = (await sam.post('/me/calendar_providers/connect', connection)).accessToken;
}
beforeEach(() => connect());

async function request(method: string, path: string, body?: object, headers: Record<string, string> = {}) {
  const response = await fetch(service.origin + path, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json', ...headers },
    ...(body && { body: JSON.stringify(body) }),
  });
  const text = await response.text();
  return { status: response.status, body: text ? JSON.parse(text) : null };
}

async function list(start: string, end: string): Promise<GoogleEvent[]> {
  const query = new URLSearchParams({
    singleEvents: 'true',
    orderBy: 'startTime',
    timeMin: `${start}T00:00:00Z`,
    timeMax: `${end}T00:00:00Z`,
  });
  return (await request('GET', `${CALENDAR}?${query}`)).body.items;
}

const toTime = (dateTime: string) => ({ dateTime, timeZone: ZONE });
const summarize = (events: readonly GoogleEvent[]) =>
  events.map(({ start, summary }) => `${(start?.dateTime ?? start?.date)?.slice(5)} ${summary}`);

const SERIES: GoogleEvent = {
  id: 'firing1',
  summary: 'Firing',
  start: toTime('2024-03-29T09:00:00'),
  end: toTime('2024-03-29T10:00:00'),
  recurrence: ['RRULE:FREQ=DAILY;COUNT=5', 'EXDATE;TZID=Europe/Brussels:20240330T090000'],
};

test('a series keeps its hour when the clocks change, and its occurrences can be changed and deleted', async () => {
  await request('POST', CALENDAR, SERIES);
  const events = await list('2024-03-01', '2024-05-01');
  expect(summarize(events)).toEqual([
    '03-29T09:00:00+01:00 Firing',
    '03-31T09:00:00+02:00 Firing',
    '04-01T09:00:00+02:00 Firing',
    '04-02T09:00:00+02:00 Firing',
  ]);
  const [, second, third, fourth] = events;
  await request('DELETE', `${CALENDAR}/${second?.id}`);
  expect((await request('DELETE', `${CALENDAR}/${second?.id}`)).status).toBe(410);
  await request('PUT', `${CALENDAR}/${third?.id}`, { ...third, summary: 'Third' });
  const late = { start: toTime('2024-04-03T18:00:00'), end: toTime('2024-04-03T19:00:00') };
  await request('PATCH', `${CALENDAR}/${fourth?.id}`, { summary: 'Late', ...late });

  // The changed occurrences follow the series to another hour.
  const { body: master } = await request('GET', `${CALENDAR}/${third?.recurringEventId}`);
  expect(master.recurrence).toEqual(SERIES.recurrence);
  const afternoon = { start: toTime('2024-03-29T14:00:00'), end: toTime('2024-03-29T15:00:00') };
  const recurrence = ['RRULE:FREQ=DAILY;COUNT=5'];
  await request('PUT', `${CALENDAR}/firing1`, { ...master, ...afternoon, recurrence });
  expect(summarize(await list('2024-03-01', '2024-05-01'))).toEqual([
    '03-29T14:00:00+01:00 Firing',
    '03-30T14:00:00+01:00 Firing',
    '04-01T14:00:00+02:00 Third',
    '04-03T18:00:00+02:00 Late',
  ]);

  // A client ends the series when the user changes "this and the following events".
  const ended = { recurrence: ['RRULE:FREQ=DAILY;UNTIL=20240331T215959Z'] };
  await request('PATCH', `${CALENDAR}/firing1`, ended);
  expect(summarize(await list('2024-03-30', '2024-05-01'))).toEqual(['03-30T14:00:00+01:00 Firing']);
  const { body: ending } = await request('GET', `${CALENDAR}/firing1`);
  await request('PUT', `${CALENDAR}/firing1`, { ...ending, summary: 'Single', recurrence: undefined });
  expect(summarize(await list('2024-03-01', '2024-05-01'))).toEqual(['03-29T14:00:00+01:00 Single']);
  await request('DELETE', `${CALENDAR}/firing1`);
  expect(await list('2024-03-01', '2024-05-01')).toEqual([]);
});

test('an all-day event is found on each of its days', async () => {
  await request('POST', CALENDAR, {
    summary: 'Fair',
    start: { date: '2024-05-03' },
    end: { date: '2024-05-05' },
  });
  const days = ['2024-05-02', '2024-05-03', '2024-05-04', '2024-05-05', '2024-05-06'];
  const counts = [];
  // Days begin and end in the time zone of the calendar, which is this computer's.
  for (const day of days) {
    const noon = {
      timeMin: new Date(`${day}T12:00`).toISOString(),
      timeMax: new Date(`${day}T12:01`).toISOString(),
    };
    const query = new URLSearchParams({ singleEvents: 'true', ...noon });
    counts.push((await request('GET', `${CALENDAR}?${query}`)).body.items.length);
  }
  expect(counts).toEqual([0, 1, 1, 0, 0]);
});

test('long lists have several pages', async () => {
  await request('POST', CALENDAR, SERIES);
  const range = 'singleEvents=true&timeMin=2024-03-01T00:00:00Z&timeMax=2024-05-01T00:00:00Z&maxResults=3';
  const { body: first } = await request('GET', `${CALENDAR}?${range}`);
  const { body: last } = await request('GET', `${CALENDAR}?${range}&pageToken=${first.nextPageToken}`);
  expect([first.items.length, last.items.length, last.nextPageToken]).toEqual([3, 1, undefined]);
});

test('a conference is created only for clients that know them', async () => {
  const conferenceData = {
    createRequest: { requestId: 'a', conferenceSolutionKey: { type: 'hangoutsMeet' } },
  };
  const event = { ...SERIES, conferenceData };
  expect((await request('POST', CALENDAR, event)).body.conferenceData).toBeUndefined();
  const { body } = await request('PUT', `${CALENDAR}/firing1?conferenceDataVersion=1`, event);
  expect(body.conferenceData.entryPoints).toMatchObject([{ entryPointType: 'video' }]);
  const { conferenceData: _, ...withoutConference } = body;
  const { body: later } = await request('PUT', `${CALENDAR}/firing1`, withoutConference);
  expect(later.conferenceData).toEqual(body.conferenceData);
});

test.each<[string, string, string, object | undefined, number]>([
  ['a used ID', 'POST', CALENDAR, SERIES, 409],
  ['an old version', 'PATCH', `${CALENDAR}/firing1`, { summary: 'New' }, 412],
  ['an unknown event', 'GET', `${CALENDAR}/firing2`, undefined, 404],
  ['an invalid rule', 'PATCH', `${CALENDAR}/firing1`, { recurrence: ['RRULE:FREQ=NEVER'] }, 400],
  ['a read-only calendar', 'POST', CALENDAR.replace('sam%40google.example', HOLIDAYS), SERIES, 403],
  [
    'an old sync token',
    'GET',
    '/outside/google/calendar/v3/users/me/calendarList?syncToken=old',
    undefined,
    410,
  ],
])('%s is refused', async (_, method, path, body, status) => {
  const { body: created } = await request('POST', CALENDAR, SERIES);
  await request('PATCH', `${CALENDAR}/firing1`, { summary: 'Newer' });
  const headers: Record<string, string> = status === 412 ? { 'If-Match': created.etag } : {};
  expect((await request(method, path, body, headers)).status).toBe(status);
  expect(summarize(await list('2024-03-29', '2024-03-30'))).toEqual(['03-29T09:00:00+01:00 Newer']);
});

test('a token without access to calendars names the reason', async () => {
  await connect('email');
  expect(await request('GET', '/outside/google/calendar/v3/users/me/calendarList')).toMatchObject({
    status: 403,
    body: { error: { details: [{ reason: 'ACCESS_TOKEN_SCOPE_INSUFFICIENT' }] } },
  });
  expect(
    (await request('GET', '/outside/google-people/v1/people/me?personFields=emailAddresses')).body,
  ).toMatchObject({
    emailAddresses: [{ value: 'sam@google.example' }],
  });
});

test('guests are found in the contacts, the directory and earlier messages', async () => {
  const scopes = ['contacts', 'contacts.other', 'directory'].map(
    (name) => `https://www.googleapis.com/auth/${name}.readonly`,
  );
  await connect(scopes.join(' '));
  const people = '/outside/google-people/v1';
  const { body: first } = await request(
    'GET',
    `${people}/people/me/connections?personFields=names&pageSize=1`,
  );
  expect(first).toMatchObject({ connections: [{ names: [{}] }], nextPageToken: expect.any(String) });
  const sources = 'sources=DIRECTORY_SOURCE_TYPE_DOMAIN_PROFILE&sources=DIRECTORY_SOURCE_TYPE_DOMAIN_CONTACT';
  const { body: directory } = await request(
    'GET',
    `${people}/people:listDirectoryPeople?readMask=names&${sources}`,
  );
  expect(directory).toMatchObject({ people: [{ emailAddresses: [{ value: 'ilse@example.com' }] }] });
  const { body: found } = await request('GET', `${people}/otherContacts:search?query=tom&readMask=names`);
  expect(found).toMatchObject({ results: [{ person: { names: [{ displayName: 'Tomasz Krol' }] } }] });
});
