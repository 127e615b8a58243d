import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { GoogleConferenceRequest } from '../google/uiToGoogleMapper';
import type { CalendarConferenceRecord } from '../records/CalendarEventRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import type { ReadRecurrence } from '../recurrence/CalendarEventRecurrence';

/** Addresses an event, or the series of an occurrence. */
export interface EventAddress {
  readonly calendarId: string;
  readonly id: string;
  /** Only for iCloud. */
  readonly canonicalUrl: string;
}

/** The video meeting of a written event, in the form that each provider needs. */
export interface EventConference {
  readonly google?: GoogleConferenceRequest | undefined;
  readonly record: CalendarConferenceRecord | null;
}

export interface WriteOptions {
  /** Whether Google sends e-mails to the guests. The other providers always do. */
  readonly sendUpdates: 'all' | 'none';
  readonly conference: EventConference;
}

/** What a list of events shows of an event. An Outlook description is shortened. */
export interface EventTexts {
  readonly summary: string;
  readonly location: string;
  readonly description: string;
}

/** An event as its provider has it. */
export interface ProviderCopy {
  /** When it was last changed, in epoch milliseconds, or null if the provider doesn't say. */
  readonly updatedAt: number | null;
  /** In epoch milliseconds. For an all-day event, the local midnight of its first day. */
  readonly start: number;
  /** For an all-day event, the local midnight of its last day. */
  readonly end: number;
  readonly timeZone: string;
  /** Identifies the rule of the series, to find out whether a request has changed it. */
  readonly rule: string;
  readonly texts: EventTexts;
  /** Identify the guests, as `getAttendeeKey` does. */
  readonly attendeeKeys: readonly string[];
  /** The user's response to the invitation, for providers on which single occurrences can have their own. */
  readonly responseStatus?: CalendarEventAttendeeStatus | undefined;
  /** The complete description. Null if the events of a list contain it too. */
  readonly description: string | null;
  readRecurrence(weekStartOn: WeekdayShort): ReadRecurrence;
  update(payload: EventUpdatePayload, options: WriteOptions): Promise<void>;
  /** Applies an update of one occurrence to the series. `occurrenceStart` is its start before the update. */
  updateSeries(payload: EventUpdatePayload, options: WriteOptions, occurrenceStart: number): Promise<void>;
  /** Prepares the series that continues this one from an occurrence with the given update. `id` is a UUID. */
  prepareFollowing(payload: EventUpdatePayload, options: WriteOptions, id: string): FollowingSeries;
  /** Ends the series before the local day of `time`. */
  endBefore(time: number, options: WriteOptions): Promise<void>;
  delete(sendUpdates: WriteOptions['sendUpdates']): Promise<void>;
  answer(status: CalendarEventAttendeeStatus): Promise<void>;
}

/** A new series whose ID exists before it is created, so that a repeated creation has no effect. */
export interface FollowingSeries {
  /** Undefined until the series has been created. */
  readonly id: string | undefined;
  create(): Promise<void>;
  delete(): Promise<void>;
}

/** Writes the events of one account. */
export interface EventWriter {
  /** Resolves with null if the event has no start or no end, or if Google has it only as a deleted one. */
  read(address: EventAddress): Promise<ProviderCopy | null>;
  /** `id` is a UUID. Never creates a second event with the same ID, but can reject with status 409 instead. */
  create(payload: EventFormPayload, options: WriteOptions, id: string): Promise<void>;
  /** Finds the event that one of the given attempts to create an event with this ID has made, if any. */
  findCreated(id: string, attempts: readonly EventFormPayload[]): Promise<ProviderCopy | null>;
  delete(address: EventAddress, sendUpdates: WriteOptions['sendUpdates']): Promise<void>;
}
