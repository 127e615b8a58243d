import { expect, test } from 'vitest';
import { toInstant } from '../EventStore';
import type { BridgeEvent, BridgeTime } from './BridgeEvent';
import { EventFile } from './EventFile';

const OUTLOOK_ZONE = `BEGIN:VTIMEZONE
TZID:W. Europe Standard Time
BEGIN:STANDARD
DTSTART:16010101T030000
TZOFFSETFROM:+0200
TZOFFSETTO:+0100
RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=10
END:STANDARD
BEGIN:DAYLIGHT
DTSTART:16010101T020000
TZOFFSETFROM:+0100
TZOFFSETTO:+0200
RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=3
END:DAYLIGHT
END:VTIMEZONE
`;

function parse(lines: readonly string[], zones = ''): EventFile {
  const event = ['BEGIN:VEVENT', 'UID:a', ...lines, 'END:VEVENT'].join('\n');
  return EventFile.parse(`BEGIN:VCALENDAR\nVERSION:2.0\n${zones}${event}\nEND:VCALENDAR\n`, []);
}

const read = ({ dt, timezone_id: zone }: BridgeTime) =>
  new Date(toInstant({ dt: dt.slice(0, 19), zone })).toISOString().slice(5, 16);

const list = (file: EventFile) =>
  file
    .list(Date.parse('2024-03-01'), Date.parse('2024-05-01'))
    .map(({ id, start, end }) => `${id} ${read(start)} ${read(end)}`);

test.each<[string, string[], string[]]>([
  [
    'a length instead of an end',
    ['DTSTART:20240304T090000Z', 'DURATION:PT90M'],
    ['a 03-04T09:00 03-04T10:30'],
  ],
  ['no end', ['DTSTART:20240304T090000Z'], ['a 03-04T09:00 03-04T09:00']],
  ['a cancellation', ['DTSTART:20240304T090000Z', 'STATUS:CANCELLED'], []],
  [
    'an invitation to one occurrence of a series',
    ['DTSTART:20240305T090000Z', 'DTEND:20240305T100000Z', 'RECURRENCE-ID:20240304T090000Z'],
    ['a_20240304T090000Z 03-05T09:00 03-05T10:00'],
  ],
  [
    'a time zone with a name of its own, whose clocks change on 31 March',
    ['DTSTART;TZID=W. Europe Standard Time:20240327T090000', 'DURATION:PT1H', 'RRULE:FREQ=WEEKLY;COUNT=2'],
    ['a_20240327T080000Z 03-27T08:00 03-27T09:00', 'a_20240403T070000Z 04-03T07:00 04-03T08:00'],
  ],
  [
    'additional dates',
    ['DTSTART:20240304T090000Z', 'DURATION:PT1H', 'RDATE:20240309T120000Z'],
    ['a_20240304T090000Z 03-04T09:00 03-04T10:00', 'a_20240309T120000Z 03-09T12:00 03-09T13:00'],
  ],
])('reads an event with %s', (_, lines, expected) => {
  expect(list(parse(lines, OUTLOOK_ZONE))).toEqual(expected);
});

test('a new title keeps the exact form of the times and the time zone', () => {
  const times = ['DTSTART;TZID=W. Europe Standard Time:20240327T090000', 'DURATION:PT1H'];
  const file = parse(times, OUTLOOK_ZONE);
  const event = file.find('a');
  if (!event) throw new Error('The event is missing');
  file.update({ ...event, summary: 'New' }, new Date());
  const text = String(file).replaceAll('\r\n', '\n');
  for (const part of [...times, 'SUMMARY:New', OUTLOOK_ZONE]) expect(text).toContain(part);
});

const SERIES = [
  'DTSTART;TZID=Europe/Brussels:20240325T090000',
  'DTEND;TZID=Europe/Brussels:20240325T100000',
  'RRULE:FREQ=WEEKLY;UNTIL=20240408T070000Z',
  'EXDATE;TZID=Europe/Brussels:20240325T090000',
];

function change(file: EventFile, getChanges: (event: BridgeEvent) => Partial<BridgeEvent>): void {
  const event = file.find('a');
  if (!event) throw new Error('The event is missing');
  file.update({ ...event, ...getChanges(event) }, new Date());
}

test('a series that moves to a later hour keeps its last occurrence', () => {
  const file = parse(SERIES);
  const move = (time: BridgeTime, hour: string) => ({ ...time, dt: time.dt.replace(/T\d\d/, `T${hour}`) });
  change(file, ({ start, end }) => ({ start: move(start, '14'), end: move(end, '15') }));
  expect(list(file).map((text) => text.slice(19))).toEqual([
    '04-01T12:00 04-01T13:00',
    '04-08T12:00 04-08T13:00',
  ]);
  change(file, () => ({
    is_all_day: true,
    start: { dt: '2024-03-25', timezone_id: 'UTC' },
    end: { dt: '2024-03-26', timezone_id: 'UTC' },
  }));
  expect(list(file).map((text) => text.slice(0, 10))).toEqual(['a_20240401', 'a_20240408']);
});

test('a series whose first occurrence was deleted can become a single event', () => {
  const file = parse(SERIES);
  change(file, () => ({ rrule: undefined }));
  expect(list(file)).toEqual(['a 03-25T08:00 03-25T09:00']);
});
