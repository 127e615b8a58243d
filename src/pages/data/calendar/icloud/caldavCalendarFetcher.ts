import { AUTH_HEADER } from '../../../../model/config/service';
import { serviceUrls } from '../../../../model/config/serviceUrls';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { fetchUncached } from '../../../kit/utils/fetchUncached';
import { createHttpError } from '../../rest/createHttpError';
import type { CaldavCalendar, CaldavEvent } from './CaldavEvent';

const JSON_TYPE = { 'Content-Type': 'application/json' };

/** The service expects the calendar's ID as it is, so callers must not encode it. */
function getCalendarUrl(username: string, calendarId: string, path: string): string {
  return `${getCalendarsUrl(username)}/${calendarId}/${path}`;
}

function getCalendarsUrl(username: string): string {
  return `${serviceUrls.TEAMS_INTEGRATION_API_URL}/icloud/${encodeURIComponent(username)}/calendars`;
}

function getEventQuery(eventUrl: string, eventId: string): string {
  return `event_url=${encodeURIComponent(eventUrl)}&event_id=${encodeURIComponent(eventId)}`;
}

/** Rejects with an `HttpError` unless the response has a 2xx status. */
async function send<Body>(
  authToken: string,
  url: string,
  {
    headers,
    ...init
  }: { method?: string; body?: string; headers?: object; signal?: AbortSignal | null } = {},
): Promise<Body> {
  const response = await fetchUncached(url, { ...init, headers: { ...headers, [AUTH_HEADER]: authToken } });
  if (!response.ok) throw await createHttpError(response);
  return response.json();
}

const ANSWERS: Partial<Record<CalendarEventAttendeeStatus, string>> = {
  [CalendarEventAttendeeStatus.ACCEPTED]: 'ACCEPTED',
  [CalendarEventAttendeeStatus.DECLINED]: 'DECLINED',
};

interface Account {
  readonly authToken: string;
  /** The Apple ID. */
  readonly username: string;
  readonly signal?: AbortSignal | undefined;
}

/** The service's interface to iCloud calendars. */
export const caldavCalendarFetcher = {
  async fetchCalendars({ authToken, username, signal }: Account): Promise<CaldavCalendar[]> {
    const calendars: unknown = await send(authToken, getCalendarsUrl(username), { signal: signal ?? null });
    if (!Array.isArray(calendars)) throw new TypeError('fetchCalendars(): the response is not a list');
    const getOrder = ({ order }: CaldavCalendar) => Number.parseInt(order, 10);
    return calendars.toSorted((a, b) => getOrder(a) - getOrder(b) || 0);
  },

  /** `start` and `end` are days, as "yyyy-MM-dd". The end day is not included. */
  async fetchEvents({
    authToken,
    username,
    calendarId,
    start,
    end,
    signal,
  }: Account & { calendarId: string; start: string; end: string }): Promise<
    [calendarId: string, events: CaldavEvent[]]
  > {
    const url = `${getCalendarUrl(username, calendarId, 'events')}?${new URLSearchParams({ start, end })}`;
    return [calendarId, await send(authToken, url, { headers: JSON_TYPE, signal: signal ?? null })];
  },

  async createEvent(authToken: string, username: string, calendarId: string, event: CaldavEvent) {
    const url = getCalendarUrl(username, calendarId, 'event');
    await send(authToken, url, { method: 'POST', headers: JSON_TYPE, body: JSON.stringify(event) });
  },

  async updateEvent(authToken: string, username: string, calendarId: string, event: CaldavEvent) {
    const query = getEventQuery(event.canonical_url ?? '', event.id);
    await send(authToken, `${getCalendarUrl(username, calendarId, 'event')}?${query}`, {
      method: 'POST',
      headers: JSON_TYPE,
      body: JSON.stringify({ ...event, event_id: event.id }),
    });
  },

  async updateEventStatus(
    authToken: string,
    username: string,
    calendarId: string,
    eventUrl: string,
    status: CalendarEventAttendeeStatus,
  ) {
    await send(authToken, getCalendarUrl(username, calendarId, 'event/invite_status'), {
      method: 'POST',
      headers: JSON_TYPE,
      body: JSON.stringify({ event_url: eventUrl, status: ANSWERS[status] ?? 'TENTATIVE' }),
    });
  },

  /** Returns a list with the event. */
  getSingleEvent(
    authToken: string,
    username: string,
    calendarId: string,
    eventUrl: string,
    eventId: string,
  ): Promise<CaldavEvent[]> {
    const query = getEventQuery(eventUrl, eventId);
    return send(authToken, `${getCalendarUrl(username, calendarId, 'event')}?${query}`, {
      headers: JSON_TYPE,
    });
  },

  async deleteEvent(
    authToken: string,
    username: string,
    calendarId: string,
    eventUrl: string,
    eventId: string,
  ) {
    const query = getEventQuery(eventUrl, eventId);
    await send(authToken, `${getCalendarUrl(username, calendarId, 'event')}?${query}`, {
      method: 'DELETE',
      headers: JSON_TYPE,
    });
  },
};
