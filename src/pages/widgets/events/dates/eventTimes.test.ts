/*
 * The tables feed times to the functions of `eventTimes` and compare the results as local clock
 * times, because the rules are about what the clock shows rather than about elapsed time. They
 * cover moving an event across a clock change, setting its start or end, and switching "All day"
 * on and off, including the way back. The current time is passed in as an argument, so no clock
 * has to be faked.
 */
import { lightFormat } from 'date-fns';
import { afterEach, expect, test, vi } from 'vitest';
import {
  setEventAllDay,
  setEventEnd,
  setEventEndTime,
  setEventStart,
  withoutHiddenTimes,
} from './eventTimes';

// Restores the time zone, so that it doesn't leak into the tests that follow.
afterEach(() => void vi.unstubAllEnvs());

const read = (time: number) => lightFormat(time, 'MM-dd HH:mm');
/**
 * A date and time without an offset is parsed in the local time zone, the same one in which `read`
 * formats.
 */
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
  // Has to come before `toTimes`, which already depends on the time zone.
  vi.stubEnv('TZ', zone);
  const value = toTimes(`2027-01-11T${start}`, `2027-01-11T${end}`);
  // In Berlin, the clock skips an hour that night, so 01:00 to 04:00 lasts only two real hours
  // there. Adding the three hours from January would give 05:00.
  const moved = setEventStart(value, new Date(`${day}T${start}`).getTime());
  expect([read(moved.startDateTime), read(moved.endDateTime)]).toEqual([
    `${day.slice(5)} ${start}`,
    `${day.slice(5)} ${end}`,
  ]);
});

// The length decides how `setEventEndTime` treats the day. From 21:00 to 01:00 is short, so 23:00
// falls on the first day although the 4th is given. From 14:00 to 10:00 lasts 20 hours, so 16:00
// on the 4th is taken as it is. With `setEventStart`, an event of 49 hours keeps its end while
// that is later, and otherwise moves as a whole: from the 6th at 08:00, it ends on the 8th at
// 09:00.
test.each([
  ['a start', '10:00', '03T11:00', setEventStart, '03T14:00', '03 14:00', '03 15:00'],
  ['a later day', '22:00', '04T01:00', setEventStart, '04T22:00', '04 22:00', '05 01:00'],
  ['an earlier day', '22:00', '04T01:00', setEventStart, '02T22:00', '02 22:00', '03 01:00'],
  ['a start before its end', '10:00', '05T11:00', setEventStart, '04T08:00', '04 08:00', '05 11:00'],
  ['a start after its end', '10:00', '05T11:00', setEventStart, '06T08:00', '06 08:00', '08 09:00'],
  ['a start at its end', '10:00', '04T10:00', setEventStart, '04T10:00', '04 10:00', '05 10:00'],
  ['an end', '10:00', '03T11:00', setEventEnd, '03T12:00', '03 10:00', '03 12:00'],
  ['an end before its start', '10:00', '03T11:00', setEventEnd, '03T08:00', '03 07:00', '03 08:00'],
  ['an end at its start', '10:00', '03T11:00', setEventEnd, '03T10:00', '03 09:00', '03 10:00'],
  ['midnight', '21:00', '03T21:30', setEventEndTime, '03T00:00', '03 21:00', '04 00:00'],
  ['an hour before midnight', '21:00', '04T01:00', setEventEndTime, '04T23:00', '03 21:00', '03 23:00'],
  ['an hour before the start', '10:00', '03T11:00', setEventEndTime, '03T08:00', '03 07:00', '03 08:00'],
  ['midnight', '11:00', '03T23:00', setEventEndTime, '03T00:00', '03 11:00', '04 00:00'],
  ['a later hour of the next day', '21:00', '04T01:00', setEventEndTime, '04T10:00', '03 21:00', '04 10:00'],
  ['an hour of the next afternoon', '14:00', '04T10:00', setEventEndTime, '04T16:00', '03 14:00', '04 16:00'],
  ['an hour of the last day', '10:00', '05T11:00', setEventEndTime, '05T09:00', '03 10:00', '05 09:00'],
])('%s is set for an event from %s to %s', (_, start, end, change, time, newStart, newEnd) => {
  // The start is on May 3 in every row; the other times name their day themselves.
  const value = toTimes(`2027-05-03T${start}`, `2027-05-${end}`);
  const changed = change(value, new Date(`2027-05-${time}`).getTime());
  expect([read(changed.startDateTime), read(changed.endDateTime)]).toEqual([
    `05-${newStart}`,
    `05-${newEnd}`,
  ]);
});

// A start on the 5th keeps the end, as the event may last a single day. One on the 7th moves it by
// the same two days to the 9th. An end on the 2nd pulls the start only to that day and doesn't
// keep the length.
test.each([
  ['start', setEventStart, 5, [5, 5]],
  ['start', setEventStart, 7, [7, 9]],
  ['end', setEventEnd, 2, [2, 2]],
])('the %s of an all-day event from May 3 to 5 is set', (_, change, day, expected) => {
  const value = { ...toTimes('2027-05-03T00:00', '2027-05-05T00:00'), isAllDay: true };
  const { startDateTime, endDateTime } = change(value, new Date(2027, 4, day).getTime());
  expect([startDateTime, endDateTime].map((time) => new Date(time).getDate())).toEqual(expected);
});

// At 23:40 the next half hour begins tomorrow, so the event starts at 23:30 today instead. Over
// several days, the last day ends half an hour after the time of the start, here at 09:30. Times
// other than midnight are taken as kept ones and stay.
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
  // The first entry only serves the title of the test.
  const [, start, end, lastDay] = row;
  const value = toTimes(`2027-${start}`, `2027-${end}`);
  // The current time isn't read when "All day" is switched on, nor when kept times come back, so 0
  // will do. An end at midnight becomes 23:59:59.999 of the day before, which is why the last day
  // is the 4th in the second and third rows.
  const allDay = setEventAllDay(value, true, 0);
  const { startDateTime, endDateTime } = withoutHiddenTimes(allDay);
  expect([read(startDateTime), read(endDateTime)]).toEqual(['05-04 00:00', `${lastDay} 00:00`]);
  // Switching back adds the millisecond again, so the times are exactly those from before.
  expect(setEventAllDay(allDay, false, 0)).toEqual(value);
});

test('an all-day event has not changed after it got a time and lasts all day again', () => {
  const value = { ...toTimes('2027-05-04T00:00', '2027-05-05T00:00'), isAllDay: true };
  // With 0 as the current time, May 4 isn't today, so the event gets 9:00 on the 4th to 9:30 on
  // the 5th. The days stay the same, and `withoutHiddenTimes` takes the hours away again.
  const timed = setEventAllDay(value, false, 0);
  expect(withoutHiddenTimes(setEventAllDay(timed, true, 0))).toEqual(value);
});
