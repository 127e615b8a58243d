import { addDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { EventAddress, EventWriter, ProviderCopy, WriteOptions } from '../events/EventWriter';
import { getAttendeeKey } from '../records/attendees';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay, parseLocalDay } from '../records/localDay';
import { parseLastDay, parseWallClock } from '../records/zonedTime';
import { calendarGoogleRecurrenceMapper } from '../recurrence/calendarGoogleRecurrenceMapper';
import { mapAttendees } from './CaldavCalendarMapper';
import type { CaldavEvent } from './CaldavEvent';
import { type CaldavAccount, caldavCalendarFetcher } from './caldavCalendarFetcher';
import { mapConferenceDataFromDescription } from './conferenceBlock';
import { uiToCaldavMapper } from './uiToCaldavMapper';

export class ICloudEventWriter implements EventWriter {
  private readonly _account: CaldavAccount;

  constructor({ username = '' }: CalendarProviderRecord, authToken: string, signal?: AbortSignal) {
    this._account = { username, authToken, signal };
  }

  async read({ calendarId, id, canonicalUrl }: EventAddress): Promise<ProviderCopy | null> {
    const [event] = await caldavCalendarFetcher.getSingleEvent(this._account, calendarId, canonicalUrl, id);
    return event?.start?.dt && event.end?.dt ? this._createCopy(calendarId, event, canonicalUrl) : null;
  }

  create(payload: EventFormPayload, { conference }: WriteOptions, id: string): Promise<void> {
    const event = uiToCaldavMapper.fromCreationPayload(payload, conference.record);
    return this._create(payload.calendarId ?? '', { ...event, id });
  }

  delete({ calendarId, id, canonicalUrl }: EventAddress): Promise<void> {
    return caldavCalendarFetcher.deleteEvent(this._account, calendarId, canonicalUrl, id);
  }

  async findCreated(id: string, attempts: readonly EventFormPayload[]): Promise<ProviderCopy | null> {
    for (const { calendarId, startDateTime } of attempts) {
      const canonicalUrl = await this._findUrl(calendarId ?? '', id, startDateTime);
      if (canonicalUrl) return this.read({ calendarId: calendarId ?? '', id, canonicalUrl });
    }
    return null;
  }

  private _create(calendarId: string, event: CaldavEvent): Promise<void> {
    return caldavCalendarFetcher.createEvent(this._account, calendarId, event);
  }

  private _createCopy(calendarId: string, event: CaldavEvent, canonicalUrl: string): ProviderCopy {
    const account = [this._account, calendarId] as const;
    const timeZone = event.start.timezone_id || getSystemTimeZone();
    const url = event.canonical_url ?? canonicalUrl;
    const replace = (changed: CaldavEvent) =>
      caldavCalendarFetcher.updateEvent(...account, { ...changed, canonical_url: url });
    return {
      updatedAt: null,
      start: event.is_all_day
        ? (parseLocalDay(event.start.dt)?.getTime() ?? Number.NaN)
        : parseWallClock(event.start.dt, timeZone),
      end: event.is_all_day
        ? parseLastDay(event.end.dt)
        : parseWallClock(event.end.dt, event.end.timezone_id || timeZone),
      timeZone,
      rule: event.rrule ?? '',
      texts: {
        summary: event.summary ?? '',
        location: event.location ?? '',
        description: mapConferenceDataFromDescription(event.description).description,
      },
      attendeeKeys: mapAttendees(event).map(getAttendeeKey),
      description: null,
      readRecurrence: (weekStartOn: WeekdayShort) =>
        calendarGoogleRecurrenceMapper.mapGoogleToRecurrence({
          recurrence: event.rrule ? [`RRULE:${event.rrule}`] : [],
          timezone: timeZone,
          weekStartOn,
          startDate: event.start.dt,
        }),
      update: (payload, { conference }) =>
        replace(uiToCaldavMapper.applyUpdateToCalDavEvent(event, conference.record, payload)),
      updateSeries: (payload, { conference }, occurrenceStart) =>
        replace(uiToCaldavMapper.fromAllEvents(event, conference.record, payload, occurrenceStart)),
      prepareFollowing: (payload, options, id) =>
        this._prepareFollowing(calendarId, event, payload, options, id),
      endBefore: (time) => replace(uiToCaldavMapper.fromDeleteRecurrentFrom(event, time).updatedEvent),
      delete: () => caldavCalendarFetcher.deleteEvent(...account, url, event.id),
      answer: (status) => caldavCalendarFetcher.updateEventStatus(...account, url, status),
    };
  }

  private _prepareFollowing(
    calendarId: string,
    series: CaldavEvent,
    payload: EventUpdatePayload,
    { conference }: WriteOptions,
    id: string,
  ) {
    const { newEvent } = uiToCaldavMapper.fromThisAndTheFollowing(series, conference.record, payload);
    return {
      id,
      create: () => this._create(calendarId, { ...newEvent, id }),
      delete: async () => {
        const canonicalUrl = await this._findUrl(calendarId, id, payload.startDateTime);
        if (canonicalUrl) await this.delete({ calendarId, id, canonicalUrl });
      },
    };
  }

  /** The service doesn't return the address of a new event, so look for the event on its first day. */
  private async _findUrl(calendarId: string, id: string, start: number): Promise<string | undefined> {
    const [, events] = await caldavCalendarFetcher.fetchEvents({
      ...this._account,
      calendarId,
      start: formatDay(start),
      end: formatDay(addDays(start, 1).getTime()),
    });
    return events.find((event) => event.id === id || event.recurrence_master_id === id)?.canonical_url;
  }
}
