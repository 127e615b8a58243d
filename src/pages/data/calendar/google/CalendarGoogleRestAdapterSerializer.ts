import { addDays, isSameDay } from 'date-fns';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { CalendarEventStatus } from '../../../../model/enums/CalendarEventStatus';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import {
  type CalendarConferenceEntry,
  type CalendarConferenceRecord,
  CalendarEventRecord,
  type EventAttendee,
  type LocalDateParts,
} from '../records/CalendarEventRecord';
import { CalendarRecord, isCalendarWritable } from '../records/CalendarRecord';
import { parseLocalDay } from '../records/localDay';
import { findConference } from '../records/meetingSolutions';
import type { GoogleCalendarEntry, GoogleEvent } from './CalendarGoogleRestAdapterFetcher';
import { GoogleEventType } from './googleNames';

const ACLS: Record<string, CalendarAcl> = {
  owner: CalendarAcl.OWNER,
  writer: CalendarAcl.WRITER,
  reader: CalendarAcl.READER,
  freeBusyReader: CalendarAcl.READER,
};

const EVENT_STATUSES: Record<string, CalendarEventStatus> = {
  confirmed: CalendarEventStatus.CONFIRMED,
  cancelled: CalendarEventStatus.CANCELLED,
};

const ATTENDEE_STATUSES: Record<string, CalendarEventAttendeeStatus> = {
  declined: CalendarEventAttendeeStatus.DECLINED,
  tentative: CalendarEventAttendeeStatus.TENTATIVE,
  accepted: CalendarEventAttendeeStatus.ACCEPTED,
};

const ENTRY_ORDER: readonly CalendarConferenceEntry['type'][] = ['video', 'phone', 'instructions'];

export function mapAccessRoleToCalendarAcl(role: string): CalendarAcl {
  const acl = ACLS[role];
  if (acl === undefined) throw new Error(`mapAccessRoleToCalendarAcl(): Unknown '${role}'`);
  return acl;
}

export function mapGapiEventStatus(status: string | undefined): CalendarEventStatus {
  return EVENT_STATUSES[status ?? ''] ?? CalendarEventStatus.TENTATIVE;
}

export function mapAttendeeResponseStatus(status: string | undefined): CalendarEventAttendeeStatus {
  return ATTENDEE_STATUSES[status ?? ''] ?? CalendarEventAttendeeStatus.NEEDS_ACTION;
}

export function mapCalendarListEntryToCalendarRecord(
  entry: GoogleCalendarEntry & { id: string },
  providerRecordId: string,
): CalendarRecord {
  return CalendarRecord.create({
    id: entry.id,
    providerRecordId,
    acl: entry.accessRole === undefined ? undefined : mapAccessRoleToCalendarAcl(entry.accessRole),
    color: entry.backgroundColor,
    isPrimary: entry.primary === true,
    summary: entry.summaryOverride ?? entry.summary,
    timeZone: entry.timeZone,
    reminderMinutes: entry.defaultReminders?.map(({ minutes = 0 }) => minutes),
    meetingSolutions: [...(entry.conferenceProperties?.allowedConferenceSolutionTypes ?? []), 'zoom'],
  });
}

function mapEntryPoint({
  entryPointType,
  label = '',
  uri = '',
  pin = null,
}: Omit<gapi.client.calendar.EntryPoint, 'pin'> & { pin?: string | null }): CalendarConferenceEntry[] {
  switch (entryPointType) {
    case 'video':
    case 'phone':
      return [{ type: entryPointType, label, uri, pin }];
    case 'more':
      return [{ type: 'instructions', uri }];
    default:
      return [];
  }
}

export function mapGoolgeCalendarEntryToCalendarConfrenceRecord(
  event: Pick<GoogleEvent, 'conferenceData' | 'location' | 'description'>,
): CalendarConferenceRecord | null {
  const { conferenceData } = event;
  if (!conferenceData) return findConference(event.location, event.description);
  const { conferenceSolution, entryPoints = [] } = conferenceData;
  const entries = entryPoints.flatMap(mapEntryPoint);
  if (!conferenceSolution || !entries.some(({ type }) => type !== 'instructions')) return null;
  return {
    solutionName: conferenceSolution.name ?? '',
    entries: entries.toSorted((a, b) => ENTRY_ORDER.indexOf(a.type) - ENTRY_ORDER.indexOf(b.type)),
  };
}

/** Returns the start of the local day, or its last minute. */
export function getYearMonthDateHourMinuteFromYyyyMmDdHhMmWithTimeZone(
  text: string,
  isEnd = false,
): LocalDateParts | null {
  const day = /^\d{4}-\d\d-\d\d$/.test(text) ? parseLocalDay(text) : null;
  if (!day) return null;
  return {
    year: day.getFullYear(),
    month: day.getMonth(),
    date: day.getDate(),
    hour: isEnd ? 23 : 0,
    minute: isEnd ? 59 : 0,
  };
}

export function mapAttendees(attendees: readonly gapi.client.calendar.EventAttendee[] = []): EventAttendee[] {
  return attendees
    .filter(({ email }) => email)
    .map(
      (attendee): EventAttendee => ({
        email: attendee.email ?? '',
        phone: '',
        name: attendee.displayName ?? '',
        isOrganizer: attendee.organizer === true,
        self: attendee.self === true,
        status: mapAttendeeResponseStatus(attendee.responseStatus),
      }),
    )
    .toSorted(
      (a, b) =>
        Number(b.isOrganizer) - Number(a.isOrganizer) ||
        Number(b.self) - Number(a.self) ||
        b.status - a.status,
    );
}

/** Google's end day is not part of the event. */
function mapAllDayTimes(start: string, end: string): [start: string, end: string] {
  const first = parseLocalDay(start);
  const next = parseLocalDay(end);
  if (!first || !next) return [start, end];
  const last = isSameDay(first, next) ? first : addDays(next, -1);
  return [first.toISOString(), last.toISOString()];
}

export function mapEventToCalendarEventRecord(
  calendar: CalendarRecord,
  event: GoogleEvent,
  providerRecordId: string,
): CalendarEventRecord {
  const isAllDay = event.start?.date !== undefined;
  const startText = event.start?.date ?? event.start?.dateTime ?? '';
  const endText = event.end?.date ?? event.end?.dateTime ?? '';
  const [startDateTime, endDateTime] = isAllDay ? mapAllDayTimes(startText, endText) : [startText, endText];
  const originalDay = event.originalStartTime?.date;
  const attendees = mapAttendees(event.attendees);
  const self = attendees.find((attendee) => attendee.self);
  const isOfUser = !new Set<string | undefined>(Object.values(GoogleEventType)).has(event.eventType);
  return CalendarEventRecord.create({
    id: event.id,
    iCalUid: event.iCalUID,
    providerRecordId,
    calendarId: calendar.id,
    eventType: event.eventType,
    conference: mapGoolgeCalendarEntryToCalendarConfrenceRecord(event),
    isAllDay,
    startDateTime,
    endDateTime,
    startTimeZone: event.start?.timeZone ?? calendar.timeZone,
    endTimeZone: event.end?.timeZone ?? calendar.timeZone,
    isRecurrent: event.recurringEventId !== undefined,
    recurrentId: event.recurringEventId,
    originalStartDateTime: originalDay
      ? parseLocalDay(originalDay)?.toISOString()
      : event.originalStartTime?.dateTime,
    location: event.location,
    status: mapGapiEventStatus(event.status),
    summary: event.summary,
    description: event.description,
    updatedAt: event.updated,
    attendees,
    responseRequested: self !== undefined,
    responseStatus: self?.status,
    editable:
      (event.guestsCanModify === true && self !== undefined) || (isCalendarWritable(calendar) && isOfUser),
    reminderMinutes: [
      ...(event.reminders?.useDefault ? calendar.reminderMinutes : []),
      ...(event.reminders?.overrides ?? []).map(({ minutes = 0 }) => minutes),
    ],
  });
}

/** Converts Google's calendars and events. Convert the calendars first, because events depend on them. */
export class CalendarGoogleRestAdapterSerializer {
  private readonly _calendars = new Map<string, CalendarRecord>();
  private readonly _providerRecordId: string;

  constructor({ providerRecordId }: { providerRecordId: string }) {
    this._providerRecordId = providerRecordId;
  }

  serializeCalendarListEntries(entries: readonly GoogleCalendarEntry[]): CalendarRecord[] {
    this.clear();
    for (const entry of entries) {
      const { id } = entry;
      if (!id) continue;
      try {
        this._calendars.set(
          id,
          mapCalendarListEntryToCalendarRecord({ ...entry, id }, this._providerRecordId),
        );
      } catch (error) {
        // One calendar that can't be understood must not hide the others.
        VelmoErrorReporter.captureException(error);
      }
    }
    return [...this._calendars.values()];
  }

  /** Skips events without an ID, a start or an end. */
  serializeEvents(calendarId: string, events: readonly GoogleEvent[]): CalendarEventRecord[] {
    const calendar = this._calendars.get(calendarId);
    if (!calendar) return [];
    return events
      .filter(({ id, start, end }) => id && (start?.date ?? start?.dateTime) && (end?.date ?? end?.dateTime))
      .map((event) => mapEventToCalendarEventRecord(calendar, event, this._providerRecordId));
  }

  clear(): void {
    this._calendars.clear();
  }

  destroy(): void {
    this.clear();
  }
}
