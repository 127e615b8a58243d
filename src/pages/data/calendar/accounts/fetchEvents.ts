import { startOfToday } from '../../../../model/utils/startOfToday';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import type { CalendarProviderState } from '../records/CalendarProviderRecord';
import type { Account } from './fetchAccountEvents';

/** Contains the code for each provider's data, which only users with an account need. */
const accountEventsModule = new LazyModule(() => import('./fetchAccountEvents'), { isOnFirstScreen: true });

async function fetchProvider(state: CalendarProviderState, account: Account): Promise<CalendarProviderState> {
  const { record } = account;
  const token = { current: record.accessToken ?? '' };
  const getRecord = () => (record.provider === 'apple' ? record : { ...record, accessToken: token.current });
  try {
    const { fetchAccountEvents } = await accountEventsModule.load();
    const data = await fetchAccountEvents(account, token);
    return { ...data, record: getRecord(), status: 'success' };
  } catch (error) {
    VelmoErrorReporter.addBreadcrumb({
      type: 'calendarsMachine',
      message: 'Failed to fetch provider calendars/events',
      data: { id: record.id, provider: record.provider },
    });
    VelmoErrorReporter.captureException(error);
    return { ...state, record: getRecord(), status: 'error' };
  }
}

/**
 * Reads the calendars and today's events of all accounts at once. An account that fails gets the status
 * "error" and keeps what was known about it; the others aren't affected.
 */
export function fetchEvents({
  authToken,
  providerStates,
}: {
  authToken: string | null;
  providerStates: readonly CalendarProviderState[];
}): Promise<CalendarProviderState[]> {
  const today = startOfToday().getTime();
  return Promise.all(
    providerStates
      .filter(({ status }) => status === 'pending')
      .map((state) => fetchProvider(state, { record: state.record, authToken, today })),
  );
}
