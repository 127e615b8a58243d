import { addDays, endOfDay } from 'date-fns';
import { MICROSOFT_OAUTH_SETTINGS } from '../../../../model/config/thirdPartyServices';
import { getProviderAccessToken } from '../accounts/providerAccessTokens';
import { runCalendarRequestWithRetry } from '../accounts/runCalendarRequestWithRetry';
import { CalendarGoogleRestAdapterFetcher } from '../google/CalendarGoogleRestAdapterFetcher';
import { CalendarGoogleRestAdapterSerializer } from '../google/CalendarGoogleRestAdapterSerializer';
import { CaldavCalendarMapper } from '../icloud/CaldavCalendarMapper';
import { caldavCalendarFetcher } from '../icloud/caldavCalendarFetcher';
import { getMicrosoftGraphClient } from '../microsoft/getMicrosoftGraphClient';
import type { GraphCalendar, GraphEvent, GraphPage } from '../microsoft/graphEvents';
import { MicrosoftCalendarMapper } from '../microsoft/MicrosoftCalendarMapper';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';
import { formatDay, parseLocalDay } from '../records/localDay';

/** The first and the last day, as "yyyy-MM-dd". */
export type DayRange = readonly [first: string, last: string];

/** The calendars of one account, as last read, and a function that reads the events of one of them. */
export interface ReadCalendars {
  readonly calendars: readonly CalendarRecord[];
  readEvents(calendarId: string, range: DayRange, signal: AbortSignal): Promise<CalendarEventRecord[]>;
}

async function readGoogle(record: CalendarProviderRecord, authToken: string | null): Promise<ReadCalendars> {
  const serializer = new CalendarGoogleRestAdapterSerializer({ providerRecordId: record.id });
  const run = <Result>(
    read: (fetcher: CalendarGoogleRestAdapterFetcher) => Promise<Result>,
    signal?: AbortSignal,
  ) =>
    runCalendarRequestWithRetry(
      () => read(new CalendarGoogleRestAdapterFetcher(getProviderAccessToken(record), signal)),
      { providerRecord: record, authToken, canRepeat: () => !signal?.aborted },
    );
  const entries = await run((fetcher) => fetcher.getCalendarList());
  return {
    calendars: serializer.serializeCalendarListEntries(entries),
    async readEvents(calendarId, [first, last], signal) {
      const [, events] = await run(
        (fetcher) => fetcher.getEventsFromCalendar(calendarId, first, last),
        signal,
      );
      return serializer.serializeEvents(calendarId, events);
    },
  };
}

async function readAllPages<Item>(path: string, token: string, signal: AbortSignal): Promise<Item[]> {
  const client = getMicrosoftGraphClient(token, signal);
  const items: Item[] = [];
  for (let next: string | undefined = path; next; ) {
    const page: GraphPage<Item> = await client.api(next).get();
    items.push(...page.value);
    next = page['@odata.nextLink'];
  }
  return items;
}

async function readMicrosoft(
  record: CalendarProviderRecord,
  authToken: string | null,
): Promise<ReadCalendars> {
  const mapper = new MicrosoftCalendarMapper({ providerRecordId: record.id });
  const list = await runCalendarRequestWithRetry(
    () =>
      getMicrosoftGraphClient(getProviderAccessToken(record))
        .api(MICROSOFT_OAUTH_SETTINGS.calendarEndpoint)
        .get<GraphPage<GraphCalendar>>(),
    { providerRecord: record, authToken },
  );
  return {
    calendars: mapper.serializeCalendarListEntries(list.value),
    async readEvents(calendarId, [first, last], signal) {
      const query = new URLSearchParams({
        startDateTime: parseLocalDay(first)?.toISOString() ?? '',
        endDateTime: endOfDay(parseLocalDay(last) ?? Number.NaN).toISOString(),
        top: '999',
      });
      const path = `/me/calendars/${encodeURIComponent(calendarId)}/calendarView?${query}`;
      const events = await runCalendarRequestWithRetry(
        () => readAllPages<GraphEvent>(path, getProviderAccessToken(record), signal),
        { providerRecord: record, authToken, canRepeat: () => !signal.aborted },
      );
      return mapper.serializeEvents(calendarId, events);
    },
  };
}

async function readApple(record: CalendarProviderRecord, authToken: string | null): Promise<ReadCalendars> {
  const account = { authToken: authToken ?? '', username: record.username ?? '' };
  const mapper = new CaldavCalendarMapper({
    providerRecordId: record.id,
    availableMeetingSolutions: ['zoom'],
  });
  return {
    calendars: mapper.serializeCalendarListEntries(await caldavCalendarFetcher.fetchCalendars(account)),
    async readEvents(calendarId, [start, last], signal) {
      const end = formatDay(addDays(parseLocalDay(last) ?? Number.NaN, 1).getTime());
      // iCloud doesn't say when an event was changed. This keeps an older local change from hiding this copy.
      const updatedAt = new Date().toISOString();
      const [, events] = await caldavCalendarFetcher.fetchEvents({
        ...account,
        calendarId,
        start,
        end,
        signal,
      });
      return mapper.serializeEvents(calendarId, events).map((event) => ({ ...event, updatedAt }));
    },
  };
}

const READERS = { google: readGoogle, microsoft: readMicrosoft, apple: readApple };

export function readCalendars(
  record: CalendarProviderRecord,
  authToken: string | null,
): Promise<ReadCalendars> {
  return READERS[record.provider](record, authToken);
}
