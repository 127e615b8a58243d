import { randomUUID } from 'node:crypto';
import { afterAll, beforeEach, expect, test } from 'vitest';
import { startService } from '../../startService';
import { TestDevice } from '../../testing/TestDevice';
import { addDays } from '../EventStore';
import type { BridgeEvent } from './BridgeEvent';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const PATH = '/icloud/nora%40icloud.example/calendars';
const today = addDays(new Date().toISOString(), 0);

const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

let nora: TestDevice;
let calendarPath: string;
beforeEach(async () => {
  await post('/__test/reset');
  nora = await TestDevice.signIn(service.origin, 'nora@example.com');
  const username = 'nora@icloud.example';
  const connection = { id: randomUUID(), name: username, username, password: 'sample' };
  await nora.post('/me/calendar_providers/connect_apple', connection);
  calendarPath = `${PATH}/${(await nora.request('GET', PATH)).body[0].id}`;
});

async function list(from = -7, to = 14): Promise<BridgeEvent[]> {
  const range = new URLSearchParams({ start: addDays(today, from), end: addDays(today, to) });
  return (await nora.request('GET', `${calendarPath}/events?${range}`)).body;
}

const getPath = ({ canonical_url, id }: BridgeEvent) =>
  `${calendarPath}/event?${new URLSearchParams({ event_url: canonical_url ?? '', event_id: id })}`;

test('a sample account has a series with a moved occurrence, and an invitation that can be answered', async () => {
  const events = await list();
  const lessons = events.filter(({ recurrence_master_id }) => recurrence_master_id === 'sample-swimming');
  expect(new Set(lessons.map(({ start }) => start.dt.slice(11, 16)))).toEqual(new Set(['16:30', '17:30']));

  const isInvitation = ({ attendees }: BridgeEvent) =>
    attendees?.some(({ self, status }) => self && status === 'NEEDS-ACTION');
  const invitation = events.find(isInvitation);
  const answer = { event_url: invitation?.canonical_url, status: 'ACCEPTED' };
  await nora.post(`${calendarPath}/event/invite_status`, answer);
  expect((await list()).some(isInvitation)).toBe(false);
});

test('an edit whose response was lost can be repeated', async () => {
  const [lesson] = await list(-1, 2);
  if (!lesson) throw new Error('There is no lesson today');
  await post('/__test/faults', { path: `${calendarPath}/event`, times: 1, drop: true });
  const edit = () => nora.post(getPath(lesson), { ...lesson, event_id: lesson.id, summary: 'Diving' });
  await expect(edit()).rejects.toThrow();
  await edit();
  expect((await list(-1, 2)).filter(({ summary }) => summary === 'Diving')).toHaveLength(1);
});

test.each([
  ['an unknown time zone', { start: { dt: `${today}T09:00:00.000`, timezone_id: 'Mars/Base' } }],
  ['an end before the start', { end: { dt: `${addDays(today, -1)}T09:00:00.000`, timezone_id: 'UTC' } }],
  ['an invalid rule', { rrule: 'FREQ=NEVER' }],
])('an event with %s is refused', async (_, invalid) => {
  const time = { dt: `${today}T09:00:00.000`, timezone_id: 'UTC' };
  const event = { id: randomUUID(), summary: 'x', start: time, end: time, ...invalid };
  expect((await nora.request('POST', `${calendarPath}/event`, event)).status).toBe(400);
});

test('only the user who connected an account can use it', async () => {
  const ben = await TestDevice.signIn(service.origin, 'ben@example.com');
  expect((await ben.request('GET', PATH)).status).toBe(404);
  expect((await fetch(service.origin + PATH)).status).toBe(401);
});
