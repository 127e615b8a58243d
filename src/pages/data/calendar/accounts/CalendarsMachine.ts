import { xor } from 'es-toolkit';
import { Cleanup } from '../../../../base/Cleanup';
import { logErrorBound } from '../../../../base/logError';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import type { CalendarProvider, CalendarProviderRecord } from '../records/CalendarProviderRecord';
import {
  fetchSyncHttpCalendarProviders,
  fetchSyncHttpCalendarProvidersConnectApple,
  fetchSyncHttpCalendarProvidersDisconnect,
} from './calendarProviderRequests';
import {
  type AppleCredentials,
  type CalendarsMachineError,
  type CalendarsMachineEvent,
  type CalendarsMachineState,
  type CalendarsSnapshot,
  createProviderStates,
  findChangedCalendars,
  getAddError,
  IDLE,
  INITIAL_CONTEXT,
  isRefetchDue,
  mergeFetched,
  NO_ERROR,
  type States,
  updateConfigs,
  withEvents,
  withoutProvider,
} from './calendarsMachineState';
import { addProvider } from './connectProvider';
import { fetchEvents } from './fetchEvents';
import { VisibilityChanges } from './VisibilityChanges';

/** How long `processingICloudAuth` stays "done", so that the sign-in dialog can close, in milliseconds. */
const APPLE_DONE_MS = 1000;

/** How long after the user's last change of an event the next events are fetched again, in milliseconds. */
const CHANGE_DELAY = 2000;

const getIds = (records: readonly CalendarProviderRecord[]) => records.map(({ id }) => id);

/** Neither the cause nor the event may be reported, because they can contain tokens and passwords. */
function reportFailure(error: CalendarsMachineError, state: CalendarsSnapshot['state']): void {
  VelmoErrorReporter.addBreadcrumb({ type: 'calendarsMachine', message: error, data: { state } });
  VelmoErrorReporter.captureMessage(error, 'error');
}

/** Keep the notifications of the next events up to date. */
export interface CalendarsMachineActions {
  readonly updateNotifications: (providerStates: States) => void;
  readonly resetNotifications: () => void;
}

/**
 * The user's calendar accounts, with their calendars and the next events. It waits for a token, lists the
 * accounts, fetches their events and is then ready for changes. Screens use `thirdPartyCalendarsApi`.
 */
export class CalendarsMachine {
  private _snapshot: CalendarsSnapshot = { state: 'initializing', ...IDLE, context: INITIAL_CONTEXT };
  private readonly _listeners = new Set<(snapshot: CalendarsSnapshot) => void>();
  /** Ends when the state is left. The responses to its requests are then ignored. */
  private _visit = new Cleanup();
  /** Ends when the token changes. */
  private _session = new Cleanup();
  private _changeTimer: ReturnType<typeof setTimeout> | undefined;
  private _visibility = this._createVisibilityChanges();
  private _isDestroyed = false;
  private _signInCount = 0;
  /** The accounts that the service has, even if they were disabled here because their access has ended. */
  private _listedIds: readonly string[] = [];

  constructor(private readonly _actions: CalendarsMachineActions) {}

  getSnapshot(): CalendarsSnapshot {
    return this._snapshot;
  }

  /** Calls the listener after each change. Returns a function that ends the subscription. */
  subscribe(listener: (snapshot: CalendarsSnapshot) => void): () => void {
    this._listeners.add(listener);
    return () => this._listeners.delete(listener);
  }

  /** Events that the current state doesn't expect are ignored. */
  send(event: CalendarsMachineEvent): void {
    if (!this._isDestroyed) this._change(() => this._handle(event));
  }

  destroy(): void {
    this._isDestroyed = true;
    this._listeners.clear();
    this._visit.run();
    this._session.run();
    clearTimeout(this._changeTimer);
  }

  /** The listeners learn only of the result, so they never see a state whose request hasn't started. */
  private _change(change: () => void): void {
    const before = this._snapshot;
    change();
    if (this._snapshot === before) return;
    for (const listener of this._listeners) listener(this._snapshot);
  }

  private _handle(event: CalendarsMachineEvent): void {
    const { context, state, processingICloudAuth } = this._snapshot;
    switch (event.type) {
      case 'SET_AUTH_TOKEN':
        if (event.value !== context.authToken) this._startSession(event.value);
        break;
      case 'PROVIDE_ICLOUD_AUTH_EVENT':
        if (context.authToken === null || !event.value || processingICloudAuth === 'pending') break;
        if (state !== 'ready' || processingICloudAuth === 'done') this._enter('ready');
        this._connectApple(event.value);
        break;
      case 'DISMISS_ERROR':
        this._assign(NO_ERROR);
        break;
      case 'DISABLE_PROVIDER':
        this._assign({ providerStates: withoutProvider(context.providerStates, event.id) });
        break;
      case 'SET_ERROR':
        this._fail(event.error);
        break;
      default:
        if (state === 'ready') this._handleWhenReady(event);
    }
  }

  private _handleWhenReady(event: CalendarsMachineEvent): void {
    const { context, ...snapshot } = this._snapshot;
    const { authToken, providerStates } = context;
    switch (event.type) {
      case 'ADD_CALENDAR_PROVIDER':
        this._addProvider(event.value);
        break;
      case 'DISCONNECT_PROVIDER':
        if (snapshot.disconnectingProvider === 'idle') this._disconnectProvider(event.id);
        break;
      case 'REFETCH_EVENTS_MAYBE':
        if (!context.hasProviders) {
          // A running iCloud connection would be dropped, and lists the accounts anyway when it ends.
          if (snapshot.processingICloudAuth === 'idle') this._fetchProviders();
        } else if (snapshot.refetchingEvents === 'idle' && isRefetchDue(context, event.date)) {
          this._refetchEvents();
          this._refetchProviders();
        }
        break;
      case 'EVENTS_CHANGED':
        this._refetchEventsSoon();
        break;
      case 'EVENTS_READ':
        this._assign({ lastFetchedAt: Date.now() });
        this._setProviders(withEvents(providerStates, event));
        break;
      case 'TOGGLE_CALENDAR_VISIBILITY': {
        const record = providerStates.find((state) => state.record.id === event.providerId)?.record;
        if (record) void this._visibility.toggle({ authToken, record, calendarId: event.calendarId });
        break;
      }
      case '_SET_CALENDAR_VISIBILITY_PENDING': {
        const key = `${event.providerId}/${event.calendarId}`;
        const pending = { ...context.calendarsPendingVisibilityChange, [key]: event.isPending };
        this._assign({ calendarsPendingVisibilityChange: pending });
        break;
      }
      case '_UPDATE_PROVIDER_RECORD': {
        const { record } = event;
        this._setProviders(
          providerStates.map((state) => (state.record.id === record.id ? { ...state, record } : state)),
        );
      }
    }
  }

  private _startSession(authToken: string | null): void {
    this._session.run();
    this._session = new Cleanup();
    this._visibility = this._createVisibilityChanges();
    const { error, errorData } = this._snapshot.context;
    this._enter('initializing');
    this._set({ addingProvider: 'idle', context: { ...INITIAL_CONTEXT, error, errorData, authToken } });
    if (authToken !== null) this._fetchProviders();
    this._actions.resetNotifications();
  }

  private _fetchProviders(): void {
    this._enter('fetchingProviders');
    this._request(
      fetchSyncHttpCalendarProviders(this._snapshot.context.authToken),
      (records) => {
        const { providerStates } = this._snapshot.context;
        this._listedIds = getIds(records);
        this._endError('error.fetchingProviders');
        this._assign({ providerStates: createProviderStates(records, providerStates), hasProviders: true });
        this._fetchEvents();
      },
      (error) => {
        this._fail('error.fetchingProviders', error);
        this._enter('ready');
      },
    );
  }

  private _fetchEvents(): void {
    this._enter('fetchingEvents');
    this._requestEvents(this._snapshot.context.providerStates, () => this._enter('ready'));
  }

  /** Leaves everything else usable, because it happens whenever the user comes back. */
  private _refetchEvents(): void {
    this._set({ refetchingEvents: 'pending' });
    const states = this._snapshot.context.providerStates;
    this._requestEvents(
      states.map((state) => ({ ...state, status: 'pending' })),
      (fetched) => {
        this._set({ refetchingEvents: 'idle' });
        const changedCalendarIds = findChangedCalendars(this._snapshot.context.providerStates, fetched);
        if (changedCalendarIds.length > 0) this._assign({ changedCalendarIds });
      },
    );
  }

  private _refetchEventsSoon(): void {
    clearTimeout(this._changeTimer);
    this._changeTimer = setTimeout(() => {
      // The response to a running request may not contain the change yet.
      if (this._snapshot.refetchingEvents === 'pending') this._refetchEventsSoon();
      else if (this._snapshot.state === 'ready') this._change(() => this._refetchEvents());
    }, CHANGE_DELAY);
  }

  /** Accounts may have been connected, and calendars hidden, on another device in the meantime. */
  private _refetchProviders(): void {
    const { authToken, providerStates: requested } = this._snapshot.context;
    this._request(
      fetchSyncHttpCalendarProviders(authToken),
      (records) => {
        const { context, disconnectingProvider, processingICloudAuth } = this._snapshot;
        const { providerStates, calendarsPendingVisibilityChange } = context;
        // The response may be older than a change that is being saved. The next return tries again.
        if (disconnectingProvider !== 'idle' || processingICloudAuth !== 'idle') return;
        if (Object.values(calendarsPendingVisibilityChange).includes(true)) return;
        if (xor(getIds(records), this._listedIds).length > 0) return this._fetchProviders();
        const updated = updateConfigs(providerStates, records, requested);
        const hasChanged = updated.some((state, index) => state !== providerStates[index]);
        if (hasChanged) this._setProviders(updated);
      },
      () => {},
    );
  }

  private _requestEvents(providerStates: States, onEnd: (fetched: States) => void): void {
    const { authToken } = this._snapshot.context;
    this._request(
      fetchEvents({ authToken, providerStates }),
      (fetched) => {
        onEnd(fetched);
        this._endError('error.fetchingEvents');
        this._assign({ lastFetchedAt: Date.now() });
        this._setProviders(mergeFetched(this._snapshot.context.providerStates, fetched));
      },
      (error) => {
        onEnd([]);
        this._assign({ lastFetchedAt: Date.now() });
        this._fail('error.fetchingEvents', error);
      },
    );
  }

  /** The same request has succeeded, so its earlier error no longer holds. Other errors stay until they are dismissed. */
  private _endError(error: CalendarsSnapshot['context']['error']): void {
    if (this._snapshot.context.error === error) this._assign(NO_ERROR);
  }

  /** Nothing reports that the user has closed the browser, so they can begin again at any time. */
  private _addProvider(provider: CalendarProvider): void {
    this._signInCount++;
    const signIn = this._signInCount;
    const endSignIn = () => {
      if (signIn === this._signInCount) this._set({ addingProvider: 'idle' });
    };
    this._set({ addingProvider: provider });
    this._request(
      addProvider(this._snapshot.context.authToken, provider),
      (record) => {
        endSignIn();
        // The user has given up the sign-in or begun another one.
        if (!record) return;
        this._assign(NO_ERROR);
        this._fetchProviders();
      },
      (error) => {
        endSignIn();
        this._fail(getAddError(error), error);
        // The account is connected if only the response was lost.
        this._refetchProviders();
      },
      // The user may take minutes to sign in, and the new account must appear whatever happens meanwhile.
      this._session,
    );
  }

  private _disconnectProvider(id: string): void {
    this._set({ disconnectingProvider: 'pending' });
    this._request(
      fetchSyncHttpCalendarProvidersDisconnect(this._snapshot.context.authToken, { id }),
      () => {
        this._set({ disconnectingProvider: 'idle' });
        this._listedIds = this._listedIds.filter((listedId) => listedId !== id);
        this._setProviders(withoutProvider(this._snapshot.context.providerStates, id));
      },
      (error) => {
        this._set({ disconnectingProvider: 'idle' });
        this._fail('error.disconnectingProvider', error);
      },
    );
  }

  private _connectApple(credentials: AppleCredentials): void {
    this._set({ processingICloudAuth: 'pending' });
    const { authToken } = this._snapshot.context;
    const account = { ...credentials, id: crypto.randomUUID(), name: credentials.username };
    this._request(
      fetchSyncHttpCalendarProvidersConnectApple(authToken, account),
      () => {
        this._set({ processingICloudAuth: 'done' });
        this._assign(NO_ERROR);
        const timer = setTimeout(() => this._change(() => this._fetchProviders()), APPLE_DONE_MS);
        this._visit.add(() => clearTimeout(timer));
      },
      (error) => {
        this._fail(getAddError(error), error);
        this._fetchProviders();
      },
    );
  }

  private _createVisibilityChanges(): VisibilityChanges {
    const { signal } = this._session;
    return new VisibilityChanges((event) => {
      if (!signal.aborted) this.send(event);
    });
  }

  /** Leaves the current state and with it everything that runs in it, except for `addingProvider`. */
  private _enter(state: CalendarsSnapshot['state']): void {
    this._visit.run();
    this._visit = new Cleanup();
    const { addingProvider } = this._snapshot;
    this._set({ ...IDLE, addingProvider, state });
    this._assign({ calendarsPendingVisibilityChange: INITIAL_CONTEXT.calendarsPendingVisibilityChange });
  }

  /** Ignores the response if `owner` has ended before it arrives. */
  private _request<Result>(
    response: Promise<Result>,
    onDone: (result: Result) => void,
    onError: (error: unknown) => void,
    { signal }: Cleanup = this._visit,
  ): void {
    const ifRunning =
      <Value>(handle: (value: Value) => void) =>
      (value: Value) => {
        if (!signal.aborted) this._change(() => handle(value));
      };
    response.then(ifRunning(onDone), ifRunning(onError)).catch(logErrorBound('CalendarsMachine'));
  }

  private _setProviders(providerStates: States): void {
    this._assign({ providerStates });
    this._actions.updateNotifications(providerStates);
  }

  private _fail(error: CalendarsMachineError, errorData?: unknown): void {
    reportFailure(error, this._snapshot.state);
    this._assign({ error, errorData });
  }

  private _assign(changes: Partial<CalendarsMachineState>): void {
    this._set({ context: { ...this._snapshot.context, ...changes } });
  }

  private _set(changes: Partial<CalendarsSnapshot>): void {
    this._snapshot = { ...this._snapshot, ...changes };
  }
}
