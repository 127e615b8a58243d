/*
 * Runs the calendar operations through the service against a real Radicale server, and checks both
 * the events that are read back and the iCalendar files that the server stores. `beforeAll` starts
 * the server, adds a calendar, points the service at it and connects the account, and the tests
 * share the resulting scene. Events stay on the server between tests: the first test deletes its
 * series so that the second can expect a single event, and the later ones filter by title. Without
 * the Radicale program the whole group is skipped.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { findRadicale } from '../../scripts/testCalDav.js';
import { CalendarEventAttendeeStatus } from '../../src/model/enums/CalendarEventAttendeeStatus';
import { fetchSyncHttpCalendarProvidersConnectApple } from '../../src/pages/data/calendar/accounts/calendarProviderRequests';
import type { WriteOptions } from '../../src/pages/data/calendar/events/EventWriter';
import { readCalendars } from '../../src/pages/data/calendar/myCalendar/readCalendars';
import type { CalendarEventRecurrence } from '../../src/pages/data/calendar/recurrence/CalendarEventRecurrence';
import { type RunningService, startService } from '../../src/service/startService';
import { RadicaleServer } from '../../src/service/testing/RadicaleServer';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { CalendarScene } from './CalendarScene';

const OPTIONS: WriteOptions = { sendUpdates: 'none', conference: { record: null } };
const HOUR = 3_600_000;
/**
 * Covers both clock changes of that autumn: Berlin's on 27 October and New York's on 3 November
 * 2030.
 */
const RANGE = ['2030-10-01', '2030-11-30'] as const;

/** A weekly call in New York, whose clocks change a week after those in Berlin. One occurrence has moved. */
const CALL = `BEGIN:VCALENDAR
VERSION:2.0
PRODID:-//Another program//EN
BEGIN:VEVENT
UID:call
DTSTAMP:20300101T000000Z
DTSTART;TZID=America/New_York:20301016T090000
DTEND;TZID=America/New_York:20301016T100000
RRULE:FREQ=WEEKLY;COUNT=4
SUMMARY:Test call
ORGANIZER:mailto:tomasz@example.com
ATTENDEE;PARTSTAT=NEEDS-ACTION:mailto:nora@example.com
END:VEVENT
BEGIN:VEVENT
UID:call
RECURRENCE-ID;TZID=America/New_York:20301023T090000
DTSTAMP:20300101T000000Z
DTSTART;TZID=America/New_York:20301024T110000
DTEND;TZID=America/New_York:20301024T120000
SUMMARY:Test call
ORGANIZER:mailto:tomasz@example.com
ATTENDEE;PARTSTAT=NEEDS-ACTION:mailto:nora@example.com
END:VEVENT
END:VCALENDAR
`;

const program = findRadicale();

describe.skipIf(!program)('a calendar on a real CalDAV server', () => {
  let radicale: RadicaleServer;
  let service: RunningService;
  let scene: CalendarScene;
  let home: string;

  beforeAll(async () => {
    // Times without an offset, such as `2030-10-30T16:00`, are read in the local zone, so the
    // expected values hold only in Berlin.
    vi.stubEnv('TZ', 'Europe/Berlin');
    radicale = await RadicaleServer.start(program as string);
    home = await radicale.addCalendar('home', 'Home', 1);
    // The CalDAV server has to run already, because the service is given its address here. In the
    // same way, the service's origin is known only after this line.
    service = await startService({ hasTestControls: true, settings: { calDavUrl: radicale.url } });
    vi.stubEnv('VELMO_SERVICE_URL', service.origin);
    const { token } = await TestDevice.signIn(service.origin);
    const { username, password } = radicale;
    const connection = { id: randomUUID(), name: username, username, password };
    const record = await fetchSyncHttpCalendarProvidersConnectApple(token, connection);
    const [calendar] = (await readCalendars(record, token)).calendars;
    expect(calendar?.summary).toBe('Home');
    scene = new CalendarScene(token, record, calendar?.id ?? '');
  });

  afterAll(async () => {
    await service.close();
    await radicale.stop();
    vi.unstubAllEnvs();
  });

  // iCalendar breaks long lines with a line break and a space. Joining them again lets the tests
  // search for whole properties. A file that doesn't exist makes the request reject, which the
  // deletion check relies on.
  const readFile = async (name: string) =>
    (await radicale.request('GET', `${home}${name}.ics`)).replaceAll('\r\n ', '');

  test('shows a series from another time zone, and changes, answers and ends it', async () => {
    // iCalendar lines end with CRLF, while the template text has plain line feeds.
    await radicale.request('PUT', `${home}call.ics`, CALL.replaceAll('\n', '\r\n'));
    // 9:00 in New York is 13:00 UTC on 16 October, thus 15:00 in Berlin. On 30 October only Berlin
    // has left summer time, so it is 14:00 there. On 6 November both have, and it is 15:00 again.
    // The moved event, 11:00 on 24 October, appears at 17:00.
    expect(await scene.summarize(...RANGE)).toEqual([
      ['10-16 15:00', 'Test call'],
      ['10-24 17:00', 'Test call'],
      ['10-30 14:00', 'Test call'],
      ['11-06 15:00', 'Test call'],
    ]);
    const [first, , third, fourth] = await scene.list(...RANGE);
    if (!first || !third || !fourth) throw new Error('The series is too short');
    await scene.operations.answer(first, CalendarEventAttendeeStatus.ACCEPTED);
    // The file has two entries, the series and its moved occurrence. One answer has to reach both.
    expect((await readFile('call')).match(/PARTSTAT=\S+/g)).toEqual([
      'PARTSTAT=ACCEPTED:mailto:nora@example.com',
      'PARTSTAT=ACCEPTED:mailto:nora@example.com',
    ]);

    // 16:00 in Berlin is 15:00 UTC on that day, or 11:00 in New York. The file must keep the
    // series' own zone, hence T110000 below.
    const startDateTime = new Date('2030-10-30T16:00').getTime();
    const later = { startDateTime, endDateTime: startDateTime + HOUR };
    await scene.operations.update(third, later, OPTIONS);
    await scene.operations.deleteFollowing(fourth, OPTIONS);
    expect(await scene.summarize(...RANGE)).toEqual([
      ['10-16 15:00', 'Test call'],
      ['10-24 17:00', 'Test call'],
      ['10-30 16:00', 'Test call'],
    ]);
    const text = await readFile('call');
    expect(text).toContain('DTSTART;TZID=America/New_York:20301030T110000');
    // The end of 5 November in New York.
    expect(text).toContain('RRULE:FREQ=WEEKLY;UNTIL=20301106T045959Z');
    await scene.operations.deleteSeries(first, OPTIONS);
    await expect(readFile('call')).rejects.toThrow('404');
  });

  test('stores an all-day event as days', async () => {
    // The payload names the same day as start and end, whereas DTEND is exclusive and must be the
    // 28th. Berlin's clocks change on this day, which makes it 25 hours long, so adding 24 hours
    // would not reach the next midnight.
    const day = new Date('2030-10-27T00:00').getTime();
    const payload = { isAllDay: true, startDateTime: day, endDateTime: day };
    const id = randomUUID();
    await scene.operations.create(scene.createPayload('2030-10-27T00:00', payload), OPTIONS, id);
    expect(await scene.summarize(...RANGE)).toEqual([['10-27 00:00', 'Test']]);
    const text = await readFile(id);
    expect(text).toContain('DTSTART;VALUE=DATE:20301027\r\n');
    expect(text).toContain('DTEND;VALUE=DATE:20301028\r\n');
  });

  test.each(['changed', 'deleted'])(
    'ends a series before the regular day of an event that was moved to an earlier one and is %s',
    async (edit) => {
      const id = randomUUID();
      // Gives four Wednesdays: 16, 23 and 30 October and 6 November.
      const recurrence: CalendarEventRecurrence = {
        type: 'weekly',
        repeatEvery: 1,
        weekStartOn: 'mon',
        daysOfWeek: ['wed'],
        timezone: 'Europe/Berlin',
        terminationType: 'date',
        terminationDate: '2030-11-06',
      };
      const at = (start: string) => {
        const startDateTime = new Date(start).getTime();
        return { startDateTime, endDateTime: startDateTime + HOUR };
      };
      const summary = `Test ${edit}`;
      const payload = scene.createPayload('2030-10-16T09:00', { recurrence, summary });
      await scene.operations.create(payload, OPTIONS, id);
      const list = async () =>
        (await scene.list(...RANGE)).filter((event) => event.summary.startsWith(summary));
      const [, , third] = await list();
      if (!third) throw new Error('The series is too short');
      // Before all other events of the series.
      await scene.operations.update(third, at('2030-10-14T15:00'), OPTIONS);
      // Found by id, because the event moved to 14 October now comes first in the list.
      const moved = (await list()).find((event) => event.id === third.id) ?? expect.unreachable();

      if (edit === 'deleted') await scene.operations.deleteFollowing(moved, OPTIONS);
      else {
        const title = { ...at('2030-10-14T15:00'), summary: `${summary} now` };
        await scene.operations.updateFollowing(moved, title, OPTIONS, 'mon');
      }
      const old = await readFile(id);
      // The cut follows the regular day, 30 October, and not the 14th to which the event was
      // moved. 22:59:59 UTC is the last second of 29 October in Berlin, so the events of the 16th
      // and 23rd remain.
      expect(old).toContain('RRULE:FREQ=WEEKLY;BYDAY=WE;UNTIL=20301029T225959Z\r\n');
      expect(old).toContain('DTSTART;TZID=Europe/Berlin:20301016T090000\r\n');
      expect(old).not.toContain('RECURRENCE-ID');
      const newId = (await list()).find((event) => event.summary.endsWith('now'))?.recurrentId;
      if (edit === 'deleted') return expect(newId).toBeUndefined();

      // The part before the first event is the calendar's header and is dropped. What remains is
      // the new series, starting at its regular time on 30 October, and its moved first
      // occurrence.
      const events = (await readFile(newId ?? '')).split('BEGIN:VEVENT').slice(1);
      expect(events).toEqual([
        expect.stringMatching(/DTSTART;TZID=Europe\/Berlin:20301030T090000\r\n/),
        expect.stringMatching(/DTSTART;TZID=Europe\/Berlin:20301014T150000\r\n/),
      ]);
      // The exception names the regular time it replaces, which ties it to the new series although
      // it takes place 16 days earlier.
      expect(events[1]).toContain('RECURRENCE-ID;TZID=Europe/Berlin:20301030T090000\r\n');
      for (const event of events) expect(event).toContain(`SUMMARY:${summary} now\r\n`);
    },
  );

  // Each row holds the rule, the first event's day in October, the new day of the second event,
  // the days expected afterwards, and the rule expected for the moved event's series.
  test.each([
    // The second Tuesday becomes the second Wednesday.
    ['BYDAY=2TU', '08', '2030-11-13', ['10-08', '11-13', '12-11'], 'BYSETPOS=2;BYDAY=WE'],
    // The last working day can't be adapted, so only the moved event gets another day.
    [
      'BYDAY=MO,TU,WE,TH,FR;BYSETPOS=-1',
      '31',
      '2030-11-28',
      ['10-31', '11-28', '12-31'],
      'BYDAY=MO,TU,WE,TH,FR;BYSETPOS=-1',
    ],
  ])(
    'no event is lost if a series with %s moves to another day from an event on',
    async (rule, first, day, days, newRule) => {
      const range = ['2030-10-01', '2030-12-31'] as const;
      const id = randomUUID();
      // Keeps the text before the moved occurrence, that is the header and the series itself. The
      // calendar's closing line is cut off with the rest and is added again below.
      const [series = ''] = CALL.split('BEGIN:VEVENT\nUID:call\nRECURRENCE-ID');
      const file = series
        .replace('UID:call', `UID:${id}`)
        .replaceAll('America/New_York:20301016', `Europe/Berlin:203010${first}`)
        .replace('FREQ=WEEKLY;COUNT=4', `FREQ=MONTHLY;${rule};UNTIL=20301231T225959Z`)
        .replace('Test call', `Test ${first}`);
      const text = `${file}END:VCALENDAR\n`.replaceAll('\n', '\r\n');
      await radicale.request('PUT', `${home}${id}.ics`, text);
      const list = async () =>
        (await scene.list(...range)).filter(({ summary }) => summary === `Test ${first}`);
      const second = (await list())[1] ?? expect.unreachable();
      const startDateTime = new Date(`${day}T09:00`).getTime();
      const times = { startDateTime, endDateTime: startDateTime + HOUR };
      await scene.operations.updateFollowing(second, times, OPTIONS, 'mon');
      const events = await list();
      // The old and the new series share the title, so this list covers both. A lost event, a
      // doubled one or one on the wrong day would change it.
      expect(events.map((event) => event.startDateTime.slice(5, 10))).toEqual(days);
      expect(await readFile(events[1]?.recurrentId ?? '')).toContain(`RRULE:FREQ=MONTHLY;${newRule}`);
    },
  );
});
