import { isEqual, omit } from 'es-toolkit';
import { HttpError } from '../../../../model/errors/HttpError';
import { ERROR_CALENDAR_ALREADY_CONNECTED } from '../../rest/serviceErrorCodes';
import type { EventOverride } from '../myCalendar/eventOverrides';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import {
  CALENDAR_PROVIDERS,
  type CalendarProvider,
  type CalendarProviderRecord,
  type CalendarProviderState,
} from '../records/CalendarProviderRecord';
import { formatDay } from '../records/localDay';

/** The minimum age of the next events before they are fetched again on the same day, in milliseconds. */
export const CALENDAR_REFETCH_MONTH_AFTER_MS = 60_000;

export type CalendarsMachineError =
  | 'error.fetchingProviders'
  | 'error.fetchingEvents'
  | 'error.addingProvider'
  | 'error.duplicateProvider'
  | 'error.disconnectingProvider'
  | 'error.toggleCalendarVisibility';

export interface AppleCredentials {
  readonly username: string;
  readonly password: string;
}

export interface CalendarsMachineState {
  readonly authToken: string | null;
  /** In the order of the service. */
  readonly providerStates: readonly CalendarProviderState[];
  /** False until the service has listed the accounts. */
  readonly hasProviders: boolean;
  /** Keyed by `<account ID>/<calendar ID>`. True while the change is being saved. */
  readonly calendarsPendingVisibilityChange: Readonly<Record<string, boolean>>;
  readonly error: CalendarsMachineError | null;
  /** The cause of `error`. It can contain secrets, so it must not be logged or reported. */
  readonly errorData?: unknown;
  /** When the next events were last read, in epoch milliseconds. */
  readonly lastFetchedAt: number | null;
  /** The calendars in which the machine has found changes when it last fetched the events again. */
  readonly changedCalendarIds: readonly string[];
}

export type CalendarsMachineEvent =
  | { type: 'SET_AUTH_TOKEN'; value: string | null }
  | { type: 'PROVIDE_ICLOUD_AUTH_EVENT'; value: AppleCredentials | null }
  | { type: 'ADD_CALENDAR_PROVIDER'; value: CalendarProvider; returnTo?: 'myday' | 'calendar' | undefined }
  | { type: 'DISCONNECT_PROVIDER'; id: string }
  | { type: 'DISABLE_PROVIDER'; id: string }
  | { type: 'DISMISS_ERROR' }
  | { type: 'SET_ERROR'; error: CalendarsMachineError }
  /** `date` is the current day of the month. */
  | { type: 'REFETCH_EVENTS_MAYBE'; date: number }
  /** The user has changed events, whose notifications may now be wrong. */
  | { type: 'EVENTS_CHANGED' }
  /**
   * A screen has read the next events of the account's visible calendars. `id` is that of the account, and `lastDay`
   * the last day that the screen has read, as "yyyy-MM-dd".
   */
  | { type: 'EVENTS_READ'; id: string; lastDay: string; events: readonly CalendarEventRecord[] }
  | { type: 'TOGGLE_CALENDAR_VISIBILITY'; providerId: string; calendarId: string }
  | { type: '_SET_CALENDAR_VISIBILITY_PENDING'; providerId: string; calendarId: string; isPending: boolean }
  | { type: '_UPDATE_PROVIDER_RECORD'; record: CalendarProviderRecord };

export interface CalendarsSnapshot {
  readonly state: 'initializing' | 'fetchingProviders' | 'fetchingEvents' | 'ready';
  readonly context: CalendarsMachineState;
  // These start only while the state is "ready", and independently of each other.
  /** The provider at which the user is signing in, in the browser. */
  readonly addingProvider: 'idle' | CalendarProvider;
  readonly disconnectingProvider: 'idle' | 'pending';
  /** "done" lasts for a moment after an iCloud account has been connected. */
  readonly processingICloudAuth: 'idle' | 'pending' | 'done';
  readonly refetchingEvents: 'idle' | 'pending';
}

export const IDLE = {
  addingProvider: 'idle',
  disconnectingProvider: 'idle',
  processingICloudAuth: 'idle',
  refetchingEvents: 'idle',
} as const;

export const NO_ERROR = { error: null, errorData: undefined };

export const INITIAL_CONTEXT: CalendarsMachineState = {
  authToken: null,
  providerStates: [],
  hasProviders: false,
  calendarsPendingVisibilityChange: {},
  error: null,
  lastFetchedAt: null,
  changedCalendarIds: [],
};

export type States = readonly CalendarProviderState[];

export function createProviderStates(records: readonly CalendarProviderRecord[], known: States): States {
  return records
    .filter(({ provider }) => CALENDAR_PROVIDERS.includes(provider))
    .map((record) => {
      const state = known.find((entry) => entry.record.id === record.id);
      return { calendars: [], events: [], ...state, record, status: 'pending' };
    });
}

export const withoutProvider = (states: States, id: string) =>
  states.filter(({ record }) => record.id !== id);

/** The accounts may have changed while their events were being fetched. */
export function mergeFetched(states: States, fetched: States): States {
  return states.map((state) => {
    const result = fetched.find(({ record }) => record.id === state.record.id);
    if (!result) return state;
    const { accessToken } = result.record;
    return { ...result, record: { ...state.record, ...(accessToken !== undefined && { accessToken }) } };
  });
}

/**
 * Takes over the configurations that the service has. `requested` are the accounts when the service was asked: a
 * configuration that the user has changed since then is newer than the response.
 */
export function updateConfigs(
  states: States,
  records: readonly CalendarProviderRecord[],
  requested: States,
): States {
  const latest = new Map(records.map(({ id, config }) => [id, config]));
  const previous = new Map(requested.map(({ record }) => [record.id, record.config]));
  return states.map((state) => {
    const { record } = state;
    const config = latest.get(record.id);
    const isNewer = previous.get(record.id) === record.config && !isEqual(config, record.config);
    return config && isNewer ? { ...state, record: { ...record, config } } : state;
  });
}

export function getAddError(error: unknown): CalendarsMachineError {
  const isDuplicate = error instanceof HttpError && error.errorCode === ERROR_CALENDAR_ALREADY_CONNECTED;
  return isDuplicate ? 'error.duplicateProvider' : 'error.addingProvider';
}

export function isRefetchDue({ lastFetchedAt }: CalendarsMachineState, dayOfMonth: number): boolean {
  if (lastFetchedAt === null) return false;
  const isNewDay = dayOfMonth !== new Date(lastFetchedAt).getDate();
  return isNewDay || Date.now() - lastFetchedAt >= CALENDAR_REFETCH_MONTH_AFTER_MS;
}

/** Takes over the events that a screen shows. It knows neither those of hidden calendars nor those of later days. */
export function withEvents(
  states: States,
  { id, lastDay, events }: Extract<CalendarsMachineEvent, { type: 'EVENTS_READ' }>,
): States {
  return states.map((state) => {
    if (state.record.id !== id) return state;
    const hidden = state.record.config?.disabledCalendars ?? [];
    const unknown = state.events.filter(
      ({ calendarId, startDateTime }) =>
        hidden.includes(calendarId) || formatDay(Date.parse(startDateTime)) > lastDay,
    );
    return { ...state, events: [...events, ...unknown] };
  });
}

/** Only what screens and notifications show. `start` and `end` are the same in every format of the times. */
const describe = (event: CalendarEventRecord) =>
  omit(event as EventOverride, ['updatedAt', 'writtenAt', 'startDateTime', 'endDateTime']);

/** Returns the calendars whose events differ. Accounts that are not in both lists are ignored. */
export function findChangedCalendars(before: States, after: States): string[] {
  return after.flatMap(({ record, calendars, events }) => {
    const previous = before.find((state) => state.record.id === record.id);
    if (!previous) return [];
    const list = (all: readonly CalendarEventRecord[], id: string) =>
      all.filter(({ calendarId }) => calendarId === id).map(describe);
    return calendars
      .map(({ id }) => id)
      .filter((id) => !isEqual(list(previous.events, id), list(events, id)));
  });
}
