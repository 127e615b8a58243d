import { setTimeout as wait } from 'node:timers/promises';
import { Cleanup } from '../../../base/Cleanup';
import { logError } from '../../../base/logError';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { getPlatformForApi } from '../../../model/getPlatformForApi';
import { isSuccessfulSyncResponseDtos } from '../../../model/store/merge/isSuccessfulSyncResponseDtos';
import {
  areSyncRequestDtosEmpty,
  prepareSyncRequestDtos,
} from '../../../model/store/merge/prepareSyncRequestDtos';
import type { SyncEventEmitter } from '../../../model/store/SyncEventEmitter';
import type { SyncStoreEvents } from '../../../model/store/SyncStoreEvents';
import { DebouncedCall } from '../DebouncedCall';
import type { SyncTimings } from '../SyncTimings';
import type { SyncTrack } from '../SyncTrack';
import {
  type SyncAdapter,
  SyncAdapterError,
  type SyncAdapterOptions,
  type SyncOptions,
  type SyncRun,
} from './SyncAdapter';
import { SyncAdapterBase } from './SyncAdapterBase';
import { SyncWebSocket } from './SyncWebSocket';

/** The protocol version. The service also supports older ones. */
const SETTINGS_SYNC_VERSION = 1;

export interface WebSocketAdapterOptions extends SyncAdapterOptions {
  /** The sync engine's event emitter. */
  events: SyncEventEmitter<SyncStoreEvents>;
  /** Called just before a sync request is sent. */
  onRequest: () => void;
  onAuthenticated: () => void;
  /** Called if the connection breaks, as opposed to being closed by the service. */
  onConnectionLost: () => void;
}

interface Options extends WebSocketAdapterOptions {
  serviceOrigin: string;
  isDisabled: boolean;
  getClientId: () => string;
  timings: SyncTimings;
  track: SyncTrack;
}

interface ServerMessage {
  type?: string;
  error_type?: string;
  syncResponseDto?: unknown;
  /** The `lastUpdateDate` that the service assumes the client had before this message. */
  prevLastUpdateDate?: number;
}

/** Returns the minimum time that the socket stays closed after the given number of consecutive fallbacks. */
export function getFallbackWait(
  attempt: number,
  { fallbackBase, fallbackMax }: Pick<SyncTimings, 'fallbackBase' | 'fallbackMax'>,
): number {
  return Math.min(fallbackBase * 2 ** (attempt - 1) - fallbackBase, fallbackMax);
}

/** Whether a message from the service continues from the store's data. If not, changes were missed. */
export function isServerPrevLastUpdateDateValid(
  lastUpdateDate: number,
  previous: number | undefined,
): boolean {
  const isEmpty = (date: number | undefined) => date === undefined || date === -1 || date === 0;
  if (isEmpty(previous)) return isEmpty(lastUpdateDate);
  return lastUpdateDate >= (previous as number);
}

/** The code of a socket that has ended without a close message. */
const WS_CLOSE_CODE_ABNORMAL = 1006;

/** Keeps a WebSocket open while the application is active, to send pushes and to receive remote changes. */
export class WebSocketSyncAdapter extends SyncAdapterBase implements SyncAdapter {
  readonly type = 'WebSocket';
  private readonly _cleanup = new Cleanup();
  private readonly _timeout: DebouncedCall<[SyncOptions]>;
  private readonly _reopenLater: DebouncedCall<[]>;
  private _ws: SyncWebSocket | undefined;
  private _authToken: string | null = null;
  private _isAuthenticating = false;
  private _isApplicationActive = false;
  /** True from sending a push until the next message arrives. */
  private _hasSyncStarted = false;
  private _isHttpFallbackForced = false;
  /** The number of forced fallbacks since the socket last authenticated. */
  private _attempt = 0;
  private _lastReopenTime = Number.NEGATIVE_INFINITY;

  constructor(private readonly _options: Options) {
    super(_options.store);
    const { socketResponse, socketReopen } = _options.timings;
    this._timeout = new DebouncedCall((options) => this._handleTimeout(options), socketResponse);
    this._reopenLater = new DebouncedCall(() => this._resetWebSocketIfNeeded(), socketReopen);
  }

  sync({ allowEmpty = false, isFirstSync }: SyncRun): boolean {
    if (this._ws?.isConnected()) return this._sendSyncUpdateOrCreate({ allowEmpty, isFirstSync });
    if (!this._ws?.isConnecting()) this._resetWebSocket();
    this._reportFallback({ allowEmpty });
    return true;
  }

  recoverySync(): void {
    this._forceHttpFallbackTemporary({ isRecoverySync: true });
  }

  canTryToConnect(): boolean {
    return !this._isHttpFallbackForced && !this._isAuthenticating && this._ws?.isConnected() === true;
  }

  setAuthToken(token: string | null): void {
    this._isHttpFallbackForced = false;
    const wasSignedIn = this._authToken !== null;
    this._authToken = token;
    if (token === null) this._clearWebSocket();
    else if (!wasSignedIn && this._isApplicationActive) this._resetWebSocket();
  }

  setApplicationIsActiveted(): void {
    if (this._options.isDisabled || this._isApplicationActive) return;
    this._isApplicationActive = true;
    this._options.track.trackWebSocketStatus('app active');
    this._resetWebSocketIfNeeded();
  }

  setApplicationIsDeactivated(): void {
    if (this._options.isDisabled || !this._isApplicationActive) return;
    this._isApplicationActive = false;
    this._options.track.trackWebSocketStatus('app inactive');
    const wasPushing = this._hasSyncStarted;
    if (wasPushing) this._ws?.abort();
    this._clearWebSocket();
    // The response can no longer arrive, and further pushes would be blocked waiting for it. Retry over HTTP.
    if (wasPushing) this._reportFallback({ allowEmpty: true });
  }

  reconnect(): void {
    if (this._isApplicationActive && !this._isHttpFallbackForced) this._resetWebSocket();
  }

  reopen(): void {
    const now = performance.now();
    // A service that responds to pings may still close every socket.
    if (now - this._lastReopenTime < this._options.timings.socketReopen) return;
    if (!this._isApplicationActive || this._isHttpFallbackForced) return;
    this._lastReopenTime = now;
    this._resetWebSocketIfNeeded();
  }

  close(): void {
    this._clearWebSocket();
  }

  destroy(): void {
    this._cleanup.run();
    this._events.off();
    this._authToken = null;
    this._clearWebSocket();
  }

  private _resetWebSocketIfNeeded(): void {
    this._reopenLater.cancel();
    if (!this._ws?.isConnected() && !this._ws?.isConnecting()) this._resetWebSocket();
  }

  private _resetWebSocket(): void {
    this._ws?.abort();
    this._clearWebSocket();
    if (this._options.isDisabled || this._authToken === null) return;
    const origin = this._options.serviceOrigin.replace(/^http/, 'ws');
    this._ws = new SyncWebSocket(`${origin}${SERVICE_PATHS.syncSocket}`, {
      onOpen: () => this._handleWsOpen(),
      onMessage: (message) => this._handleWsMessage(message),
      onClose: (code, reason) => this._handleWsClose(code, reason),
      onError: (error) => this._handleWsError(error),
    });
  }

  private _clearWebSocket(): void {
    this._timeout.cancel();
    this._reopenLater.cancel();
    this._isAuthenticating = false;
    this._hasSyncStarted = false;
    this._ws?.destroy();
    this._ws = undefined;
  }

  private _handleWsOpen(): void {
    const { track, store, getClientId } = this._options;
    track.trackWebSocketStatus('open');
    this._timeout.cancel();
    this._isAuthenticating = true;
    this._send({
      type: 'authenticate',
      authToken: this._authToken,
      apiVersion: SETTINGS_SYNC_VERSION,
      clientId: getClientId(),
      platform: getPlatformForApi(),
      lastUpdateDate: store.lastUpdateDate,
    });
  }

  private _handleWsMessage(received: unknown): void {
    this._hasSyncStarted = false;
    this._timeout.cancel();
    this._options.track.trackWebSocketStatus('message');
    const message = (received ?? {}) as ServerMessage;
    switch (message.type) {
      case 'pong':
        return;
      case 'authSuccess':
        this._isAuthenticating = false;
        this._attempt = 0;
        this._options.onAuthenticated();
        return;
      case 'authFailed':
        this._reportError({ status: SyncAdapterError.UNAUTHORIZED });
        return;
      case 'syncFetch':
        this._handleSyncFetch(message);
        return;
      case 'recoverySync':
        this._reportResponse(message.syncResponseDto, { since: 0, isRecoverySync: true });
        return;
      case 'error':
        this._forceHttpFallbackTemporary({ forceBackgroundSync: message.error_type === 'message_too_large' });
        return;
      case 'timeoutExceeded':
        this._forceHttpFallbackTemporary();
        return;
      case undefined:
        // Messages without a type are errors from a gateway in front of the service.
        logError(
          received === undefined ? 'Received a frame that is not valid JSON' : received,
          'WebSocketSyncAdapter',
        );
        this._forceHttpFallbackTemporary();
        return;
      default:
        logError(`Unknown message.type "${message.type}"`, 'WebSocketSyncAdapter');
    }
  }

  private _handleSyncFetch(message: ServerMessage): void {
    const { lastUpdateDate } = this._options.store;
    const { syncResponseDto, prevLastUpdateDate } = message;
    const hasGap =
      isSuccessfulSyncResponseDtos(syncResponseDto) &&
      !isServerPrevLastUpdateDateValid(lastUpdateDate, prevLastUpdateDate);
    if (hasGap) this._sendSyncUpdateOrCreate({ allowEmpty: true, isFirstSync: false });
    else this._reportResponse(syncResponseDto, { since: prevLastUpdateDate ?? 0, isRecoverySync: false });
  }

  /** Schedules a reconnect, and repeats an unfinished push over HTTP. */
  private _handleWsClose(code: number, reason: string): void {
    this._options.track.trackWebSocketStatus('close', `${code}:"${reason}"`);
    this._isAuthenticating = false;
    this._reopenLater.call();
    if (code === WS_CLOSE_CODE_ABNORMAL) this._options.onConnectionLost();
    if (!this._hasSyncStarted) return;
    this._hasSyncStarted = false;
    this._timeout.cancel();
    this._reportFallback({ allowEmpty: true });
  }

  private _handleWsError(error: Error): void {
    this._hasSyncStarted = false;
    this._options.track.trackWebSocketStatus('error');
    // A socket fails whenever the device is offline. Sync then falls back to HTTP, which logs real errors.
    logError(error.message, 'WebSocketSyncAdapterConnection#_handleError()', 'info');
  }

  /** Called if no message has arrived in time after a push. */
  private _handleTimeout(syncOptions: SyncOptions): void {
    this._resetWebSocket();
    this._reportError({ status: SyncAdapterError.TIMEOUT, syncOptions });
  }

  private _sendSyncUpdateOrCreate({
    allowEmpty,
    isFirstSync,
  }: {
    allowEmpty: boolean;
    isFirstSync: boolean;
  }): boolean {
    const { store, updateAndGetNextClientSyncCounter } = this._options;
    const syncId = updateAndGetNextClientSyncCounter();
    const syncRequestDto = prepareSyncRequestDtos({ store, syncId, isFirstSync, isRecoverySync: false });
    if (!allowEmpty && areSyncRequestDtosEmpty(syncRequestDto)) return false;
    this._options.onRequest();
    this._hasSyncStarted = true;
    if (!isFirstSync) this._timeout.call({ allowEmpty, isRecoverySync: false });
    const { lastUpdateDate } = store;
    this._send({ type: 'syncUpdateOrCreate', authToken: this._authToken, lastUpdateDate, syncRequestDto });
    return true;
  }

  private _send(message: object): void {
    try {
      if (this._ws?.send(message).didPassSizeLimit === false) return;
    } catch (error) {
      logError(error, 'WebSocketSyncAdapter#_send()');
    }
    this._forceHttpFallbackTemporary();
  }

  /**
   * Closes the socket and repeats the run over HTTP. The socket reopens once a sync has succeeded and the
   * backoff time has passed, or immediately in the case of a recovery sync.
   */
  private _forceHttpFallbackTemporary(options: SyncOptions = {}): void {
    this._isHttpFallbackForced = true;
    this._clearWebSocket();
    this._reportFallback({ allowEmpty: true, ...options });
    if (options.isRecoverySync) this._stopHttpFallback();
    else void this._stopHttpFallbackLater(getFallbackWait(++this._attempt, this._options.timings));
  }

  private async _stopHttpFallbackLater(time: number): Promise<void> {
    const { signal } = this._cleanup;
    const { events } = this._options;
    const accepted = new Promise<void>((resolve) => {
      const listener = () => {
        events.off('sync', listener);
        resolve();
      };
      events.on('sync', listener);
    });
    // `wait` only rejects when this adapter is destroyed.
    await Promise.all([accepted, wait(time, undefined, { signal }).catch(() => {})]);
    if (!signal.aborted) this._stopHttpFallback();
  }

  private _stopHttpFallback(): void {
    this._isHttpFallbackForced = false;
    this._resetWebSocketIfNeeded();
  }

  private _reportFallback(syncOptions: SyncOptions): void {
    this._reportError({ status: SyncAdapterError.NEEDS_HTTP_FALLBACK, syncOptions });
  }
}
