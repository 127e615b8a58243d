import type { CalendarEventRecurrence } from '../recurrence/CalendarEventRecurrence';
import type { EventAttendee } from './CalendarEventRecord';

/** The value of the event form. */
export interface EventFormPayload {
  readonly summary: string;
  readonly description: string;
  /** In epoch milliseconds. For an all-day event, the local midnights of its first and last day. */
  readonly startDateTime: number;
  readonly endDateTime: number;
  readonly isAllDay: boolean;
  readonly recurrence: CalendarEventRecurrence | null;
  readonly location: string;
  readonly attendees: readonly EventAttendee[];
  readonly calendarId?: string | null | undefined;
  /** The account through which the calendar is used, because two accounts can share one. */
  readonly providerRecordId?: string | undefined;
  /** The conference service for which a meeting is created with the event. */
  readonly meetingSolution?: string | undefined;
}

/**
 * A change of an event. Fields that are absent keep the provider's value: dragging an event sends only its
 * times. In particular, a `recurrence` of null turns a series into a single event, so leave it out unless the
 * user has changed it.
 */
export type EventUpdatePayload = Pick<EventFormPayload, 'startDateTime' | 'endDateTime'> & {
  readonly [K in keyof EventFormPayload]?: EventFormPayload[K] | undefined;
};
