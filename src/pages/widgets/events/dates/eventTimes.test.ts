import { lightFormat } from 'date-fns';
import { afterEach, expect, test, vi } from 'vitest';
import { setEventAllDay, setEventEnd, setEventStart, withoutHiddenTimes } from './eventTimes';

afterEach(() => void vi.unstubAllEnvs());

const read = (time: number) => lightFormat(time, 'MM-dd HH:mm');
const toTimes = (start: string, end: string) => ({
  startDateTime: new Date(start).getTime(),
  endDateTime: new Date(end).getTime(),
  isAllDay: false,
});

// The event is moved to a day on which the clocks change while it lasts.
test.each([
  ['Europe/Berlin', '2027-03-28', '01:00', '04:00'],
  ['America/New_York', '2027-11-07', '00:30', '03:00'],
  ['Australia/Lord_Howe', '2027-04-04', '01:00', '05:00'],
  ['America/Santiago', '2027-09-05', '01:00', '02:00'],
])('in %s, an event moved to %s still lasts from %s to %s', (zone, day, start, end) => {
  vi.stubEnv('TZ', zone);
  const value = toTimes(`2027-01-11T${start}`, `2027-01-11T${end}`);
  const moved = setEventStart(value, new Date(`${day}T${start}`).getTime());
  expect([read(moved.startDateTime), read(moved.endDateTime)]).toEqual([
    `${day.slice(5)} ${start}`,
    `${day.slice(5)} ${end}`,
  ]);
});

test.each([
  [
    'a start within the day moves the end too',
    setEventStart,
    '05-03T14:00',
    '05-03T11:00',
    '05-03 14:00',
    '05-03 15:00',
  ],
  [
    'a start keeps the end of several days',
    setEventStart,
    '05-04T08:00',
    '05-05T11:00',
    '05-04 08:00',
    '05-05 11:00',
  ],
  [
    'a start after the end of several days moves it',
    setEventStart,
    '05-06T08:00',
    '05-05T11:00',
    '05-06 08:00',
    '05-08 09:00',
  ],
  [
    'an event of 24 hours lasts as long on the next day',
    setEventStart,
    '05-04T10:00',
    '05-04T10:00',
    '05-04 10:00',
    '05-05 10:00',
  ],
  [
    'an end before the start pulls it along',
    setEventEnd,
    '05-03T08:00',
    '05-03T11:00',
    '05-03 08:00',
    '05-03 08:00',
  ],
])('%s', (_, change, time, end, expectedStart, expectedEnd) => {
  const changed = change(toTimes('2027-05-03T10:00', `2027-${end}`), new Date(`2027-${time}`).getTime());
  expect([read(changed.startDateTime), read(changed.endDateTime)]).toEqual([expectedStart, expectedEnd]);
});

test.each([
  ['on another day', '05-03T15:10', '05-04T00:00', '05-04T00:00', '05-04 09:00', '05-04 09:30'],
  ['early today', '05-03T06:10', '05-03T00:00', '05-03T00:00', '05-03 09:00', '05-03 09:30'],
  ['later today', '05-03T15:10', '05-03T00:00', '05-03T00:00', '05-03 15:30', '05-03 16:00'],
  ['late today', '05-03T23:40', '05-03T00:00', '05-03T00:00', '05-03 23:30', '05-04 00:00'],
  ['over several days', '05-03T15:10', '05-04T00:00', '05-06T00:00', '05-04 09:00', '05-06 09:30'],
  ['with times from before', '05-03T15:10', '05-04T14:00', '05-04T15:00', '05-04 14:00', '05-04 15:00'],
])('an event %s that no longer lasts all day gets a usual time', (_, now, start, end, newStart, newEnd) => {
  const value = { ...toTimes(`2027-${start}`, `2027-${end}`), isAllDay: true };
  const changed = setEventAllDay(value, false, new Date(`2027-${now}`).getTime());
  expect([read(changed.startDateTime), read(changed.endDateTime)]).toEqual([newStart, newEnd]);
  expect(changed.isAllDay).toBe(false);
});

test.each([
  ['within a day', '05-04T10:00', '05-04T11:00', '05-04'],
  ['until midnight', '05-04T22:00', '05-05T00:00', '05-04'],
  ['from midnight to midnight', '05-04T00:00', '05-05T00:00', '05-04'],
  ['past midnight', '05-04T22:00', '05-05T01:00', '05-05'],
])('an event %s takes place on the same days if it lasts all day, and can get its time back', (...row) => {
  const [, start, end, lastDay] = row;
  const value = toTimes(`2027-${start}`, `2027-${end}`);
  const allDay = setEventAllDay(value, true, 0);
  const { startDateTime, endDateTime } = withoutHiddenTimes(allDay);
  expect([read(startDateTime), read(endDateTime)]).toEqual(['05-04 00:00', `${lastDay} 00:00`]);
  expect(setEventAllDay(allDay, false, 0)).toEqual(value);
});

test('an all-day event has not changed after it got a time and lasts all day again', () => {
  const value = { ...toTimes('2027-05-04T00:00', '2027-05-05T00:00'), isAllDay: true };
  const timed = setEventAllDay(value, false, 0);
  expect(withoutHiddenTimes(setEventAllDay(timed, true, 0))).toEqual(value);
});
