import { addDays } from 'date-fns';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import type { CalendarProviderState } from '../records/CalendarProviderRecord';
import { formatDay } from '../records/localDay';
import { getEventsToAnnounce } from './getEventsToAnnounce';

/** Contains the code for each provider's data, which only users with an account need. */
const readersModule = new LazyModule(() => import('../myCalendar/readCalendars'), { isOnFirstScreen: true });

/** A calendar that can't be read doesn't hide the others. Rejects if none can be read. */
async function fetchAccount(
  { record }: CalendarProviderState,
  authToken: string | null,
): Promise<Pick<CalendarProviderState, 'calendars' | 'events'>> {
  const { readCalendars } = await readersModule.load();
  const { calendars, readEvents } = await readCalendars(record, authToken);
  const days = [formatDay(Date.now()), formatDay(addDays(Date.now(), 1).getTime())] as const;
  const { signal } = new AbortController();
  const results = await Promise.allSettled(
    calendars.map(async ({ id }) => getEventsToAnnounce(await readEvents(id, days, signal))),
  );
  const failures = results.filter((result) => result.status === 'rejected');
  if (failures.length > 0 && failures.length === calendars.length) throw failures[0]?.reason;
  for (const { reason } of failures) VelmoErrorReporter.captureException(reason);
  return {
    calendars,
    events: results.flatMap((result) => (result.status === 'fulfilled' ? result.value : [])),
  };
}

async function fetchProvider(
  state: CalendarProviderState,
  authToken: string | null,
): Promise<CalendarProviderState> {
  try {
    return { ...state, ...(await fetchAccount(state, authToken)), status: 'success' };
  } catch (error) {
    const { id, provider } = state.record;
    VelmoErrorReporter.addBreadcrumb({
      type: 'calendarsMachine',
      message: 'Failed to fetch provider calendars/events',
      data: { id, provider },
    });
    VelmoErrorReporter.captureException(error);
    return { ...state, status: 'error' };
  }
}

/**
 * Reads the calendars and the next events of all accounts at once. An account that fails gets the status
 * "error" and keeps what was known about it; the others aren't affected.
 */
export function fetchEvents({
  authToken,
  providerStates,
}: {
  authToken: string | null;
  providerStates: readonly CalendarProviderState[];
}): Promise<CalendarProviderState[]> {
  return Promise.all(
    providerStates
      .filter(({ status }) => status === 'pending')
      .map((state) => fetchProvider(state, authToken)),
  );
}
