import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { EventAttendee } from './CalendarEventRecord';

const normalize = (address: string | null | undefined) => (address ?? '').toLowerCase();

/** Identifies a guest. iCloud events can have guests who were invited by phone and have no e-mail address. */
export const getAttendeeKey = ({ email, phone }: Pick<EventAttendee, 'email' | 'phone'>): string =>
  normalize(email || phone);

/**
 * Returns the guests after the user has responded. Only Google marks the user among them, who otherwise is the guest
 * with the account's address.
 */
export function setOwnResponse(
  attendees: readonly EventAttendee[],
  accountName: string,
  status: CalendarEventAttendeeStatus,
): readonly EventAttendee[] {
  const isUser = ({ self, email }: EventAttendee) => self || normalize(email) === normalize(accountName);
  return attendees.map((attendee) => (isUser(attendee) ? { ...attendee, status } : attendee));
}

/**
 * Applies a changed list of guests to a provider's list. Guests that stay keep everything that the provider
 * knows about them, such as their responses.
 */
export function mergeAttendees<Attendee>(
  current: readonly Attendee[],
  next: readonly EventAttendee[],
  getAddress: (attendee: Attendee) => string | null | undefined,
  create: (attendee: EventAttendee) => Attendee,
): Attendee[] {
  const wanted = new Set(next.map(getAttendeeKey));
  const known = new Set(current.map((attendee) => normalize(getAddress(attendee))));
  return [
    ...current.filter((attendee) => wanted.has(normalize(getAddress(attendee)))),
    ...next.filter((attendee) => !known.has(getAttendeeKey(attendee))).map(create),
  ];
}
