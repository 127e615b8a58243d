import type { SyncResponseDto } from '../../../model/store/merge/SyncResponseDto';
import type { SyncStore } from '../../../model/store/SyncStore';

export type SyncAdapterType = 'HTTP' | 'WebSocket';

export enum SyncAdapterError {
  NETWORK_UNAVAILABLE = 0,
  TIMEOUT = 1,
  ABORT = 2,
  BAD_REQUEST = 3,
  INTERNAL_SERVER_ERROR = 4,
  /** There was no auth token when the run started. */
  LOGGED_OUT = 5,
  UNAUTHORIZED = 6,
  /** The response is malformed, or reports an error for a record kind. */
  RESPONSE_ERROR = 7,
  UNKNOWN_ERROR = 8,
  /** The WebSocket cannot handle this run, so it must be repeated over HTTP. */
  NEEDS_HTTP_FALLBACK = 10,
}

export interface SyncOptions {
  /** Sends a request even if there are no local changes. Such a request is called a pull. */
  allowEmpty?: boolean;
  /** Fetches all records and replaces the contents of the store. */
  isRecoverySync?: boolean;
  /** Makes the service prepare the response in a background job, as it does for the first sync. */
  forceBackgroundSync?: boolean;
}

export interface SyncFetchEvent {
  type: 'fetch';
  adapterType: SyncAdapterType;
  response: SyncResponseDto;
  /** The response contains all changes after this date, up to its own `lastUpdateDate`. */
  since: number;
  isRecoverySync: boolean;
}

export interface SyncErrorEvent {
  type: 'error';
  adapterType: SyncAdapterType;
  status: SyncAdapterError;
  /** The options for repeating the run. Set for TIMEOUT and NEEDS_HTTP_FALLBACK. */
  syncOptions?: SyncOptions;
  /** For RESPONSE_ERROR, the sync ID of the request whose records the service rejected. */
  rejectedSyncId?: number;
}

export interface SyncAdapterEvents {
  fetch: SyncFetchEvent;
  error: SyncErrorEvent;
}

export interface SyncAdapterOptions {
  store: SyncStore;
  /** Returns the sync ID for the next request. */
  updateAndGetNextClientSyncCounter: () => number;
}

export interface SyncRun extends SyncOptions {
  /** True if the store has not received any data from the service yet. */
  isFirstSync: boolean;
}

/** A transport for sync requests. Each run ends with one "fetch" event or one "error" event. */
export interface SyncAdapter {
  readonly type: SyncAdapterType;
  /** Starts a run. Returns false if there was nothing to send, in which case no event follows. */
  sync(run: SyncRun): boolean;
  recoverySync(): void;
  canTryToConnect(): boolean;
  setAuthToken(token: string | null): void;
  /** Replaces a connection that may have died in an outage, without waiting for the usual delay. */
  reconnect(): void;
  /** Reopens a closed connection without waiting for the usual delay, unless that happened a short time ago. */
  reopen(): void;
  /** Aborts the run in flight without emitting an event. */
  close(): void;
  setApplicationIsActiveted(): void;
  setApplicationIsDeactivated(): void;
  onFetch(listener: (event: SyncFetchEvent) => void): () => void;
  onError(listener: (event: SyncErrorEvent) => void): () => void;
  destroy(): void;
}
