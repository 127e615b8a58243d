import { addDays } from 'date-fns';
import { MICROSOFT_OAUTH_SETTINGS } from '../../../../model/config/thirdPartyServices';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { CalendarGoogleRestAdapterFetcher } from '../google/CalendarGoogleRestAdapterFetcher';
import { CalendarGoogleRestAdapterSerializer } from '../google/CalendarGoogleRestAdapterSerializer';
import { CaldavCalendarMapper } from '../icloud/CaldavCalendarMapper';
import { caldavCalendarFetcher } from '../icloud/caldavCalendarFetcher';
import { getMicrosoftGraphClient } from '../microsoft/getMicrosoftGraphClient';
import type { GraphCalendar, GraphEvent, GraphPage } from '../microsoft/graphEvents';
import { MicrosoftCalendarMapper } from '../microsoft/MicrosoftCalendarMapper';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord, CalendarProviderState } from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';
import { formatDay } from '../records/localDay';
import { fetchSyncHttpCalendarProviderToken } from './calendarProviderRequests';

export interface Account {
  readonly record: CalendarProviderRecord;
  readonly authToken: string | null;
  /** The first millisecond of today. */
  readonly today: number;
}

/** Replaced when the service has renewed it. */
export interface AccessToken {
  current: string;
}

export type CalendarData = Pick<CalendarProviderState, 'calendars' | 'events'>;

/** Runs the request with the account's token and, if it fails, once more with a renewed one. */
async function readWithToken<Result>(
  { record, authToken }: Account,
  token: AccessToken,
  read: (accessToken: string) => Promise<Result>,
): Promise<Result> {
  try {
    return await read(token.current);
  } catch {
    const renewed = await fetchSyncHttpCalendarProviderToken(authToken, record.id, record.provider);
    token.current = renewed.accessToken;
    return read(token.current);
  }
}

/** A calendar that can't be read doesn't hide the others. Rejects if none can be read. */
async function readEvents<Event>(
  calendars: readonly CalendarRecord[],
  read: (calendarId: string) => Promise<readonly Event[]>,
  serialize: (calendarId: string, events: readonly Event[]) => CalendarEventRecord[],
): Promise<CalendarData> {
  const results = await Promise.allSettled(calendars.map(async ({ id }) => serialize(id, await read(id))));
  const failures = results.filter((result) => result.status === 'rejected');
  if (failures.length > 0 && failures.length === calendars.length) throw failures[0]?.reason;
  for (const { reason } of failures) VelmoErrorReporter.captureException(reason);
  return {
    calendars,
    events: results.flatMap((result) => (result.status === 'fulfilled' ? result.value : [])),
  };
}

async function fetchGoogle(account: Account, token: AccessToken): Promise<CalendarData> {
  const serializer = new CalendarGoogleRestAdapterSerializer({ providerRecordId: account.record.id });
  const entries = await readWithToken(account, token, (accessToken) =>
    new CalendarGoogleRestAdapterFetcher(accessToken).getCalendarList(),
  );
  const fetcher = new CalendarGoogleRestAdapterFetcher(token.current);
  const day = formatDay(account.today);
  return readEvents(
    serializer.serializeCalendarListEntries(entries),
    async (calendarId) => (await fetcher.getEventsFromCalendar(calendarId, day, day))[1],
    (calendarId, events) => serializer.serializeEvents(calendarId, events),
  );
}

async function fetchMicrosoft(account: Account, token: AccessToken): Promise<CalendarData> {
  const { today } = account;
  const mapper = new MicrosoftCalendarMapper({ providerRecordId: account.record.id });
  const list = await readWithToken(account, token, (accessToken) =>
    getMicrosoftGraphClient(accessToken)
      .api(MICROSOFT_OAUTH_SETTINGS.calendarEndpoint)
      .get<GraphPage<GraphCalendar>>(),
  );
  const client = getMicrosoftGraphClient(token.current);
  const tomorrow = addDays(today, 1).getTime();
  const query = new URLSearchParams({
    startDateTime: new Date(today).toISOString(),
    endDateTime: new Date(tomorrow - 1).toISOString(),
    top: '999',
  });
  const isToday = ({ isAllDay, endDateTime }: CalendarEventRecord) =>
    (isAllDay ? addDays(endDateTime, 1).getTime() : Date.parse(endDateTime)) > today;
  return readEvents(
    mapper.serializeCalendarListEntries(list.value),
    async (calendarId) => {
      const path = `/me/calendars/${encodeURIComponent(calendarId)}/calendarView?${query}`;
      return (await client.api(path).get<GraphPage<GraphEvent>>()).value;
    },
    (calendarId, events) => mapper.serializeEvents(calendarId, events).filter(isToday),
  );
}

async function fetchApple({ record, authToken, today }: Account): Promise<CalendarData> {
  const account = { authToken: authToken ?? '', username: record.username ?? '' };
  const mapper = new CaldavCalendarMapper({
    providerRecordId: record.id,
    availableMeetingSolutions: ['zoom'],
  });
  const days = { start: formatDay(today), end: formatDay(addDays(today, 1).getTime()) };
  return readEvents(
    mapper.serializeCalendarListEntries(await caldavCalendarFetcher.fetchCalendars(account)),
    async (calendarId) => (await caldavCalendarFetcher.fetchEvents({ ...account, ...days, calendarId }))[1],
    (calendarId, events) => mapper.serializeEvents(calendarId, events),
  );
}

/** Reads the account's calendars and today's events. */
export function fetchAccountEvents(account: Account, token: AccessToken): Promise<CalendarData> {
  switch (account.record.provider) {
    case 'google':
      return fetchGoogle(account, token);
    case 'microsoft':
      return fetchMicrosoft(account, token);
    case 'apple':
      return fetchApple(account);
  }
}
