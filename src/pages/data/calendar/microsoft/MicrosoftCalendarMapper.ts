import type { ResponseStatus } from '@microsoft/microsoft-graph-types';
import { addDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { CalendarEventStatus } from '../../../../model/enums/CalendarEventStatus';
import {
  type CalendarConferenceEntry,
  type CalendarConferenceRecord,
  CalendarEventRecord,
  type EventAttendee,
} from '../records/CalendarEventRecord';
import { CalendarRecord, isCalendarWritable } from '../records/CalendarRecord';
import { parseLocalDay } from '../records/localDay';
import { findConference } from '../records/meetingSolutions';
import { formatZonedDay, parseWallClock } from '../records/zonedTime';
import { getIanaTimeZone } from './getIanaTimeZone';
import type { GraphCalendar, GraphEvent } from './graphEvents';

const ATTENDEE_STATUSES: Record<string, CalendarEventAttendeeStatus> = {
  declined: CalendarEventAttendeeStatus.DECLINED,
  tentativelyAccepted: CalendarEventAttendeeStatus.TENTATIVE,
  accepted: CalendarEventAttendeeStatus.ACCEPTED,
};

const EVENT_STATUSES: Record<string, CalendarEventStatus> = {
  accepted: CalendarEventStatus.CONFIRMED,
  declined: CalendarEventStatus.CANCELLED,
};

export function mapAttendeeResponseStatus(
  status: ResponseStatus | null | undefined,
): CalendarEventAttendeeStatus {
  return ATTENDEE_STATUSES[status?.response ?? ''] ?? CalendarEventAttendeeStatus.NEEDS_ACTION;
}

/** The event's status is the user's own response to its invitation. */
export function mapGapiEventStatus(status: ResponseStatus | null | undefined): CalendarEventStatus {
  return EVENT_STATUSES[status?.response ?? ''] ?? CalendarEventStatus.TENTATIVE;
}

export function mapCalendarEntryToCalendarConfrenceRecord(
  event: Pick<GraphEvent, 'onlineMeeting' | 'location' | 'body'>,
): CalendarConferenceRecord | null {
  const { onlineMeeting } = event;
  if (!onlineMeeting) return findConference(event.location?.displayName, event.body?.content);
  const { joinUrl, quickDial } = onlineMeeting;
  const entries: CalendarConferenceEntry[] = [];
  if (joinUrl) entries.push({ type: 'video', label: 'Video call', uri: joinUrl, pin: null });
  if (quickDial) entries.push({ type: 'instructions', uri: quickDial });
  return { solutionName: 'Outlook', entries };
}

export function mapAttendees(attendees: GraphEvent['attendees']): EventAttendee[] {
  return (attendees ?? [])
    .flatMap(({ emailAddress, status }): EventAttendee[] => {
      if (!emailAddress?.address) return [];
      return [
        {
          email: emailAddress.address,
          phone: '',
          name: emailAddress.name ?? '',
          isOrganizer: status?.response === 'organizer',
          self: false,
          status: mapAttendeeResponseStatus(status),
        },
      ];
    })
    .toSorted((a, b) => Number(b.isOrganizer) - Number(a.isOrganizer) || a.status - b.status);
}

function toIsoText(time: Date | number | null): string {
  const date = new Date(time ?? Number.NaN);
  return Number.isNaN(date.getTime()) ? '' : date.toISOString();
}

/** Microsoft gives the original start in UTC, which for an all-day event is the midnight of its zone or of UTC. */
function readOriginalStart({
  isAllDay,
  originalStart,
  originalStartTimeZone,
}: GraphEvent): string | undefined {
  if (!isAllDay || !originalStart) return originalStart ?? undefined;
  const isUtcDay = /T00:00(?::00(?:\.0+)?)?(?:Z|$)/.test(originalStart);
  const zone = getIanaTimeZone(originalStartTimeZone) ?? getSystemTimeZone();
  const day = isUtcDay ? originalStart : formatZonedDay(Date.parse(originalStart), zone);
  return parseLocalDay(day)?.toISOString();
}

export function mapEventToCalendarEventRecord(
  calendar: CalendarRecord,
  event: GraphEvent,
  providerRecordId: string,
): CalendarEventRecord {
  const isAllDay = event.isAllDay === true;
  const startTimeZone = getIanaTimeZone(event.start?.timeZone) ?? calendar.timeZone;
  const endTimeZone = getIanaTimeZone(event.end?.timeZone) ?? calendar.timeZone;
  const startText = event.start?.dateTime ?? '';
  const endText = event.end?.dateTime ?? '';
  // The end day of an all-day event is not part of it.
  const next = parseLocalDay(endText);
  return CalendarEventRecord.create({
    id: event.id,
    providerRecordId,
    iCalUid: event.iCalUId,
    calendarId: calendar.id,
    conference: mapCalendarEntryToCalendarConfrenceRecord(event),
    isAllDay,
    startDateTime: toIsoText(isAllDay ? parseLocalDay(startText) : parseWallClock(startText, startTimeZone)),
    endDateTime: toIsoText(isAllDay ? next && addDays(next, -1) : parseWallClock(endText, endTimeZone)),
    startTimeZone,
    endTimeZone,
    isRecurrent: Boolean(event.seriesMasterId),
    recurrentId: event.seriesMasterId || undefined,
    originalStartDateTime: event.type === 'exception' ? readOriginalStart(event) : undefined,
    location: event.location?.displayName,
    status: mapGapiEventStatus(event.responseStatus),
    summary: event.subject ?? undefined,
    description: event.bodyPreview ?? undefined,
    attendees: mapAttendees(event.attendees),
    updatedAt: event.lastModifiedDateTime ?? undefined,
    responseRequested: event.responseRequested === true && event.isOrganizer !== true,
    responseStatus: mapAttendeeResponseStatus(event.responseStatus),
    editable: event.isOrganizer === true || isCalendarWritable(calendar),
    reminderMinutes:
      typeof event.reminderMinutesBeforeStart === 'number' ? [event.reminderMinutesBeforeStart] : [],
  });
}

/** Converts Microsoft's calendars and events. Convert the calendars first, because events depend on them. */
export class MicrosoftCalendarMapper {
  private readonly _calendars = new Map<string, CalendarRecord>();
  private readonly _providerRecordId: string;

  constructor({ providerRecordId }: { providerRecordId: string }) {
    this._providerRecordId = providerRecordId;
  }

  serializeCalendarListEntries(calendars: readonly GraphCalendar[]): CalendarRecord[] {
    this.clear();
    for (const calendar of calendars) {
      if (!calendar.id) continue;
      const isPrimary = calendar.isDefaultCalendar === true;
      const solutions = calendar.allowedOnlineMeetingProviders ?? [];
      this._calendars.set(
        calendar.id,
        CalendarRecord.create({
          id: calendar.id,
          providerRecordId: this._providerRecordId,
          acl: calendar.canEdit ? CalendarAcl.WRITER : CalendarAcl.READER,
          color: calendar.hexColor || undefined,
          isPrimary,
          summary: (isPrimary ? calendar.owner?.name : calendar.name) ?? undefined,
          meetingSolutions: [...solutions.filter((solution) => solution !== 'unknown'), 'zoom'],
        }),
      );
    }
    return [...this._calendars.values()];
  }

  /** Skips events without an ID, a start or an end, and invitations that their organizer has cancelled. */
  serializeEvents(calendarId: string, events: readonly GraphEvent[]): CalendarEventRecord[] {
    const calendar = this._calendars.get(calendarId);
    if (!calendar) return [];
    return events
      .filter(
        ({ id, start, end, isCancelled }) => id && start?.dateTime && end?.dateTime && isCancelled !== true,
      )
      .map((event) => mapEventToCalendarEventRecord(calendar, event, this._providerRecordId));
  }

  clear(): void {
    this._calendars.clear();
  }

  destroy(): void {
    this.clear();
  }
}
