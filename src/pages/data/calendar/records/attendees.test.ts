import { expect, test } from 'vitest';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { setOwnResponse } from './attendees';

const { ACCEPTED, NEEDS_ACTION } = CalendarEventAttendeeStatus;

test.each([
  ['whom Google marks', { email: 'alias@example.com', self: true }],
  ["who has the account's address", { email: 'Nora@iCloud.example', self: false }],
])('a response belongs to the guest %s', (_case, user) => {
  const guest = { name: '', phone: '', isOrganizer: false, status: NEEDS_ACTION };
  const guests = [
    { ...guest, ...user },
    { ...guest, email: '', phone: '+49 1', self: false },
  ];
  const statuses = setOwnResponse(guests, 'nora@icloud.example', ACCEPTED).map(({ status }) => status);
  expect(statuses).toEqual([ACCEPTED, NEEDS_ACTION]);
});
