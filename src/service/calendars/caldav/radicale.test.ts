import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { findRadicale } from '../../../../scripts/testCalDav.js';
import { type RunningService, startService } from '../../startService';
import { RadicaleServer } from '../../testing/RadicaleServer';
import { TestDevice } from '../../testing/TestDevice';
import type { BridgeEvent } from './BridgeEvent';

const program = findRadicale();

/** A weekly meeting in another time zone whose second occurrence has moved, written by another program. */
const SERIES = `BEGIN:VCALENDAR
VERSION:2.0
PRODID:-//Another program//EN
BEGIN:VEVENT
UID:series
DTSTAMP:20240101T000000Z
DTSTART;TZID=America/New_York:20240304T090000
DTEND;TZID=America/New_York:20240304T100000
RRULE:FREQ=WEEKLY;BYDAY=MO;COUNT=5
SUMMARY:Call & notes <draft>
X-OTHER-PROGRAM:keep me
END:VEVENT
BEGIN:VEVENT
UID:series
RECURRENCE-ID;TZID=America/New_York:20240311T090000
DTSTAMP:20240101T000000Z
DTSTART;TZID=America/New_York:20240312T110000
DTEND;TZID=America/New_York:20240312T120000
SUMMARY:Moved call
END:VEVENT
END:VCALENDAR
`.replaceAll('\n', '\r\n');

const INVITATION = `BEGIN:VCALENDAR
VERSION:2.0
PRODID:-//Another program//EN
BEGIN:VEVENT
UID:invitation
DTSTAMP:20240101T000000Z
DTSTART:20240305T100000Z
DTEND:20240305T110000Z
SUMMARY:Opening
ORGANIZER;CN=Tomasz:mailto:tomasz@example.com
ATTENDEE;CN=Nora;PARTSTAT=NEEDS-ACTION;RSVP=TRUE:mailto:NORA@example.com
ATTENDEE;CN=Ilse;PARTSTAT=ACCEPTED;X-NUM-GUESTS=1:mailto:ilse@example.com
END:VEVENT
END:VCALENDAR
`.replaceAll('\n', '\r\n');

describe.skipIf(!program)('with a real CalDAV server', () => {
  let radicale: RadicaleServer;
  let service: RunningService;
  let nora: TestDevice;
  let home: string;
  let calendarPath: string;

  beforeAll(async () => {
    radicale = await RadicaleServer.start(program as string);
    await radicale.addCalendar('work', 'Work', 2);
    home = await radicale.addCalendar('home', 'Home', 1);
    service = await startService({ hasTestControls: true, settings: { calDavUrl: radicale.url } });
    nora = await TestDevice.signIn(service.origin, 'nora@example.com');
    const { username, password } = radicale;
    const connection = { id: randomUUID(), name: 'iCloud', username, password };
    await nora.post('/me/calendar_providers/connect_apple', connection);
    const basePath = `/icloud/${encodeURIComponent(username)}/calendars`;
    const { body: calendars } = await nora.request('GET', basePath);
    calendars.sort((a: { order: string }, b: { order: string }) => Number(a.order) - Number(b.order));
    expect(calendars).toEqual([
      { id: expect.stringMatching(/^[A-Za-z0-9-]+$/), name: 'Home', color: '#FF2968', order: '1' },
      { id: expect.stringMatching(/^[A-Za-z0-9-]+$/), name: 'Work', color: '#FF2968', order: '2' },
    ]);
    calendarPath = `${basePath}/${calendars[0].id}`;
  });

  afterAll(async () => {
    await service.close();
    await radicale.stop();
  });

  async function list(start: string, end: string): Promise<BridgeEvent[]> {
    const { status, body } = await nora.request('GET', `${calendarPath}/events?start=${start}&end=${end}`);
    expect(status).toBe(200);
    return body.sort((a: BridgeEvent, b: BridgeEvent) => a.start.dt.localeCompare(b.start.dt));
  }

  const getEventPath = ({ canonical_url, id }: BridgeEvent) =>
    `${calendarPath}/event?${new URLSearchParams({ event_url: canonical_url ?? '', event_id: id })}`;
  const save = (event: BridgeEvent) => nora.post(getEventPath(event), { ...event, event_id: event.id });

  test('shows a series with its moved occurrence and changes one occurrence, keeping unknown properties', async () => {
    await radicale.request('PUT', `${home}series.ics`, SERIES);
    const events = await list('2024-03-01', '2024-04-30');
    expect(events.map(({ start, summary }) => [start.dt.slice(5, 16), summary])).toEqual([
      ['03-04T09:00', 'Call & notes <draft>'],
      ['03-12T11:00', 'Moved call'],
      ['03-18T09:00', 'Call & notes <draft>'],
      ['03-25T09:00', 'Call & notes <draft>'],
      ['04-01T09:00', 'Call & notes <draft>'],
    ]);
    expect(events[0]).toMatchObject({
      start: { timezone_id: 'America/New_York' },
      recurrence_master_id: 'series',
      canonical_url: `${home}series.ics`,
    });

    const [, , third, fourth] = events as [BridgeEvent, BridgeEvent, BridgeEvent, BridgeEvent];
    await save({ ...third, summary: 'Only this one' });
    await nora.request('DELETE', getEventPath(fourth));
    expect((await list('2024-03-15', '2024-04-30')).map(({ summary }) => summary)).toEqual([
      'Only this one',
      'Call & notes <draft>',
    ]);
    const text = await radicale.request('GET', `${home}series.ics`);
    expect(text).toContain('EXDATE;TZID=America/New_York:20240325T090000');
    expect(text).toContain('RECURRENCE-ID;TZID=America/New_York:20240318T090000');
    expect(text).toContain('X-OTHER-PROGRAM:keep me');
  });

  const createEvent = (overrides: Partial<BridgeEvent>): BridgeEvent => ({
    id: randomUUID(),
    summary: 'Firing',
    description: 'Cone 6, slowly; "no peeking"\nuntil Friday',
    start: { dt: '2024-05-06T09:30:00.000', timezone_id: 'Europe/Brussels' },
    end: { dt: '2024-05-06T10:30:00.000', timezone_id: 'Europe/Brussels' },
    is_all_day: false,
    attendees: [],
    ...overrides,
  });

  test('a repeated create request makes one event', async () => {
    const event = createEvent({ location: 'Kiln 1, shed' });
    await nora.post(`${calendarPath}/event`, event);
    await nora.post(`${calendarPath}/event`, event);
    const canonical_url = `${home}${event.id}.ics`;
    expect(await list('2024-05-06', '2024-05-07')).toEqual([{ ...event, canonical_url }]);
    const text = await radicale.request('GET', canonical_url);
    expect(text).toContain('DTSTART;TZID=Europe/Brussels:20240506T093000');
    expect(text).toContain('BEGIN:VTIMEZONE');

    const [read] = (await nora.request('GET', getEventPath({ ...event, canonical_url }))).body;
    expect(read).toEqual({ ...event, canonical_url });
    await nora.request('DELETE', getEventPath(read));
    expect((await nora.request('DELETE', getEventPath(read))).status).toBe(200);
    expect(await list('2024-05-06', '2024-05-07')).toEqual([]);
  });

  test('an all-day event ends on the day before its end', async () => {
    const start = { dt: '2024-06-03', timezone_id: 'Europe/Brussels' };
    const end = { dt: '2024-06-05', timezone_id: 'Europe/Brussels' };
    const event = createEvent({
      start,
      end,
      is_all_day: true,
      rrule: 'FREQ=WEEKLY;BYDAY=MO;UNTIL=20240610T000000Z',
    });
    await nora.post(`${calendarPath}/event`, event);
    const days = async (from: string, to: string) => (await list(from, to)).map((found) => found.start.dt);
    expect(await days('2024-06-04', '2024-06-05')).toEqual(['2024-06-03']);
    expect(await days('2024-06-05', '2024-06-06')).toEqual([]);
    expect(await days('2024-06-01', '2024-07-01')).toEqual(['2024-06-03', '2024-06-10']);
    expect(await radicale.request('GET', `${home}${event.id}.ics`)).toContain('UNTIL=20240610\r\n');
  });

  test('when a series moves or ends, its deleted and changed occurrences follow', async () => {
    const event = createEvent({
      start: { dt: '2024-09-02T09:00:00.000', timezone_id: 'Europe/Brussels' },
      end: { dt: '2024-09-02T10:00:00.000', timezone_id: 'Europe/Brussels' },
      rrule: 'FREQ=DAILY;COUNT=5',
    });
    await nora.post(`${calendarPath}/event`, event);
    const [, second, third, , fifth] = (await list('2024-09-01', '2024-10-01')) as BridgeEvent[];
    if (!second || !third || !fifth) throw new Error('The series is incomplete');
    await nora.request('DELETE', getEventPath(second));
    await save({ ...third, summary: 'Third' });
    const toEleven = (time: BridgeEvent['start']) => ({ ...time, dt: time.dt.replace(/T\d\d/, 'T11') });
    await save({ ...fifth, summary: 'Fifth', start: toEleven(fifth.start), end: toEleven(fifth.end) });

    const seriesPath = getEventPath({ ...third, id: event.id });
    const [series] = (await nora.request('GET', seriesPath)).body;
    expect(series.rrule).toBe('FREQ=DAILY;COUNT=5');
    const move = ({ dt, timezone_id }: BridgeEvent['start']) => ({
      dt: dt.replace('T09', 'T14').replace('T10', 'T15'),
      timezone_id,
    });
    await save({ ...series, start: move(series.start), end: move(series.end) });
    const summaries = async () =>
      (await list('2024-09-01', '2024-10-01')).map(
        ({ start, summary }) => `${start.dt.slice(8, 13)} ${summary}`,
      );
    expect(await summaries()).toEqual(['02T14 Firing', '04T14 Third', '05T14 Firing', '06T11 Fifth']);

    // A client ends the series when the user changes "this and the following events".
    await save({
      ...series,
      start: move(series.start),
      end: move(series.end),
      rrule: 'FREQ=DAILY;UNTIL=20240905T215959Z',
    });
    expect(await summaries()).toEqual(['02T14 Firing', '04T14 Third', '05T14 Firing']);
  });

  test('an invitation is answered without touching the other guests', async () => {
    const canonical_url = `${home}invitation.ics`;
    await radicale.request('PUT', canonical_url, INVITATION);
    const [event] = await list('2024-03-05', '2024-03-06');
    expect(event?.attendees).toMatchObject([
      { name: 'Tomasz', is_organizer: true, self: false },
      { name: 'Nora', status: 'NEEDS-ACTION', self: true },
      { name: 'Ilse', status: 'ACCEPTED' },
    ]);
    await nora.post(`${calendarPath}/event/invite_status`, { event_url: canonical_url, status: 'TENTATIVE' });
    const text = (await radicale.request('GET', canonical_url)).replaceAll('\r\n ', '');
    expect(text).toContain('ATTENDEE;CN=Nora;PARTSTAT=TENTATIVE:mailto:NORA@example.com');
    expect(text).toContain('ATTENDEE;CN=Ilse;PARTSTAT=ACCEPTED;X-NUM-GUESTS=1:mailto:ilse@example.com');
  });

  test('simultaneous changes to one series are all kept', async () => {
    const event = createEvent({
      start: { dt: '2024-11-04T09:00:00.000', timezone_id: 'Europe/Brussels' },
      end: { dt: '2024-11-04T10:00:00.000', timezone_id: 'Europe/Brussels' },
      rrule: 'FREQ=DAILY;COUNT=3',
    });
    await nora.post(`${calendarPath}/event`, event);
    const occurrences = await list('2024-11-01', '2024-12-01');
    await Promise.all(
      occurrences.map((occurrence, index) => save({ ...occurrence, summary: `Day ${index}` })),
    );
    const summaries = (await list('2024-11-01', '2024-12-01')).map(({ summary }) => summary);
    expect(summaries).toEqual(['Day 0', 'Day 1', 'Day 2']);
  });

  test('the password is sent only to files in the calendar', async () => {
    const urls = ['https://evil.example/a.ics', `${home}../other/a.ics`, `${home}a/b.ics`, home, 'a.ics'];
    for (const event_url of urls) {
      const path = `${calendarPath}/event?${new URLSearchParams({ event_url, event_id: 'a' })}`;
      expect([event_url, (await nora.request('GET', path)).status]).toEqual([event_url, 400]);
    }
  });

  test('a wrong password and an unreachable server each have their own error', async () => {
    const ben = await TestDevice.signIn(service.origin, 'ben@example.com');
    const connection = { id: randomUUID(), name: 'iCloud', username: radicale.username, password: 'wrong' };
    expect(await ben.request('POST', '/me/calendar_providers/connect_apple', connection)).toMatchObject({
      status: 400,
      body: { message: expect.stringContaining('password') },
    });
    for (const calDavUrl of ['http://127.0.0.1:9/', 'http://calendar.example/']) {
      const offline = await startService({ hasTestControls: true, settings: { calDavUrl } });
      const device = await TestDevice.signIn(offline.origin);
      const response = await device.request('POST', '/me/calendar_providers/connect_apple', connection);
      expect(response).toMatchObject({ status: 502, body: { message: expect.stringContaining('server') } });
      await offline.close();
    }
  });
});
