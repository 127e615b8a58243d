import { addDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { getProviderAccessToken } from '../accounts/providerAccessTokens';
import type { EventAddress, EventWriter, ProviderCopy, WriteOptions } from '../events/EventWriter';
import { getAttendeeKey } from '../records/attendees';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { parseLocalDay } from '../records/localDay';
import { parseLastDay, parseWallClock } from '../records/zonedTime';
import { readBodyText } from './bodyText';
import { calendarMicrosoftRecurrenceMapper } from './calendarMicrosoftRecurrenceMapper';
import { getIanaTimeZone } from './getIanaTimeZone';
import { getMicrosoftGraphClient, type MicrosoftGraphClient } from './getMicrosoftGraphClient';
import type { GraphEvent, GraphPage } from './graphEvents';
import { mapAttendees } from './MicrosoftCalendarMapper';
import { uiToMicrosoftMapper } from './uiToMicrosoftMapper';

const ANSWERS: Partial<Record<CalendarEventAttendeeStatus, string>> = {
  [CalendarEventAttendeeStatus.ACCEPTED]: 'accept',
  [CalendarEventAttendeeStatus.DECLINED]: 'decline',
};

const getCalendarPath = (id: string) => `/me/calendars/${encodeURIComponent(id)}`;
const getPath = (id: string) => `/me/events/${encodeURIComponent(id)}`;

export class MicrosoftEventWriter implements EventWriter {
  constructor(
    private readonly _record: CalendarProviderRecord,
    private readonly _signal?: AbortSignal,
  ) {}

  async read({ calendarId, id }: EventAddress): Promise<ProviderCopy | null> {
    const event = await this._client.api(getPath(id)).get<GraphEvent>();
    if (!event?.start?.dateTime || !event.end?.dateTime) return null;
    return this._createCopy(calendarId, id, event, event.start.dateTime, event.end.dateTime);
  }

  async create(payload: EventFormPayload, { conference }: WriteOptions, id: string): Promise<void> {
    const event = uiToMicrosoftMapper.fromCreationPayload(payload, conference.record);
    await this._create(payload.calendarId ?? '', event, id);
  }

  async findCreated(
    transactionId: string,
    attempts: readonly EventFormPayload[],
  ): Promise<ProviderCopy | null> {
    for (const { calendarId, startDateTime } of attempts) {
      const events = await this._listAround(calendarId ?? '', startDateTime);
      for (const id of new Set(events.map((event) => event.seriesMasterId || event.id))) {
        if (!id) continue;
        const event =
          events.find((other) => other.id === id) ?? (await this._client.api(getPath(id)).get<GraphEvent>());
        if (event.transactionId === transactionId)
          return this.read({ calendarId: calendarId ?? '', id, canonicalUrl: '' });
      }
    }
    return null;
  }

  delete({ id }: EventAddress): Promise<void> {
    return this._client.api(getPath(id)).delete();
  }

  /** Each request reads the token again, because it may have been renewed. */
  private get _client(): MicrosoftGraphClient {
    return getMicrosoftGraphClient(getProviderAccessToken(this._record), this._signal);
  }

  /** Returns the ID of the event, which Microsoft chooses. */
  private async _create(
    calendarId: string,
    event: GraphEvent,
    transactionId: string,
  ): Promise<string | undefined> {
    const created = await this._client
      .api(`${getCalendarPath(calendarId)}/events`)
      .post<GraphEvent | undefined>({ ...event, transactionId });
    return created?.id;
  }

  /** Returns the events and occurrences on the day of `time` and on the days around it. */
  private async _listAround(calendarId: string, time: number): Promise<readonly GraphEvent[]> {
    const query = new URLSearchParams({
      startDateTime: addDays(time, -1).toISOString(),
      endDateTime: addDays(time, 1).toISOString(),
      top: '999',
    });
    const path = `${getCalendarPath(calendarId)}/calendarView?${query}`;
    return (await this._client.api(path).get<GraphPage<GraphEvent>>()).value;
  }

  private _createCopy(
    calendarId: string,
    id: string,
    event: GraphEvent,
    start: string,
    end: string,
  ): ProviderCopy {
    const timeZone =
      getIanaTimeZone(event.recurrence?.range?.recurrenceTimeZone) ??
      getIanaTimeZone(event.originalStartTimeZone) ??
      getSystemTimeZone();
    const path = getPath(id);
    const patch = async (body: GraphEvent) => {
      await this._client.api(path).patch(body);
    };
    return {
      updatedAt: event.lastModifiedDateTime ? Date.parse(event.lastModifiedDateTime) : null,
      start: event.isAllDay
        ? (parseLocalDay(start)?.getTime() ?? Number.NaN)
        : parseWallClock(start, getIanaTimeZone(event.start?.timeZone) ?? undefined),
      end: event.isAllDay
        ? parseLastDay(end)
        : parseWallClock(end, getIanaTimeZone(event.end?.timeZone) ?? undefined),
      timeZone,
      rule: JSON.stringify([event.recurrence?.range?.type, event.recurrence?.range?.endDate]),
      texts: {
        summary: event.subject ?? '',
        location: event.location?.displayName ?? '',
        description: event.bodyPreview ?? '',
      },
      attendeeKeys: mapAttendees(event.attendees).map(getAttendeeKey),
      description: readBodyText(event.body),
      readRecurrence: (weekStartOn: WeekdayShort) =>
        calendarMicrosoftRecurrenceMapper.mapMicrosoftToRecurrence({
          recurrence: event.recurrence,
          timezone: timeZone,
          weekStartOn,
        }),
      update: (payload, { conference }) =>
        patch(uiToMicrosoftMapper.createEventPatchObject(event, payload, conference.record)),
      updateSeries: (payload, { conference }, occurrenceStart) =>
        patch(uiToMicrosoftMapper.fromAllEvents(event, payload, conference.record, occurrenceStart)),
      prepareFollowing: (payload, options, id) =>
        this._prepareFollowing(calendarId, event, payload, options, id),
      endBefore: (time) => patch(uiToMicrosoftMapper.fromDeleteRecurrentFrom(event, time)),
      delete: () => this._client.api(path).delete(),
      answer: async (status) => {
        await this._client.api(`${path}/${ANSWERS[status] ?? 'tentativelyAccept'}`).post({});
      },
    };
  }

  private _prepareFollowing(
    calendarId: string,
    series: GraphEvent,
    payload: EventUpdatePayload,
    { conference }: WriteOptions,
    transactionId: string,
  ) {
    const { patchObject } = uiToMicrosoftMapper.fromThisAndTheFollowing(series, payload, conference.record);
    let id: string | undefined;
    return {
      get id() {
        return id;
      },
      create: async () => {
        id = await this._create(calendarId, patchObject, transactionId);
      },
      delete: async () => {
        // Sending the creation again returns the event that it made, if any.
        id ??= await this._create(calendarId, patchObject, transactionId);
        if (id !== undefined) await this._client.api(getPath(id)).delete();
      },
    };
  }
}
