import { uniqBy } from 'es-toolkit';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { GoogleContact } from '../../../data/calendar/contacts/googleContacts';
import { getAttendeeKey } from '../../../data/calendar/records/attendees';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { splitEmails, unwrapEmail } from '../../../kit/fields/unwrapEmail';
import { searchByName } from '../../../kit/utils/searchByName';

/** A person offered for invitation. */
export type ContactSuggestion = GoogleContact;

/** The people whom the invitee picker offers, in order. */
interface AttendeeSources {
  readonly user: { readonly email?: string | null; readonly name?: string | null };
  /** The event's guests when the form was opened, and those chosen before the picker was opened. */
  readonly existing: readonly EventAttendee[];
  readonly members: Iterable<{ readonly email: string; readonly name?: string | null | undefined }>;
  readonly contacts: readonly ContactSuggestion[];
  /** The results of the last contact search. */
  readonly found: readonly ContactSuggestion[];
  readonly selected: readonly EventAttendee[];
  /** The address of the account that owns the calendar. It isn't offered. */
  readonly selfEmail: string | undefined;
}

export function isSameEmail(a: string, b: string): boolean {
  return a.toLowerCase() === b.toLowerCase();
}

export function createAttendee(
  email: string,
  name: string | null | undefined,
  fields?: Partial<EventAttendee>,
): EventAttendee {
  return {
    email,
    name: name || email,
    phone: '',
    isOrganizer: false,
    self: false,
    status: CalendarEventAttendeeStatus.NEEDS_ACTION,
    ...fields,
  };
}

/** Returns everybody who can be invited, without listing an address twice. */
export function getAttendeeCandidates(sources: AttendeeSources): EventAttendee[] {
  const { user, existing, selected, members, contacts, found, selfEmail } = sources;
  const fromContact = ({ email, otherEmails = [], name }: ContactSuggestion) =>
    [email, ...otherEmails].map((address) => createAttendee(address, name));
  const candidates = new Map<string, EventAttendee>();
  const all = [
    createAttendee(user.email ?? '', user.name),
    ...existing,
    ...Array.from(members, ({ email, name }) => createAttendee(email, name)),
    ...contacts.flatMap(fromContact),
    ...found.flatMap(fromContact),
    // If a choice moved the row, a second click or Enter would invite somebody else.
    ...selected,
  ];
  for (const attendee of all) {
    const key = attendee.email.toLowerCase();
    if (key && key !== selfEmail && !candidates.has(key)) candidates.set(key, attendee);
  }
  return [...candidates.values()];
}

/** If nobody matches, returns the typed text itself, so that any address can be invited. */
export function filterAttendees(candidates: readonly EventAttendee[], text: string): EventAttendee[] {
  const typed = unwrapEmail(text);
  const matches = searchByName(candidates, typed, ({ name, email }) => `${name} ${email}`);
  return typed && matches.length === 0 ? [createAttendee(typed, null)] : matches;
}

/** Invites the person, or removes them from the list. An address that isn't valid changes nothing. */
export function toggleAttendee(
  selected: readonly EventAttendee[],
  attendee: EventAttendee,
): readonly EventAttendee[] {
  const others = selected.filter((other) => getAttendeeKey(other) !== getAttendeeKey(attendee));
  if (others.length < selected.length) return others;
  return isValidEmail(attendee.email) ? [...selected, attendee] : selected;
}

/** Invites everybody in a list of recipients. Returns null if the text isn't one. */
export function inviteRecipients(
  selected: readonly EventAttendee[],
  text: string,
  { candidates, selfEmail }: { candidates: readonly EventAttendee[]; selfEmail: string | undefined },
): readonly EventAttendee[] | null {
  const emails = uniqBy(splitEmails(text).filter(isValidEmail), (email) => email.toLowerCase());
  if (emails.length < 2) return null;
  const isInvited = (email: string) => selected.some((attendee) => isSameEmail(attendee.email, email));
  const added = emails.filter((email) => email.toLowerCase() !== selfEmail && !isInvited(email));
  const toAttendee = (email: string) =>
    candidates.find((candidate) => isSameEmail(candidate.email, email)) ?? createAttendee(email, null);
  return [...selected, ...added.map(toAttendee)];
}

/** Returns organizers first, then the user, then by response. */
export function sortAttendees(attendees: readonly EventAttendee[]): EventAttendee[] {
  return attendees.toSorted(
    (a, b) =>
      Number(b.isOrganizer) - Number(a.isOrganizer) || Number(b.self) - Number(a.self) || b.status - a.status,
  );
}
