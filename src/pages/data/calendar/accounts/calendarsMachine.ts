import { assign, enqueueActions, fromCallback, fromPromise, sendTo, setup } from 'xstate';
import { HttpError } from '../../../../model/errors/HttpError';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { ERROR_CALENDAR_ALREADY_CONNECTED } from '../../rest/serviceErrorCodes';
import {
  CALENDAR_PROVIDERS,
  type CalendarProvider,
  type CalendarProviderRecord,
  type CalendarProviderState,
} from '../records/CalendarProviderRecord';
import {
  fetchSyncHttpCalendarProviders,
  fetchSyncHttpCalendarProvidersConnectApple,
  fetchSyncHttpCalendarProvidersDisconnect,
} from './calendarProviderRequests';
import { addProvider } from './connectProvider';
import { fetchEvents } from './fetchEvents';
import { type VisibilityChange, VisibilityChanges } from './VisibilityChanges';

/** The minimum age of today's events before they are fetched again on the same day, in milliseconds. */
export const CALENDAR_REFETCH_MONTH_AFTER_MS = 60_000;

/** How long `hasAppleConnected` stays true, so that the sign-in dialog can close, in milliseconds. */
const APPLE_DONE_MS = 1000;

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
  /** When the last fetch of events ended, in epoch milliseconds. */
  readonly lastFetchedAt: number | null;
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
  | { type: 'TOGGLE_CALENDAR_VISIBILITY'; providerId: string; calendarId: string }
  | { type: '_SET_CALENDAR_VISIBILITY_PENDING'; providerId: string; calendarId: string; isPending: boolean }
  | { type: '_UPDATE_PROVIDER_RECORD'; record: CalendarProviderRecord };

const INITIAL_STATE: CalendarsMachineState = {
  authToken: null,
  providerStates: [],
  hasProviders: false,
  calendarsPendingVisibilityChange: {},
  error: null,
  lastFetchedAt: null,
};

type States = readonly CalendarProviderState[];

function createProviderStates(records: readonly CalendarProviderRecord[], known: States): States {
  return records
    .filter(({ provider }) => CALENDAR_PROVIDERS.includes(provider))
    .map((record) => {
      const state = known.find((entry) => entry.record.id === record.id);
      return { calendars: [], events: [], ...state, record, status: 'pending' };
    });
}

const withoutProvider = (states: States, id: string) => states.filter(({ record }) => record.id !== id);

/** The accounts may have changed while their events were being fetched. */
function mergeFetched(states: States, fetched: States): States {
  return states.map((state) => {
    const result = fetched.find(({ record }) => record.id === state.record.id);
    if (!result) return state;
    const { accessToken } = result.record;
    return { ...result, record: { ...state.record, ...(accessToken !== undefined && { accessToken }) } };
  });
}

function getAddError(error: unknown): CalendarsMachineError {
  const isDuplicate = error instanceof HttpError && error.errorCode === ERROR_CALENDAR_ALREADY_CONNECTED;
  return isDuplicate ? 'error.duplicateProvider' : 'error.addingProvider';
}

interface Failure {
  readonly error: CalendarsMachineError;
  readonly errorData?: unknown;
}

/** Neither the cause nor the event may be reported, because they can contain tokens and passwords. */
function reportFailure({ error }: Failure, { type }: CalendarsMachineEvent): void {
  VelmoErrorReporter.addBreadcrumb({ type: 'calendarsMachine', message: error, data: { event: type } });
  VelmoErrorReporter.captureMessage(error, 'error');
}

/**
 * The user's calendar accounts, with their calendars and today's events. Screens use `useProviders`.
 *
 * The provider of the machine supplies the actions that keep the notifications up to date.
 */
export const calendarsMachine = setup({
  types: {
    context: {} as CalendarsMachineState,
    events: {} as CalendarsMachineEvent,
  },
  actors: {
    fetchProviders: fromPromise(({ input }: { input: string | null }) =>
      fetchSyncHttpCalendarProviders(input),
    ),
    fetchEvents: fromPromise(
      ({ input }: { input: Pick<CalendarsMachineState, 'authToken' | 'providerStates'> }) =>
        fetchEvents(input),
    ),
    addProvider: fromPromise(
      ({ input }: { input: { authToken: string | null; provider: CalendarProvider } }) =>
        addProvider(input.authToken, input.provider),
    ),
    connectApple: fromPromise(
      ({ input }: { input: { authToken: string | null; credentials: AppleCredentials } }) =>
        fetchSyncHttpCalendarProvidersConnectApple(input.authToken, {
          ...input.credentials,
          id: crypto.randomUUID(),
          name: input.credentials.username,
        }),
    ),
    disconnectProvider: fromPromise(
      async ({ input: { authToken, id } }: { input: { authToken: string | null; id: string } }) => {
        await fetchSyncHttpCalendarProvidersDisconnect(authToken, { id });
        return id;
      },
    ),
    processCalendarVisibilityToogle: fromCallback<VisibilityChange & { type: string }>(
      ({ sendBack, receive }) => {
        const changes = new VisibilityChanges(sendBack);
        receive((change) => void changes.toggle(change));
      },
    ),
  },
  actions: {
    updateNotifications: () => {},
    resetNotifications: () => {},
    setError: assign(({ event }, failure: Failure) => {
      reportFailure(failure, event);
      return failure;
    }),
  },
  guards: {
    mustFetchProviders: ({ context }) => !context.hasProviders,
    mustRefetch: ({ context: { lastFetchedAt }, event }) =>
      event.type === 'REFETCH_EVENTS_MAYBE' &&
      lastFetchedAt !== null &&
      (event.date !== new Date(lastFetchedAt).getDate() ||
        Date.now() - lastFetchedAt >= CALENDAR_REFETCH_MONTH_AFTER_MS),
    hasCredentials: ({ context, event }) =>
      event.type === 'PROVIDE_ICLOUD_AUTH_EVENT' && context.authToken !== null && event.value !== null,
    isOtherToken: ({ context, event }) =>
      event.type === 'SET_AUTH_TOKEN' && event.value !== context.authToken,
  },
  delays: { appleDone: APPLE_DONE_MS },
}).createMachine({
  id: 'calendars',
  context: INITIAL_STATE,
  initial: 'initializing',
  on: {
    SET_AUTH_TOKEN: {
      guard: 'isOtherToken',
      target: '.initializing',
      actions: [
        assign(({ event, context }) => ({
          ...INITIAL_STATE,
          error: context.error,
          errorData: context.errorData,
          authToken: event.value,
        })),
        'resetNotifications',
      ],
    },
    PROVIDE_ICLOUD_AUTH_EVENT: {
      guard: 'hasCredentials',
      target: '.ready.processingICloudAuth.pending',
    },
    DISMISS_ERROR: { actions: assign({ error: null, errorData: undefined }) },
    DISABLE_PROVIDER: {
      actions: assign(({ context, event }) => ({
        providerStates: withoutProvider(context.providerStates, event.id),
      })),
    },
    SET_ERROR: { actions: { type: 'setError', params: ({ event }) => ({ error: event.error }) } },
  },
  states: {
    initializing: {
      always: { guard: ({ context }) => context.authToken !== null, target: 'fetchingProviders' },
    },
    fetchingProviders: {
      invoke: {
        src: 'fetchProviders',
        input: ({ context }) => context.authToken,
        onDone: {
          target: 'fetchingEvents',
          actions: assign(({ context, event }) => ({
            providerStates: createProviderStates(event.output, context.providerStates),
            hasProviders: true,
          })),
        },
        onError: {
          target: 'ready',
          actions: {
            type: 'setError',
            params: ({ event }) => ({ error: 'error.fetchingProviders', errorData: event.error }),
          },
        },
      },
    },
    fetchingEvents: {
      invoke: {
        src: 'fetchEvents',
        input: ({ context }) => context,
        onDone: {
          target: 'ready',
          actions: [
            assign(({ context, event }) => ({
              providerStates: mergeFetched(context.providerStates, event.output),
              lastFetchedAt: Date.now(),
            })),
            'updateNotifications',
          ],
        },
        onError: {
          target: 'ready',
          actions: [
            assign({ lastFetchedAt: () => Date.now() }),
            {
              type: 'setError',
              params: ({ event }) => ({ error: 'error.fetchingEvents', errorData: event.error }),
            },
          ],
        },
      },
    },
    ready: {
      type: 'parallel',
      // Responses to changes that are still being saved no longer arrive.
      exit: assign({ calendarsPendingVisibilityChange: {} }),
      invoke: { src: 'processCalendarVisibilityToogle', id: 'visibility' },
      on: {
        TOGGLE_CALENDAR_VISIBILITY: {
          actions: enqueueActions(({ enqueue, context: { authToken, providerStates }, event }) => {
            const record = providerStates.find((state) => state.record.id === event.providerId)?.record;
            const change = { type: '_UPDATE_CALENDAR_VISIBILITY', authToken, calendarId: event.calendarId };
            if (record) enqueue(sendTo('visibility', { ...change, record }));
          }),
        },
        _SET_CALENDAR_VISIBILITY_PENDING: {
          actions: assign(({ context, event: { providerId, calendarId, isPending } }) => ({
            calendarsPendingVisibilityChange: {
              ...context.calendarsPendingVisibilityChange,
              [`${providerId}/${calendarId}`]: isPending,
            },
          })),
        },
        _UPDATE_PROVIDER_RECORD: {
          actions: [
            assign(({ context, event: { record } }) => ({
              providerStates: context.providerStates.map((state) =>
                state.record.id === record.id ? { ...state, record } : state,
              ),
            })),
            'updateNotifications',
          ],
        },
      },
      states: {
        addingProvider: {
          initial: 'idle',
          states: {
            idle: { on: { ADD_CALENDAR_PROVIDER: 'pending' } },
            pending: {
              invoke: {
                src: 'addProvider',
                input: ({ context, event }) => {
                  if (event.type !== 'ADD_CALENDAR_PROVIDER') throw new Error('invalid action');
                  return { authToken: context.authToken, provider: event.value };
                },
                onDone: {
                  target: '#calendars.fetchingProviders',
                  actions: assign({ error: null, errorData: undefined }),
                },
                onError: {
                  target: 'idle',
                  actions: {
                    type: 'setError',
                    params: ({ event }) => ({ error: getAddError(event.error), errorData: event.error }),
                  },
                },
              },
            },
          },
        },
        disconnectingProvider: {
          initial: 'idle',
          states: {
            idle: { on: { DISCONNECT_PROVIDER: 'pending' } },
            pending: {
              invoke: {
                src: 'disconnectProvider',
                input: ({ context, event }) => {
                  if (event.type !== 'DISCONNECT_PROVIDER') throw new Error('invalid action');
                  return { authToken: context.authToken, id: event.id };
                },
                onDone: {
                  target: 'idle',
                  actions: [
                    assign(({ context, event }) => ({
                      providerStates: withoutProvider(context.providerStates, event.output),
                    })),
                    'updateNotifications',
                  ],
                },
                onError: {
                  target: 'idle',
                  actions: {
                    type: 'setError',
                    params: ({ event }) => ({ error: 'error.disconnectingProvider', errorData: event.error }),
                  },
                },
              },
            },
          },
        },
        processingICloudAuth: {
          initial: 'idle',
          states: {
            idle: {
              // Handled here too, because the root's transition would leave the other regions.
              on: { PROVIDE_ICLOUD_AUTH_EVENT: { guard: 'hasCredentials', target: 'pending' } },
            },
            pending: {
              on: { PROVIDE_ICLOUD_AUTH_EVENT: {} },
              invoke: {
                src: 'connectApple',
                input: ({ context, event }) => {
                  if (event.type !== 'PROVIDE_ICLOUD_AUTH_EVENT' || !event.value)
                    throw new Error('invalid action');
                  return { authToken: context.authToken, credentials: event.value };
                },
                onDone: { target: 'done', actions: assign({ error: null, errorData: undefined }) },
                onError: {
                  target: '#calendars.fetchingProviders',
                  actions: {
                    type: 'setError',
                    params: ({ event }) => ({ error: getAddError(event.error), errorData: event.error }),
                  },
                },
              },
            },
            done: { after: { appleDone: '#calendars.fetchingProviders' } },
          },
        },
        // Fetching again leaves everything else usable, because it happens whenever the user comes back.
        refetchingEvents: {
          initial: 'idle',
          states: {
            idle: {
              on: {
                REFETCH_EVENTS_MAYBE: [
                  { guard: 'mustFetchProviders', target: '#calendars.fetchingProviders' },
                  { guard: 'mustRefetch', target: 'pending' },
                ],
              },
            },
            pending: {
              invoke: {
                src: 'fetchEvents',
                input: ({ context: { authToken, providerStates } }) => ({
                  authToken,
                  providerStates: providerStates.map((state) => ({ ...state, status: 'pending' })),
                }),
                onDone: {
                  target: 'idle',
                  actions: [
                    assign(({ context, event }) => ({
                      providerStates: mergeFetched(context.providerStates, event.output),
                      lastFetchedAt: Date.now(),
                    })),
                    'updateNotifications',
                  ],
                },
                onError: {
                  target: 'idle',
                  actions: [
                    assign({ lastFetchedAt: () => Date.now() }),
                    {
                      type: 'setError',
                      params: ({ event }) => ({ error: 'error.fetchingEvents', errorData: event.error }),
                    },
                  ],
                },
              },
            },
          },
        },
      },
    },
  },
});
