import type { EventAttendee } from './CalendarEventRecord';

const normalize = (email: string | null | undefined) => (email ?? '').toLowerCase();

/**
 * Applies a changed list of guests to a provider's list. Guests that stay keep everything that the provider
 * knows about them, such as their answers.
 */
export function mergeAttendees<Attendee>(
  current: readonly Attendee[],
  next: readonly EventAttendee[],
  getEmail: (attendee: Attendee) => string | null | undefined,
  create: (attendee: EventAttendee) => Attendee,
): Attendee[] {
  const wanted = new Set(next.map(({ email }) => normalize(email)));
  const known = new Set(current.map((attendee) => normalize(getEmail(attendee))));
  return [
    ...current.filter((attendee) => wanted.has(normalize(getEmail(attendee)))),
    ...next.filter(({ email }) => !known.has(normalize(email))).map(create),
  ];
}
