/*
 * Checks how the people to invite are gathered, searched and toggled. The first tests share one
 * list of candidates, built from sources that overlap and that include the calendar's own account.
 * The last test covers guests who have only a phone number.
 */
import { expect, test } from 'vitest';
import { mergeAttendees } from '../../../data/calendar/records/attendees';
import { createAttendee, filterAttendees, getAttendeeCandidates, toggleAttendee } from './attendees';

/**
 * The workspace below has the same address in lower case. Both must count as one person, and this
 * entry wins because existing guests come before members.
 */
const ilse = createAttendee('Ilse@example.com', 'Ilse', { isOrganizer: true });
const candidates = getAttendeeCandidates({
  user: { email: 'nora@example.com', name: 'Nora' },
  existing: [ilse],
  selected: [ilse],
  members: [
    { email: 'ilse@example.com', name: 'Ilse of the workspace' },
    { email: 'owner@example.com', name: 'Owner' },
  ],
  contacts: [{ email: 'sora@example.com', otherEmails: ['sora@home.example'], name: 'Sora' }],
  found: [{ email: 'SORA@example.com', name: 'Sora again' }],
  selfEmail: 'owner@example.com',
});

// Eight entries go in and four remain. Ilse occurs three times, Sora's main address twice, and the
// owner is left out.
test('every address is offered once, except that of the account which owns the calendar', () => {
  expect(candidates.map(({ email }) => email)).toEqual([
    'nora@example.com',
    'Ilse@example.com',
    'sora@example.com',
    'sora@home.example',
  ]);
  expect(candidates[1]).toBe(ilse);
});

// Each case has the typed text, the address of the first match and the guests after choosing it,
// starting from Ilse alone. Choosing Ilse removes her, and "nobody" isn't a valid address, so it
// changes nothing.
test.each([
  ['ILSE', 'Ilse@example.com', []],
  ['s', 'sora@example.com', ['Ilse@example.com', 'sora@example.com']], // not Ilse, who would be removed
  ['home', 'sora@home.example', ['Ilse@example.com', 'sora@home.example']],
  [' new@example.com ', 'new@example.com', ['Ilse@example.com', 'new@example.com']],
  ['Sora <sora@home.example>', 'sora@home.example', ['Ilse@example.com', 'sora@home.example']],
  ['New <new@example.com>', 'new@example.com', ['Ilse@example.com', 'new@example.com']],
  ['nobody', 'nobody', ['Ilse@example.com']],
])('choosing the first match of "%s" leads to the guests %s', (text, match, guests) => {
  const [first] = filterAttendees(candidates, text);
  expect(first?.email).toBe(match);
  // The check above fails if nothing was found, so the fallback only satisfies the type.
  expect(toggleAttendee([ilse], first ?? ilse).map(({ email }) => email)).toEqual(guests);
});

test('removing a guest without an e-mail address keeps the others', () => {
  // Both have an empty address. If guests were compared by address alone, removing one would
  // remove the other too.
  const [lea, tom] = ['+49 30 1', '+49 30 2'].map((phone) => createAttendee('', phone, { phone }));
  if (!lea || !tom) throw new Error('unreachable');
  expect(toggleAttendee([ilse, lea, tom], lea)).toEqual([ilse, tom]);
  // Merging must tell them apart as well: with the phone number as the key, only the second guest
  // remains.
  expect(
    mergeAttendees(
      [lea, tom],
      [tom],
      ({ phone }) => phone,
      (guest) => guest,
    ),
  ).toEqual([tom]);
});
