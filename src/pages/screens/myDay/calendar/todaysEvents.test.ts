/*
 * Checks one list of events at five times of the same day, comparing which events are listed,
 * their order and their about-now mark in a single string. An asterisk after an id stands for
 * isAboutNow.
 */
import { expect, test } from 'vitest';
import { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { getTodaysEvents } from './todaysEvents';

const conference = { solutionName: 'Zoom', entries: [{ type: 'video', uri: 'https://zoom.us/j/1' }] };

function createEvent(id: string, start: string, end: string, fields: object = {}): CalendarEventRecord {
  // The text has no offset, so it is parsed as local time and then written as UTC. The expected
  // times therefore hold in any time zone.
  const toText = (text: string) => new Date(`2027-${text}`).toISOString();
  return CalendarEventRecord.create({
    id,
    startDateTime: toText(start),
    endDateTime: toText(end),
    ...fields,
  });
}

const events = [
  createEvent('evening', '01-01T20:00', '01-02T02:00'),
  createEvent('meeting', '01-01T10:00', '01-01T11:00', { conference }),
  createEvent('night', '01-01T00:30', '01-01T09:55'),
  createEvent('tomorrow', '01-02T09:00', '01-02T10:00'),
  createEvent('holiday', '01-01T00:00', '01-03T00:00', { isAllDay: true }),
  createEvent('over', '12-30T00:00', '12-31T00:00', { isAllDay: true }),
  createEvent('focus', '01-01T15:00', '01-01T16:00', { eventType: 'focusTime' }),
];

// The times sit on the limits: the 10:00 meeting is unmarked at exactly 09:50, marked at 09:51,
// and gone at 11:00, its own end.
test.each([
  ['09:50', 'focus holiday night* meeting evening'],
  ['09:51', 'focus holiday night* meeting* evening'],
  ['10:59', 'focus holiday meeting* evening'],
  ['11:00', 'focus holiday evening'],
  ['20:00', 'holiday evening*'],
])('at %s, the events are %s', (time, expected) => {
  const shown = getTodaysEvents(events, new Date(`2027-01-01T${time}`).getTime());
  expect(shown.map(({ event, isAboutNow }) => event.id + (isAboutNow ? '*' : '')).join(' ')).toBe(expected);
  const meeting = shown.find(({ event }) => event.id === 'meeting');
  if (meeting) expect(meeting.videoLink).toBe('https://zoom.us/j/1');
});
