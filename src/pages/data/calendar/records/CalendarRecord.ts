import { getSystemTimeZoneOnce } from '../../../../i18n/timeZones/getSystemTimeZone';
import { CalendarAcl } from '../../../../model/enums/CalendarAcl';

/** The color of calendars for which the provider has none. */
export const DEFAULT_CALENDAR_COLOR = '#0da5f3';

/** One calendar of a connected account, in the same form for every provider. */
export interface CalendarRecord {
  /** The provider's ID. It is only unique within one account, because two accounts can share a calendar. */
  readonly id: string;
  readonly providerRecordId: string;
  readonly color: string;
  readonly acl: CalendarAcl;
  readonly isPrimary: boolean;
  readonly summary: string;
  /** An IANA name. */
  readonly timeZone: string;
  /** The default reminders, in minutes before the start, ascending. */
  readonly reminderMinutes: readonly number[];
  /** The conference services that can be added to an event, as the provider names them, and "zoom". */
  readonly meetingSolutions: readonly string[];
}

type Fields = Pick<CalendarRecord, 'id' | 'providerRecordId'> & {
  readonly [K in keyof CalendarRecord]?: CalendarRecord[K] | undefined;
};

export const CalendarRecord = {
  create({ id, providerRecordId, ...fields }: Fields): CalendarRecord {
    return {
      id,
      providerRecordId,
      color: fields.color ?? DEFAULT_CALENDAR_COLOR,
      acl: fields.acl ?? CalendarAcl.READER,
      isPrimary: fields.isPrimary ?? false,
      summary: fields.summary ?? '',
      timeZone: fields.timeZone ?? getSystemTimeZoneOnce(),
      reminderMinutes: (fields.reminderMinutes ?? []).toSorted((a, b) => a - b),
      meetingSolutions: [...(fields.meetingSolutions ?? [])],
    };
  },
};

export function isCalendarWritable({ acl }: Pick<CalendarRecord, 'acl'>): boolean {
  return acl === CalendarAcl.OWNER || acl === CalendarAcl.WRITER;
}

interface CalendarAddress {
  readonly calendarId?: string | null | undefined;
  readonly providerRecordId?: string | undefined;
}

/**
 * Accounts can share a calendar. Returns it from the given account. If none is given, prefers an account that
 * can write it.
 */
export function findCalendar(
  calendars: readonly CalendarRecord[],
  { calendarId, providerRecordId }: CalendarAddress,
): CalendarRecord | undefined {
  const found = calendars.filter(({ id }) => id === calendarId);
  const own = found.find((calendar) => calendar.providerRecordId === providerRecordId);
  return own ?? found.find(isCalendarWritable) ?? found[0];
}
