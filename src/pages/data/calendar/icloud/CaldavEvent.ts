/** A calendar of the service's iCloud interface. */
export interface CaldavCalendar {
  readonly id: string;
  readonly name: string;
  readonly color?: string;
  /** An integer. The calendar with the lowest one is the account's main calendar. */
  readonly order: string;
}

export interface CaldavTime {
  /** "yyyy-MM-dd", or what the clocks of the zone show, as in "2024-05-03T09:30:00.000". */
  readonly dt: string;
  readonly timezone_id: string;
}

export interface CaldavAttendee {
  readonly name?: string | null;
  readonly phone?: string | null;
  readonly email?: string | null;
  readonly status: string;
  readonly is_organizer: boolean;
  /** Only sent by the service. */
  readonly self?: boolean;
}

/** An event of the service's iCloud interface. */
export interface CaldavEvent {
  readonly id: string;
  readonly summary: string;
  readonly description: string;
  readonly location?: string | undefined;
  /** Without the "RRULE:" prefix. */
  readonly rrule?: string | undefined;
  readonly start: CaldavTime;
  /** For an all-day event, the day after its last day. */
  readonly end: CaldavTime;
  readonly is_all_day: boolean;
  readonly attendees?: readonly CaldavAttendee[];
  /** The event's address on the CalDAV server. */
  readonly canonical_url?: string | undefined;
  readonly recurrence_master_id?: string | undefined;
}
