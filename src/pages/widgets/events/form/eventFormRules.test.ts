import { expect, test } from 'vitest';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { createAttendee } from '../people/attendees';
import { changeAttendees, changeCalendar } from './eventFormRules';

const payload: EventFormPayload = {
  summary: '',
  description: '',
  startDateTime: 0,
  endDateTime: 0,
  isAllDay: false,
  recurrence: null,
  location: '',
  attendees: [],
};
const user = { email: 'nora@example.com', name: 'Nora' };
const google = { provider: 'google', name: 'nora@google.example' } as const;
const outlook = { provider: 'microsoft', name: 'nora@outlook.example' } as const;
const context = { user, meetingSolutions: ['hangoutsMeet', 'zoom'], hasChosenMeeting: false };
const ilse = createAttendee('ilse@example.com', 'Ilse');
const sora = createAttendee('sora@example.com', 'Sora');
const getEmails = ({ attendees }: EventFormPayload) => attendees.map(({ email }) => email);

test('the first guest of a Google event adds the organizer and a meeting, which stays removed if removed', () => {
  const first = changeAttendees(payload, [ilse], { ...context, account: google });
  expect(first.attendees).toMatchObject([{ email: google.name, isOrganizer: true, self: true }, ilse]);
  expect(first.meetingSolution).toBe('hangoutsMeet');

  const removed = { ...first, meetingSolution: undefined };
  const next = changeAttendees(removed, [...first.attendees, sora], {
    ...context,
    account: google,
    hasChosenMeeting: true,
  });
  expect(next.meetingSolution).toBeUndefined();
  expect(getEmails(next)).toEqual([google.name, ilse.email, sora.email]);
});

test('guests of other accounts add nothing', () => {
  const changed = changeAttendees(payload, [ilse], { ...context, account: outlook });
  expect(changed).toEqual({ ...payload, attendees: [ilse] });
});

test('in the calendar of another account, that account takes the place of the first one', () => {
  const event = changeAttendees(payload, [ilse], { ...context, account: google });
  const moved = changeCalendar(event, 'main', { from: google, to: outlook, user });
  expect([moved.calendarId, ...getEmails(moved)]).toEqual(['main', outlook.name, ilse.email]);
  expect(getEmails(changeCalendar(event, 'other', { from: google, to: google, user }))).toEqual(
    getEmails(event),
  );
});
