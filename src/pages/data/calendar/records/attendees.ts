import type { EventAttendee } from './CalendarEventRecord';

const normalize = (address: string | null | undefined) => (address ?? '').toLowerCase();

/** Identifies a guest. iCloud events can have guests who were invited by phone and have no e-mail address. */
export const getAttendeeKey = ({ email, phone }: Pick<EventAttendee, 'email' | 'phone'>): string =>
  normalize(email || phone);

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
