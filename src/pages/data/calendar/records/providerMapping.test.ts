/*
 * Checks that events from three calendar providers end up with the same times, and that meeting
 * links survive being found in and stored as text. The provider samples describe the same two
 * events in each provider's own form, so one set of expected values serves all of them. Their
 * mappers are bound to the samples but run only inside the test, after the time zone has been
 * changed. The remaining tests pass text straight to the link search and to the functions for the
 * iCloud description.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';
import * as google from '../google/CalendarGoogleRestAdapterSerializer';
import * as icloud from '../icloud/CaldavCalendarMapper';
import { appendConferenceData, mapConferenceDataFromDescription } from '../icloud/conferenceBlock';
import * as microsoft from '../microsoft/MicrosoftCalendarMapper';
import { CalendarRecord } from './CalendarRecord';
import { findConference } from './meetingSolutions';

// The zone is stubbed in the environment of the whole process, so without this the last one would
// carry over into the tests that follow.
afterEach(() => vi.unstubAllEnvs());

const calendar = CalendarRecord.create({ id: 'c', providerRecordId: 'p', acl: CalendarAcl.OWNER });

/** 10:00 in Tokyo, and the all-day event of 10 and 11 March, as each provider describes them. */
const MAPPERS = {
  google: {
    timed: google.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      start: { dateTime: '2024-03-10T10:00:00+09:00', timeZone: 'Asia/Tokyo' },
      end: { dateTime: '2024-03-10T11:00:00+09:00', timeZone: 'Asia/Tokyo' },
    }),
    allDay: google.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      start: { date: '2024-03-10' },
      end: { date: '2024-03-12' },
    }),
  },
  microsoft: {
    timed: microsoft.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      start: { dateTime: '2024-03-10T10:00:00.0000000', timeZone: 'Tokyo Standard Time' },
      end: { dateTime: '2024-03-10T11:00:00.0000000', timeZone: 'Tokyo Standard Time' },
    }),
    allDay: microsoft.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      isAllDay: true,
      start: { dateTime: '2024-03-10T00:00:00.0000000', timeZone: 'UTC' },
      end: { dateTime: '2024-03-12T00:00:00.0000000', timeZone: 'UTC' },
    }),
  },
  apple: {
    timed: icloud.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      summary: '',
      description: '',
      is_all_day: false,
      start: { dt: '2024-03-10T10:00:00.000', timezone_id: 'Asia/Tokyo' },
      end: { dt: '2024-03-10T11:00:00.000', timezone_id: 'Asia/Tokyo' },
    }),
    allDay: icloud.mapEventToCalendarEventRecord.bind(null, calendar, {
      id: 'e',
      summary: '',
      description: '',
      is_all_day: true,
      start: { dt: '2024-03-10', timezone_id: 'Asia/Tokyo' },
      end: { dt: '2024-03-12', timezone_id: 'Asia/Tokyo' },
    }),
  },
};

test.each(Object.entries(MAPPERS))('%s events have the right times in every zone', (_, { timed, allDay }) => {
  for (const zone of ['America/Los_Angeles', 'Europe/Berlin', 'Asia/Kolkata', 'Pacific/Auckland']) {
    vi.stubEnv('TZ', zone);
    // 10:00 at +09:00 is 01:00 UTC. In Los Angeles that is still 9 March, so a mapper that read
    // the clock time in the system's zone would fail here.
    expect(new Date(timed('p').startDateTime).toISOString()).toBe('2024-03-10T01:00:00.000Z');
    // Months count from zero, so 2 is March. The samples end on the 12th, the day after the event,
    // while the record names its last day, the 11th. The zone is included so that a failure shows
    // where it happened.
    expect([zone, allDay('p').start, allDay('p').end]).toEqual([
      zone,
      { year: 2024, month: 2, date: 10, hour: 0, minute: 0 },
      { year: 2024, month: 2, date: 11, hour: 0, minute: 0 },
    ]);
  }
});

// In the third row Meet wins although Zoom comes first in the text, because the order of the
// services decides. In the second, the full stop that ends the sentence is not part of the link.
test.each([
  ['Join https://zoom.us/j/123?pwd=a', 'https://zoom.us/j/123?pwd=a'],
  ['Join https://zoom.us/j/123?pwd=aB-c.1.', 'https://zoom.us/j/123?pwd=aB-c.1'],
  ['https://eu1.zoom.us/j/1 or https://meet.google.com/abc-defg-hij', 'https://meet.google.com/abc-defg-hij'],
  // The domain is only part of the path.
  ['https://bad.example/x.zoom.us/j/1', undefined],
  ['https://bad.example/a.webex.com/meet?a=b', undefined],
])('the meeting link of "%s" is %s', (text, expected) => {
  expect(findConference(null, text)?.entries[0]?.uri).toBe(expected);
});

test('the conference block of an iCloud event is taken out of the description again', () => {
  // "$&" stands for the matched text in the replacement string of `String.replace`, so this link
  // would come back altered if it were inserted that way.
  const uri = 'https://zoom.us/j/1?pwd=$&';
  const conference = {
    solutionName: 'Zoom',
    entries: [{ type: 'video' as const, uri, label: uri, pin: null }],
  };
  const text = appendConferenceData(conference, 'Notes');
  expect(text).not.toBe('Notes');
  expect(mapConferenceDataFromDescription(`${text}\n${text.slice(6)}`)).toEqual({
    description: 'Notes',
    conference: { solutionName: 'Zoom', entries: [{ type: 'video', uri, label: uri.slice(8), pin: null }] },
  });
});
