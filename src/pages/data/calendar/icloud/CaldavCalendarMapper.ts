import { addDays, isSameDay } from 'date-fns';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { CalendarEventRecord, type EventAttendee } from '../records/CalendarEventRecord';
import { CalendarRecord, isCalendarWritable } from '../records/CalendarRecord';
import { parseLocalDay } from '../records/localDay';
import { hasOffset, parseWallClock } from '../records/zonedTime';
import type { CaldavCalendar, CaldavEvent, CaldavTime } from './CaldavEvent';
import { mapConferenceDataFromDescription } from './conferenceBlock';

const ATTENDEE_STATUSES: Record<string, CalendarEventAttendeeStatus> = {
  DECLINED: CalendarEventAttendeeStatus.DECLINED,
  TENTATIVE: CalendarEventAttendeeStatus.TENTATIVE,
  ACCEPTED: CalendarEventAttendeeStatus.ACCEPTED,
};

export function mapAttendeeResponseStatus(status: string | undefined): CalendarEventAttendeeStatus {
  return ATTENDEE_STATUSES[status ?? ''] ?? CalendarEventAttendeeStatus.NEEDS_ACTION;
}

export function mapAttendees({ attendees = [] }: CaldavEvent): EventAttendee[] {
  return attendees
    .map(({ email, phone, name, status, is_organizer }) => ({
      email: email ?? '',
      phone: phone ?? '',
      name: name || email || phone || '',
      isOrganizer: is_organizer === true,
      self: false,
      status: mapAttendeeResponseStatus(status),
    }))
    .toSorted((a, b) => Number(b.isOrganizer) - Number(a.isOrganizer) || a.status - b.status);
}

/** A time without an offset is what the clocks of its zone show, which may not be the user's zone. */
function mapTime({ dt, timezone_id: timeZone }: CaldavTime): string {
  if (hasOffset(dt) || !timeZone) return dt;
  const time = parseWallClock(dt, timeZone);
  return Number.isNaN(time) ? dt : new Date(time).toISOString();
}

/** The service's end day is not part of the event. */
function mapAllDayTimes({ start, end }: CaldavEvent): [start: string, end: string] {
  const first = parseLocalDay(start.dt);
  const next = parseLocalDay(end.dt);
  if (!first || !next) return [start.dt, end.dt];
  const last = isSameDay(first, next) ? next : addDays(next, -1);
  return [first.toISOString(), last.toISOString()];
}

/** Reads when the series has an occurrence from its ID, as in "uid_20240503T073000Z" or "uid_20240503". */
function readOriginalStart(id: string): string | undefined {
  const [, year, month, day, time] = /_(\d{4})(\d\d)(\d\d)(?:T(\d{6})Z)?$/.exec(id) ?? [];
  if (!day) return undefined;
  const date = `${year}-${month}-${day}`;
  return time ? `${date}T${time.replace(/..(?=.)/g, '$&:')}.000Z` : parseLocalDay(date)?.toISOString();
}

export function mapEventToCalendarEventRecord(
  calendar: CalendarRecord,
  event: CaldavEvent,
  providerRecordId: string,
): CalendarEventRecord {
  const [startDateTime, endDateTime] = event.is_all_day
    ? mapAllDayTimes(event)
    : [mapTime(event.start), mapTime(event.end)];
  const self = event.attendees?.find((attendee) => attendee.self === true);
  const seriesId = event.recurrence_master_id || undefined;
  return CalendarEventRecord.create({
    id: event.id,
    iCalUid: seriesId,
    canonicalUrl: event.canonical_url,
    providerRecordId,
    calendarId: calendar.id,
    isAllDay: event.is_all_day,
    startDateTime,
    endDateTime,
    startTimeZone: event.start.timezone_id || calendar.timeZone,
    endTimeZone: event.end.timezone_id || calendar.timeZone,
    isRecurrent: seriesId !== undefined,
    recurrentId: seriesId,
    originalStartDateTime: seriesId && readOriginalStart(event.id),
    location: event.location,
    summary: event.summary,
    attendees: mapAttendees(event),
    responseRequested: self !== undefined,
    responseStatus: self && mapAttendeeResponseStatus(self.status),
    editable: self?.is_organizer === true || isCalendarWritable(calendar),
    ...mapConferenceDataFromDescription(event.description),
  });
}

/** Converts iCloud's calendars and events. Convert the calendars first, because events depend on them. */
export class CaldavCalendarMapper {
  private readonly _calendars = new Map<string, CalendarRecord>();
  private readonly _providerRecordId: string;
  private readonly _meetingSolutions: readonly string[];

  constructor({
    providerRecordId,
    availableMeetingSolutions = [],
  }: {
    providerRecordId: string;
    availableMeetingSolutions?: readonly string[];
  }) {
    this._providerRecordId = providerRecordId;
    this._meetingSolutions = availableMeetingSolutions;
  }

  /** The first calendar is the account's main one. */
  serializeCalendarListEntries(calendars: readonly CaldavCalendar[]): CalendarRecord[] {
    this.clear();
    calendars.forEach(({ id, name, color }, index) => {
      const calendar = CalendarRecord.create({
        id,
        providerRecordId: this._providerRecordId,
        isPrimary: index === 0,
        acl: CalendarAcl.OWNER,
        summary: name,
        color: color || undefined,
        meetingSolutions: this._meetingSolutions,
      });
      this._calendars.set(id, calendar);
    });
    return [...this._calendars.values()];
  }

  /** Skips events without an ID, a start or an end. */
  serializeEvents(calendarId: string, events: readonly CaldavEvent[]): CalendarEventRecord[] {
    const calendar = this._calendars.get(calendarId);
    if (!calendar) return [];
    return events
      .filter(({ id, start, end }) => id && start?.dt && end?.dt)
      .map((event) => mapEventToCalendarEventRecord(calendar, event, this._providerRecordId));
  }

  clear(): void {
    this._calendars.clear();
  }

  destroy(): void {
    this.clear();
  }
}
