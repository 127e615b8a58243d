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
  { authToken, signal }: Pick<CaldavAccount, 'authToken' | 'signal'>,
  url: string,
  { headers, ...init }: { method?: string; body?: string; headers?: object } = {},
): Promise<Body> {
  const response = await fetchUncached(url, {
    ...init,
    signal: signal ?? null,
    headers: { ...headers, [AUTH_HEADER]: authToken },
  });
  if (!response.ok) throw await createHttpError(response);
  return response.json();
}

const ANSWERS: Partial<Record<CalendarEventAttendeeStatus, string>> = {
  [CalendarEventAttendeeStatus.ACCEPTED]: 'ACCEPTED',
  [CalendarEventAttendeeStatus.DECLINED]: 'DECLINED',
};

export interface CaldavAccount {
  readonly authToken: string;
  /** The Apple ID. */
  readonly username: string;
  readonly signal?: AbortSignal | undefined;
}

/** The service's interface to iCloud calendars. */
export const caldavCalendarFetcher = {
  async fetchCalendars(account: CaldavAccount): Promise<CaldavCalendar[]> {
    const calendars: unknown = await send(account, getCalendarsUrl(account.username));
    if (!Array.isArray(calendars)) throw new TypeError('fetchCalendars(): the response is not a list');
    const getOrder = ({ order }: CaldavCalendar) => Number.parseInt(order, 10);
    return calendars.toSorted((a, b) => getOrder(a) - getOrder(b) || 0);
  },

  /** `start` and `end` are days, as "yyyy-MM-dd". The end day is not included. */
  async fetchEvents({
    calendarId,
    start,
    end,
    ...account
  }: CaldavAccount & { calendarId: string; start: string; end: string }): Promise<
    [calendarId: string, events: CaldavEvent[]]
  > {
    const url = `${getCalendarUrl(account.username, calendarId, 'events')}?${new URLSearchParams({ start, end })}`;
    return [calendarId, await send(account, url, { headers: JSON_TYPE })];
  },

  async createEvent(account: CaldavAccount, calendarId: string, event: CaldavEvent) {
    const url = getCalendarUrl(account.username, calendarId, 'event');
    await send(account, url, { method: 'POST', headers: JSON_TYPE, body: JSON.stringify(event) });
  },

  async updateEvent(account: CaldavAccount, calendarId: string, event: CaldavEvent) {
    const query = getEventQuery(event.canonical_url ?? '', event.id);
    await send(account, `${getCalendarUrl(account.username, calendarId, 'event')}?${query}`, {
      method: 'POST',
      headers: JSON_TYPE,
      body: JSON.stringify({ ...event, event_id: event.id }),
    });
  },

  async updateEventStatus(
    account: CaldavAccount,
    calendarId: string,
    eventUrl: string,
    status: CalendarEventAttendeeStatus,
  ) {
    await send(account, getCalendarUrl(account.username, calendarId, 'event/invite_status'), {
      method: 'POST',
      headers: JSON_TYPE,
      body: JSON.stringify({ event_url: eventUrl, status: ANSWERS[status] ?? 'TENTATIVE' }),
    });
  },

  /** Returns a list with the event. */
  getSingleEvent(
    account: CaldavAccount,
    calendarId: string,
    eventUrl: string,
    eventId: string,
  ): Promise<CaldavEvent[]> {
    const query = getEventQuery(eventUrl, eventId);
    return send(account, `${getCalendarUrl(account.username, calendarId, 'event')}?${query}`, {
      headers: JSON_TYPE,
    });
  },

  async deleteEvent(account: CaldavAccount, calendarId: string, eventUrl: string, eventId: string) {
    const query = getEventQuery(eventUrl, eventId);
    await send(account, `${getCalendarUrl(account.username, calendarId, 'event')}?${query}`, {
      method: 'DELETE',
      headers: JSON_TYPE,
    });
  },
};
