import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { CalendarRequestError } from '../accounts/CalendarRequestError';
import { CalendarGoogleRestAdapterFetcherFetchLoopBuilder } from './CalendarGoogleRestAdapterFetcherFetchLoopBuilder';
import { createHeaders, GoogleCalendarApiUrls } from './GoogleCalendarApiUrls';

export type GoogleEvent = gapi.client.calendar.Event;
export type GoogleCalendarEntry = gapi.client.calendar.CalendarListEntry;
type GoogleColor = gapi.client.calendar.ColorDefinition;

export type SendUpdates = 'all' | 'none';

interface WriteOptions {
  readonly sendUpdates?: SendUpdates | undefined;
  /** "1" if the event's conference data must be written too. */
  readonly conferenceDataVersion?: '1' | undefined;
}

/** Parses "yyyy-MM-dd" to the year, the month counted from 0, and the day. */
export function extractYearMonthDate(text: string): [year: number, month: number, date: number] {
  const [, year, month, date] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(text) ?? [];
  if (!year || !month || !date) {
    throw new Error(`extractYearMonthDate(): Wasn't receive needed format for '${text}'`);
  }
  if (Number(month) < 1 || Number(month) > 12) {
    throw new Error(`extractYearMonthDate(): month isn't valid, got '${month}'`);
  }
  if (Number(date) < 1 || Number(date) > 31) {
    throw new Error(`extractYearMonthDate(): date isn't valid, got '${date}'`);
  }
  return [Number(year), Number(month) - 1, Number(date)];
}

/** The requests to Google Calendar with one access token. */
export class CalendarGoogleRestAdapterFetcher {
  private _calendarListSyncToken: string | null = null;

  constructor(
    private readonly _accessToken: string,
    private readonly _signal?: AbortSignal,
  ) {}

  /** Returns the colors of calendars and events by their IDs. */
  async getColors(): Promise<Map<string, GoogleColor>> {
    const pages = await this._read(GoogleCalendarApiUrls.getColors()).fetch(
      (colors: gapi.client.calendar.Colors) => ({ ...colors.calendar, ...colors.event }),
    );
    return new Map(pages.flatMap((colors) => Object.entries(colors)));
  }

  /**
   * Names the primary calendar after the user. The first call returns all calendars, and later calls return
   * only those that have changed since.
   */
  async getCalendarList(): Promise<GoogleCalendarEntry[]> {
    const loop = this._read(GoogleCalendarApiUrls.getCalendarList()).setSyncToken({
      get: () => this._calendarListSyncToken,
      set: (token) => {
        this._calendarListSyncToken = token;
      },
    });
    const [pages, name] = await Promise.all([
      loop.fetch((body: gapi.client.calendar.CalendarList) => body.items),
      this._getUserName(),
    ]);
    return pages.flat().map((entry) => (entry.primary && name ? { ...entry, summary: name } : entry));
  }

  /** Both days are included. Returns the occurrences of a series as single events. */
  async getEventsFromCalendar(
    calendarId: string,
    from: string,
    to: string,
  ): Promise<[calendarId: string, events: GoogleEvent[]]> {
    const start = new Date(...extractYearMonthDate(from));
    const end = new Date(...extractYearMonthDate(to));
    end.setHours(23, 59, 59, 999);
    const query = new URLSearchParams({
      orderBy: 'startTime',
      singleEvents: 'true',
      timeMin: start.toISOString(),
      timeMax: end.toISOString(),
      maxResults: '2500',
    });
    const pages = await this._read(`${GoogleCalendarApiUrls.getEventsListUrl(calendarId)}?${query}`).fetch(
      (body: gapi.client.calendar.Events) => body.items,
    );
    return [calendarId, pages.flat()];
  }

  getSingleEvent(calendarId: string, eventId: string): Promise<GoogleEvent[]> {
    const loop = this._read(GoogleCalendarApiUrls.getSingleEvent(calendarId, eventId));
    return loop.fetch((event: GoogleEvent) => event);
  }

  /** Replaces the whole event. */
  async updateEvent(
    calendarId: string,
    event: GoogleEvent & { readonly id: string },
    options: WriteOptions = {},
  ): Promise<void> {
    const url = GoogleCalendarApiUrls.getUpdateEventUrl(calendarId, event.id);
    await this._write('updateEvent', 'PUT', url, { ...options }, event);
  }

  async createEvent(calendarId: string, event: GoogleEvent, options: WriteOptions = {}): Promise<void> {
    const url = GoogleCalendarApiUrls.getCreateEventUrl(calendarId);
    await this._write('createEvent', 'POST', url, { ...options }, event);
  }

  async patchEvent(calendarId: string, eventId: string, patch: GoogleEvent): Promise<void> {
    await this._write(
      'patchEvent',
      'PATCH',
      GoogleCalendarApiUrls.getPatchEventUrl(calendarId, eventId),
      {},
      patch,
    );
  }

  async deleteEvent(calendarId: string, eventId: string, sendUpdates: SendUpdates = 'none'): Promise<void> {
    const url = GoogleCalendarApiUrls.getSingleEvent(calendarId, eventId);
    await this._write('deleteEvent', 'DELETE', url, { sendUpdates });
  }

  async moveEvent(calendarId: string, eventId: string, destination: string): Promise<void> {
    const url = GoogleCalendarApiUrls.getMoveEventUrl(calendarId, eventId);
    await this._write('moveEvent', 'POST', url, { destination });
  }

  private _read(url: string): CalendarGoogleRestAdapterFetcherFetchLoopBuilder {
    return new CalendarGoogleRestAdapterFetcherFetchLoopBuilder(this._accessToken, url, this._signal);
  }

  private async _getUserName(): Promise<string | undefined> {
    const response = await fetchUncached(GoogleCalendarApiUrls.getUserProfile('me', 'names'), {
      headers: createHeaders(this._accessToken),
      signal: this._signal ?? null,
    });
    if (!response.ok) {
      throw new CalendarRequestError(
        'CalendarGoogleRestAdapterFetcher#getCalendarList(): Error',
        response.status,
      );
    }
    const profile = (await response.json()) as gapi.client.people.Person;
    return profile.names?.[0]?.displayName;
  }

  private async _write(
    operation: string,
    method: string,
    address: string,
    query: Readonly<Record<string, string | undefined>>,
    body?: GoogleEvent,
  ): Promise<void> {
    const url = new URL(address);
    for (const [name, value] of Object.entries(query)) if (value) url.searchParams.set(name, value);
    const response = await fetchUncached(url, {
      method,
      headers: createHeaders(this._accessToken),
      signal: this._signal ?? null,
      ...(body && { body: JSON.stringify(body) }),
    });
    if (!response.ok) {
      throw new CalendarRequestError(
        `CalendarGoogleRestAdapterFetcher#${operation}(): Error`,
        response.status,
      );
    }
  }
}
