import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { getStatusCode } from '../accounts/CalendarRequestError';
import { getProviderAccessToken } from '../accounts/providerAccessTokens';
import type { EventAddress, EventWriter, ProviderCopy, WriteOptions } from '../events/EventWriter';
import { getAttendeeKey } from '../records/attendees';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { parseLocalDay } from '../records/localDay';
import { parseLastDay } from '../records/zonedTime';
import { calendarGoogleRecurrenceMapper } from '../recurrence/calendarGoogleRecurrenceMapper';
import { CalendarGoogleRestAdapterFetcher, type GoogleEvent } from './CalendarGoogleRestAdapterFetcher';
import { mapAttendees } from './CalendarGoogleRestAdapterSerializer';
import { uiToGoogleMapper } from './uiToGoogleMapper';

const NOT_FOUND = 404;
const CONFLICT = 409;

const ANSWERS: Partial<Record<CalendarEventAttendeeStatus, string>> = {
  [CalendarEventAttendeeStatus.ACCEPTED]: 'accepted',
  [CalendarEventAttendeeStatus.DECLINED]: 'declined',
};

/** Google allows no hyphens in the ID of an event. */
const toGoogleId = (id: string) => id.replaceAll('-', '');

const getQuery = ({ sendUpdates, conference }: WriteOptions, hasConference = !!conference.google) => ({
  sendUpdates,
  conferenceDataVersion: hasConference ? ('1' as const) : undefined,
});

export class GoogleEventWriter implements EventWriter {
  constructor(
    private readonly _record: CalendarProviderRecord,
    private readonly _signal?: AbortSignal,
  ) {}

  async read({ calendarId, id }: EventAddress): Promise<ProviderCopy | null> {
    const [event] = await this._fetcher.getSingleEvent(calendarId, id);
    const start = event?.start?.date ?? event?.start?.dateTime;
    // Google still returns a deleted event, with all its fields.
    if (event?.status === 'cancelled') return null;
    const end = event?.end?.date ?? event?.end?.dateTime;
    if (!event || !start || !end) return null;
    return this._createCopy(calendarId, { ...event, id }, start, end);
  }

  async create(payload: EventFormPayload, options: WriteOptions, id: string): Promise<void> {
    const event = uiToGoogleMapper.fromCreationPayload(payload, options.conference.google);
    await this._create(payload.calendarId ?? '', { ...event, id: toGoogleId(id) }, options);
  }

  async findCreated(id: string, [first]: readonly EventFormPayload[]): Promise<ProviderCopy | null> {
    try {
      return await this.read({ calendarId: first?.calendarId ?? '', id: toGoogleId(id), canonicalUrl: '' });
    } catch (error) {
      if (getStatusCode(error) === NOT_FOUND) return null;
      throw error;
    }
  }

  delete({ calendarId, id }: EventAddress, sendUpdates: WriteOptions['sendUpdates']): Promise<void> {
    return this._fetcher.deleteEvent(calendarId, id, sendUpdates);
  }

  move({ calendarId, id }: EventAddress, destination: string): Promise<void> {
    return this._fetcher.moveEvent(calendarId, id, destination);
  }

  /** Each request reads the token again, because it may have been renewed. */
  private get _fetcher(): CalendarGoogleRestAdapterFetcher {
    return new CalendarGoogleRestAdapterFetcher(getProviderAccessToken(this._record), this._signal);
  }

  private async _create(calendarId: string, event: GoogleEvent, options: WriteOptions): Promise<void> {
    // A series that continues another one brings its meeting along.
    await this._fetcher.createEvent(calendarId, event, getQuery(options, !!event.conferenceData));
  }

  private _createCopy(
    calendarId: string,
    event: GoogleEvent & { id: string },
    start: string,
    end: string,
  ): ProviderCopy {
    const timeZone = event.start?.timeZone ?? getSystemTimeZone();
    const isAllDay = event.start?.date !== undefined;
    const attendees = mapAttendees(event.attendees);
    const replace = (changed: GoogleEvent, options?: WriteOptions) =>
      this._fetcher.updateEvent(calendarId, { ...changed, id: event.id }, options && getQuery(options));
    return {
      updatedAt: event.updated === undefined ? null : Date.parse(event.updated),
      start: isAllDay ? (parseLocalDay(start)?.getTime() ?? Number.NaN) : Date.parse(start),
      end: isAllDay ? parseLastDay(end) : Date.parse(end),
      timeZone,
      rule: JSON.stringify(event.recurrence ?? null),
      texts: {
        summary: event.summary ?? '',
        location: event.location ?? '',
        description: event.description ?? '',
      },
      attendeeKeys: attendees.map(getAttendeeKey),
      responseStatus: attendees.find(({ self }) => self)?.status,
      description: null,
      readRecurrence: (weekStartOn: WeekdayShort) =>
        calendarGoogleRecurrenceMapper.mapGoogleToRecurrence({
          recurrence: event.recurrence,
          timezone: timeZone,
          weekStartOn,
          startDate: start,
        }),
      update: (payload, options) =>
        replace(uiToGoogleMapper.applyUpdateToApiEvent(event, payload, options.conference.google), options),
      updateSeries: (payload, options, occurrenceStart) =>
        replace(
          uiToGoogleMapper.fromAllEvents(event, payload, options.conference.google, occurrenceStart),
          options,
        ),
      prepareFollowing: (payload, options, id) =>
        this._prepareFollowing(calendarId, event, payload, options, id),
      endBefore: (time, options) => replace(uiToGoogleMapper.fromDeleteRecurrentFrom(event, time), options),
      delete: (sendUpdates) => this._fetcher.deleteEvent(calendarId, event.id, sendUpdates),
      answer: (status) => {
        const responseStatus = ANSWERS[status] ?? 'tentative';
        const answered = (event.attendees ?? []).map((attendee) =>
          attendee.self ? { ...attendee, responseStatus } : attendee,
        );
        return replace({ ...event, attendees: answered });
      },
    };
  }

  private _prepareFollowing(
    calendarId: string,
    series: GoogleEvent,
    payload: EventUpdatePayload,
    options: WriteOptions,
    uuid: string,
  ) {
    const { newEvent } = uiToGoogleMapper.fromThisAndTheFollowing(series, payload, options.conference.google);
    const id = toGoogleId(uuid);
    return {
      id,
      create: async () => {
        try {
          await this._create(calendarId, { ...newEvent, id }, options);
        } catch (error) {
          if (getStatusCode(error) !== CONFLICT) throw error;
          // Google never uses the ID of a deleted event again.
          if (!(await this.read({ calendarId, id, canonicalUrl: '' })))
            throw new Error('The series was deleted');
        }
      },
      delete: () => this._fetcher.deleteEvent(calendarId, id, options.sendUpdates),
    };
  }
}
