/*
 * Turns the outcome of a run into an event for the registered listeners. A subclass passes in
 * either a raw response or an error. A response that parses becomes a "fetch" event, and any other
 * becomes an "error" event, both marked with the subclass's `type`.
 */
import { SyncEventEmitter } from '../../../model/store/SyncEventEmitter';
import type { SyncStore } from '../../../model/store/SyncStore';
import { parseSyncResponse } from '../parseSyncResponse';
import {
  SyncAdapterError,
  type SyncAdapterEvents,
  type SyncAdapterType,
  type SyncErrorEvent,
  type SyncFetchEvent,
} from './SyncAdapter';

/** The event handling that the HTTP and WebSocket adapters share. */
export abstract class SyncAdapterBase {
  abstract readonly type: SyncAdapterType;
  protected readonly _events = new SyncEventEmitter<SyncAdapterEvents>();

  constructor(private readonly _store: SyncStore) {}

  onFetch(listener: (event: SyncFetchEvent) => void): () => void {
    this._events.on('fetch', listener);
    // Removal needs the same function object that was registered, so the returned callback holds
    // on to it.
    return () => this._events.off('fetch', listener);
  }

  onError(listener: (event: SyncErrorEvent) => void): () => void {
    this._events.on('error', listener);
    return () => this._events.off('error', listener);
  }

  protected _reportResponse(
    received: unknown,
    { since, isRecoverySync }: Pick<SyncFetchEvent, 'since' | 'isRecoverySync'>,
  ): void {
    // The store supplies the highest sync ID used so far and the date to fall back on if the
    // response has no valid one.
    const result = parseSyncResponse(received, this._store);
    if ('response' in result) {
      this._events.emit('fetch', { type: 'fetch', adapterType: this.type, ...result, since, isRecoverySync });
    } else {
      // A recovery request sends no records, so there is no rejected sync ID to report.
      this._reportError({ status: SyncAdapterError.RESPONSE_ERROR, ...(!isRecoverySync && result) });
    }
  }

  /**
   * Callers supply the status and any details, while the event type and the adapter type are
   * filled in here.
   */
  protected _reportError(error: Omit<SyncErrorEvent, 'type' | 'adapterType'>): void {
    this._events.emit('error', { type: 'error', adapterType: this.type, ...error });
  }
}
