import { getSystemTimeZoneOnce } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { CalendarEventStatus } from '../../../../model/enums/CalendarEventStatus';
import { NOT_INITIALIZED_ID } from '../../../../model/records/NOT_INITIALIZED_ID';

export interface EventAttendee {
  readonly email: string;
  readonly phone: string;
  readonly name: string;
  readonly isOrganizer: boolean;
  /** Whether this is the signed-in user. Only Google marks it. */
  readonly self: boolean;
  readonly status: CalendarEventAttendeeStatus;
}

export type CalendarConferenceEntry =
  | {
      readonly type: 'video' | 'phone';
      readonly uri: string;
      readonly label: string;
      readonly pin: string | null;
    }
  | { readonly type: 'instructions'; readonly uri: string };

/** How to join an event's call. The first "video" entry is the link to join with. */
export interface CalendarConferenceRecord {
  readonly solutionName: string;
  readonly entries: readonly CalendarConferenceEntry[];
}

/** A moment in local time. `month` starts at 0. */
export interface LocalDateParts {
  readonly year: number;
  readonly month: number;
  readonly date: number;
  readonly hour: number;
  readonly minute: number;
}

/**
 * One event, or one occurrence of a series, in the same form for every provider. It is a plain object, so
 * that the browser database can store it.
 *
 * An all-day event starts and ends at the local midnights of its first and last day.
 */
export interface CalendarEventRecord {
  providerRecordId: string;
  id: string;
  /** For iCloud, the ID of the series. */
  iCalUid: string | null;
  /** The address of an iCloud event on its server. */
  canonicalUrl: string;
  calendarId: string;
  /** Google's type, such as "birthday". Undefined for the other providers. */
  eventType: string | undefined;
  conference: CalendarConferenceRecord | null;
  /** An ISO 8601 date and time. */
  startDateTime: string;
  startTimeZone: string;
  endDateTime: string;
  endTimeZone: string;
  isAllDay: boolean;
  /** Whether this is an occurrence of a series. `recurrentId` is the ID of the series. */
  isRecurrent: boolean;
  recurrentId: string | undefined;
  /** When the series has this occurrence, even if it was moved by itself. Undefined if that isn't known. */
  originalStartDateTime?: string | undefined;
  location: string | null;
  status: CalendarEventStatus;
  summary: string;
  description: string;
  attendees: readonly EventAttendee[];
  /** `startDateTime` and `endDateTime` in local time, or null if they aren't valid. */
  start: LocalDateParts | null;
  end: LocalDateParts | null;
  /** When the provider's copy was last changed. */
  updatedAt: string | undefined;
  /** Whether the organizer asked the user to accept or decline. */
  responseRequested: boolean | undefined;
  responseStatus: CalendarEventAttendeeStatus | undefined;
  editable: boolean;
  /** In minutes before the start, ascending. */
  reminderMinutes: readonly number[];
}

type Fields = { readonly [K in keyof CalendarEventRecord]?: CalendarEventRecord[K] | undefined };

/** Returns null if the text isn't a valid date. */
export function getYearMonthDateHourMinuteFromRfc3339WithTimeZone(text: string): LocalDateParts | null {
  const time = new Date(text);
  if (Number.isNaN(time.getTime())) return null;
  return {
    year: time.getFullYear(),
    month: time.getMonth(),
    date: time.getDate(),
    hour: time.getHours(),
    minute: time.getMinutes(),
  };
}

/**
 * Returns an all-day event with the midnights of its days in the current time zone. Those that it was created with lie
 * in the middle of a day after the user has travelled.
 */
export function withCurrentMidnights(event: CalendarEventRecord): CalendarEventRecord {
  if (!event.isAllDay || !event.start || !event.end) return event;
  const getMidnight = ({ year, month, date }: LocalDateParts) => new Date(year, month, date);
  const start = getMidnight(event.start);
  const end = getMidnight(event.end);
  if (start.getTime() === Date.parse(event.startDateTime) && end.getTime() === Date.parse(event.endDateTime))
    return event;
  return { ...event, startDateTime: start.toISOString(), endDateTime: end.toISOString() };
}

export const CalendarEventRecord = {
  create(fields: Fields): CalendarEventRecord {
    const { startDateTime = '', endDateTime = '' } = fields;
    return {
      providerRecordId: fields.providerRecordId ?? NOT_INITIALIZED_ID,
      id: fields.id ?? NOT_INITIALIZED_ID,
      iCalUid: fields.iCalUid ?? null,
      canonicalUrl: fields.canonicalUrl ?? '',
      calendarId: fields.calendarId ?? NOT_INITIALIZED_ID,
      eventType: fields.eventType,
      conference: fields.conference ?? null,
      startDateTime,
      startTimeZone: fields.startTimeZone ?? getSystemTimeZoneOnce(),
      endDateTime,
      endTimeZone: fields.endTimeZone ?? getSystemTimeZoneOnce(),
      isAllDay: fields.isAllDay ?? false,
      isRecurrent: fields.isRecurrent ?? false,
      recurrentId: fields.recurrentId,
      originalStartDateTime: fields.originalStartDateTime,
      location: fields.location ?? null,
      status: fields.status ?? CalendarEventStatus.CONFIRMED,
      summary: fields.summary ?? '',
      description: fields.description ?? '',
      attendees: fields.attendees ?? [],
      start: getYearMonthDateHourMinuteFromRfc3339WithTimeZone(startDateTime),
      end: getYearMonthDateHourMinuteFromRfc3339WithTimeZone(endDateTime),
      updatedAt: fields.updatedAt,
      responseRequested: fields.responseRequested,
      responseStatus: fields.responseStatus,
      editable: fields.editable ?? false,
      reminderMinutes: (fields.reminderMinutes ?? []).toSorted((a, b) => a - b),
    };
  },

  /** Changes the record in place. `start` and `end` keep their values if the new date isn't valid. */
  set<K extends keyof CalendarEventRecord>(
    record: CalendarEventRecord,
    key: K,
    value: CalendarEventRecord[K],
  ): void {
    record[key] = value;
    const isAllDayChange = key === 'isAllDay';
    if (isAllDayChange || key === 'startDateTime') {
      record.start = getYearMonthDateHourMinuteFromRfc3339WithTimeZone(record.startDateTime) ?? record.start;
    }
    if (isAllDayChange || key === 'endDateTime') {
      record.end = getYearMonthDateHourMinuteFromRfc3339WithTimeZone(record.endDateTime) ?? record.end;
    }
  },
};
