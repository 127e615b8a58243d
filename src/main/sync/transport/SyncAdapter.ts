import type { SyncResponseDto } from '../../../model/store/merge/SyncResponseDto';
import type { SyncStore } from '../../../model/store/SyncStore';

export type SyncAdapterType = 'HTTP' | 'WebSocket';

export enum SyncAdapterError {
  NETWORK_UNAVAILABLE = 0,
  TIMEOUT = 1,
  ABORT = 2,
  BAD_REQUEST = 3,
  INTERNAL_SERVER_ERROR = 4,
  /** There was no token when the run started. */
  LOGGED_OUT = 5,
  UNAUTHORIZED = 6,
  /** The answer lacks a kind, or reports trouble with one. */
  RESPONSE_ERROR = 7,
  UNKNOWN_ERROR = 8,
  /** The socket can't carry this run. */
  NEEDS_HTTP_FALLBACK = 10,
}

export interface SyncOptions {
  /** Sends a request even when nothing has changed here: a pull. */
  allowEmpty?: boolean;
  /** Asks for everything and replaces the store's content. */
  isRecoverySync?: boolean;
  /** Lets the service prepare the answer, as for a first sync. */
  forceBackgroundSync?: boolean;
}

export interface SyncFetchEvent {
  type: 'fetch';
  adapterType: SyncAdapterType;
  response: SyncResponseDto;
  isRecoverySync: boolean;
}

export interface SyncErrorEvent {
  type: 'error';
  adapterType: SyncAdapterType;
  status: SyncAdapterError;
  /** How to run again, with TIMEOUT and NEEDS_HTTP_FALLBACK. */
  syncOptions?: SyncOptions;
  /** With RESPONSE_ERROR: the request whose records the service could not answer. */
  refusedSyncId?: number;
}

export interface SyncAdapterEvents {
  fetch: SyncFetchEvent;
  error: SyncErrorEvent;
}

export interface SyncAdapterOptions {
  store: SyncStore;
  /** Gives the sync id of the next request. */
  updateAndGetNextClientSyncCounter: () => number;
}

export interface SyncRun extends SyncOptions {
  /** The store holds nothing of the service yet. */
  isFirstSync: boolean;
}

/** A way to the service. The outcome of a run arrives as one "fetch" or one "error". */
export interface SyncAdapter {
  readonly type: SyncAdapterType;
  /** False when there was nothing to send: then nothing follows. */
  sync(run: SyncRun): boolean;
  recoverySync(): void;
  canTryToConnect(): boolean;
  setAuthToken(token: string | null): void;
  /** Gives up the run under way, without an outcome. */
  close(): void;
  setApplicationIsActiveted(): void;
  setApplicationIsDeactivated(): void;
  onFetch(listener: (event: SyncFetchEvent) => void): () => void;
  onError(listener: (event: SyncErrorEvent) => void): () => void;
  destroy(): void;
}
