import type { CalendarEventRecord } from './CalendarEventRecord';
import type { CalendarRecord } from './CalendarRecord';

export const CALENDAR_PROVIDERS = ['google', 'microsoft', 'apple'] as const;
export type CalendarProvider = (typeof CALENDAR_PROVIDERS)[number];

/** A connected account. The service creates it and keeps its credentials. */
export interface CalendarProviderRecord {
  readonly id: string;
  readonly provider: CalendarProvider;
  /** The account's e-mail address or name. */
  readonly name: string;
  /** Only for Google and Microsoft. Use `getProviderAccessToken`, because the service renews it. */
  readonly accessToken?: string;
  /** Only for iCloud: the Apple ID. */
  readonly username?: string;
  readonly config?: CalendarProviderConfig | null;
}

export interface CalendarProviderConfig {
  /** The IDs of the calendars that the user has hidden. */
  readonly disabledCalendars?: readonly string[];
  /** Birthdays are shown unless this is false. */
  readonly showBirthdays?: boolean;
}

/** An account with its calendars and the next events. */
export interface CalendarProviderState {
  readonly record: CalendarProviderRecord;
  readonly status: 'pending' | 'success' | 'error';
  readonly calendars: readonly CalendarRecord[];
  readonly events: readonly CalendarEventRecord[];
}
