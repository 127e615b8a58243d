import { isSameDay } from 'date-fns';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../../../data/calendar/records/CalendarProviderRecord';
import type { CalendarRecord } from '../../../data/calendar/records/CalendarRecord';
import type { EventFormPayload } from '../../../data/calendar/records/EventFormPayload';
import { shiftPassedEnd, shiftRecurrence } from '../../../data/calendar/recurrence/shiftRecurrence';
import { createAttendee, isSameEmail } from '../people/attendees';

interface FormUser {
  readonly email?: string | null;
  readonly name?: string | null;
}

type Account = Pick<CalendarProviderRecord, 'name' | 'provider'>;

/** Returns the user as a guest of an event in one of their own calendars. */
function createOwner(account: Account, user: FormUser, isOrganizer: boolean): EventAttendee {
  const email = account.name || user.email || '';
  return createAttendee(email, user.name, {
    isOrganizer,
    self: true,
    status: CalendarEventAttendeeStatus.ACCEPTED,
  });
}

interface InvitationContext {
  readonly account: Account | undefined;
  readonly user: FormUser;
  /** The conference services that the calendar offers. */
  readonly meetingSolutions: readonly string[];
  /** Whether the user has already chosen a conference, or chosen to have none. */
  readonly hasChosenMeeting: boolean;
}

/**
 * Changes the guests. Google lists the organizer among them and, like its own calendar, an event with guests
 * gets a video meeting.
 */
export function changeAttendees(
  payload: EventFormPayload,
  attendees: readonly EventAttendee[],
  { account, user, meetingSolutions, hasChosenMeeting }: InvitationContext,
): EventFormPayload {
  if (account?.provider !== 'google') return { ...payload, attendees };
  const isFirst = payload.attendees.length === 0;
  const isOwnerInvited = attendees.some(({ email }) => isSameEmail(email, account.name));
  const isInvitation = attendees.length > payload.attendees.length;
  return {
    ...payload,
    attendees: isFirst && !isOwnerInvited ? [createOwner(account, user, true), ...attendees] : attendees,
    meetingSolution:
      isInvitation && !hasChosenMeeting && payload.meetingSolution === undefined
        ? meetingSolutions[0]
        : payload.meetingSolution,
  };
}

/** Moves a new event to another calendar. If its account differs, it takes the place of the old one as guest. */
export function changeCalendar(
  payload: EventFormPayload,
  { id: calendarId, providerRecordId }: Pick<CalendarRecord, 'id' | 'providerRecordId'>,
  { from, to, user }: { from: Account | undefined; to: Account | undefined; user: FormUser },
): EventFormPayload {
  const [first, ...others] = payload.attendees;
  const isReplaced =
    first !== undefined &&
    from !== undefined &&
    to !== undefined &&
    isSameEmail(first.email, from.name) &&
    !payload.attendees.some(({ email }) => isSameEmail(email, to.name));
  const attendees = isReplaced ? [createOwner(to, user, false), ...others] : payload.attendees;
  return { ...payload, calendarId, providerRecordId, attendees };
}

type Dates = Pick<EventFormPayload, 'startDateTime' | 'endDateTime' | 'isAllDay' | 'recurrence'>;

/** A new event that moves to a day on which its rule doesn't repeat takes the rule with it. */
export function withRuleOfNewDay(before: Dates, after: Dates): Dates {
  const { recurrence } = after;
  const from = new Date(before.startDateTime);
  const to = new Date(after.startDateTime);
  if (!recurrence || recurrence !== before.recurrence || isSameDay(from, to)) return after;
  const weekday = WeekdayShort[to.getDay()];
  if (recurrence.type === 'weekly' && recurrence.daysOfWeek.some((day) => day === weekday))
    return { ...after, recurrence: shiftPassedEnd(recurrence, from, to) };
  return { ...after, recurrence: shiftRecurrence(recurrence, from, to) };
}
