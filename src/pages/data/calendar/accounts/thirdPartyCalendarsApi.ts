import { useMemo } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type {
  CalendarProvider,
  CalendarProviderRecord,
  CalendarProviderState,
} from '../records/CalendarProviderRecord';
import type { CalendarRecord } from '../records/CalendarRecord';
import { useCalendarsMachine, useCalendarsSelector } from './CalendarsMachineContext';
import type { AppleCredentials, CalendarsMachineEvent, CalendarsSnapshot } from './calendarsMachineState';
import { getVisibleEvents } from './getVisibleEvents';

const NOTHING_PENDING: Readonly<Record<string, boolean>> = {};

const useProviderStates = (): readonly CalendarProviderState[] =>
  useCalendarsSelector((snapshot) => snapshot?.context.providerStates ?? EMPTY);

/** Returns the next events of all accounts, without those of hidden calendars. */
function useAllEvents(): readonly CalendarEventRecord[] {
  const states = useProviderStates();
  return useMemo(() => getVisibleEvents(states), [states]);
}

function useProviderRecords(): readonly CalendarProviderRecord[] {
  const states = useProviderStates();
  return useMemo(() => states.map(({ record }) => record), [states]);
}

/** Returns one of the next events, or null if there is none with this ID in a visible calendar. */
function useSingleEvent(id: string | null | undefined): CalendarEventRecord | null {
  const events = useAllEvents();
  return events.find((event) => event.id === id) ?? null;
}

/** Returns the last error of the accounts, which `CalendarsMachineManager` shows. */
function useError() {
  const machine = useCalendarsMachine();
  const error = useCalendarsSelector((snapshot) => snapshot?.context.error ?? null);
  const errorData = useCalendarsSelector((snapshot) => snapshot?.context.errorData);
  return useMemo(
    () => ({ error, errorData, dismiss: () => machine?.send({ type: 'DISMISS_ERROR' }) }),
    [machine, error, errorData],
  );
}

function getConnectingProvider(snapshot: CalendarsSnapshot | null): CalendarProvider | null {
  if (snapshot?.processingICloudAuth === 'pending') return 'apple';
  return snapshot && snapshot.addingProvider !== 'idle' ? snapshot.addingProvider : null;
}

function useProviders() {
  const machine = useCalendarsMachine();
  const providerStates = useProviderStates();
  const isReady = useCalendarsSelector((snapshot) => snapshot?.state === 'ready');
  const calendars = useMemo(() => providerStates.flatMap((state) => state.calendars), [providerStates]);
  const calendarsColorsMap = useMemo(
    () => new Map(calendars.map(({ id, color }: CalendarRecord) => [id, color])),
    [calendars],
  );
  const commands = useMemo(() => {
    const send = (event: CalendarsMachineEvent) => machine?.send(event);
    return {
      /** Opens the provider's sign-in page in the browser. A sign-in that is still open there is given up. */
      connect: (
        value: Exclude<CalendarProvider, 'apple'>,
        { returnTo }: { returnTo?: 'myday' | 'calendar' } = {},
      ) => {
        ignoreDoubleClick();
        send({ type: 'ADD_CALENDAR_PROVIDER', value, returnTo });
      },
      connectApple: ({ icloudAuth }: { icloudAuth: AppleCredentials }) =>
        send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value: icloudAuth }),
      disconnect: (id: string) => send({ type: 'DISCONNECT_PROVIDER', id }),
      /** Removes the account from the list without a request to the service. */
      disableProvider: (id: string) => send({ type: 'DISABLE_PROVIDER', id }),
      /** Fetches the next events again unless they are recent. `date` is the current day of the month. */
      refetchEventsMaybe: (date: number) => send({ type: 'REFETCH_EVENTS_MAYBE', date }),
      toggleCalendarVisibility: (providerId: string, calendarId: string) =>
        send({ type: 'TOGGLE_CALENDAR_VISIBILITY', providerId, calendarId }),
    };
  }, [machine]);

  return {
    ...commands,
    providerStates,
    calendars,
    events: useAllEvents(),
    isReady,
    isFetching: useCalendarsSelector(
      (snapshot) =>
        !snapshot || snapshot.state === 'fetchingProviders' || snapshot.state === 'fetchingEvents',
    ),
    /** False if the accounts couldn't be read, because there may be some. */
    shouldShowConnectPrompts: useCalendarsSelector(
      (snapshot) => snapshot?.context.hasProviders === true && isReady && providerStates.length === 0,
    ),
    /** The provider of the account that is being connected. Another one can be chosen meanwhile. */
    connectingProvider: useCalendarsSelector(getConnectingProvider),
    /** True for a moment after an iCloud account has been connected. */
    hasAppleConnected: useCalendarsSelector((snapshot) => snapshot?.processingICloudAuth === 'done'),
    isDisconnecting: useCalendarsSelector((snapshot) => snapshot?.disconnectingProvider === 'pending'),
    /** Keyed by `<account ID>/<calendar ID>`. */
    calendarsPendingVisibilityChange: useCalendarsSelector(
      (snapshot) => snapshot?.context.calendarsPendingVisibilityChange ?? NOTHING_PENDING,
    ),
    calendarsColorsMap,
  };
}

/** The hooks with which components read, connect and change the user's calendar accounts. */
export const thirdPartyCalendarsApi = {
  useAllEvents,
  useProviders,
  useProviderRecords,
  useSingleEvent,
  useError,
};
