/*
 * Turns the events of a page's sync into a context value that keeps its identity as long as `sync`
 * does, so a status change alone doesn't re-render the context's consumers. The tracker asks the
 * sync directly whether it is online or syncing, but holds the timestamp itself, first read from
 * the store and then replaced by each event. Events arrive only once the layout effect has called
 * `start`.
 */
import { memo, type ReactNode, useLayoutEffect, useMemo } from 'react';
import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { PageSync } from './StoreClient';
import {
  type ConnectivityState,
  type SyncConnectivity,
  SyncConnectivityContext,
} from './SyncConnectivityContext';

interface SyncConnectivityProviderProps {
  sync: PageSync;
  children?: ReactNode;
}

/** Provides the online and sync status for `useSyncConnectivity`. */
export const SyncConnectivityProvider = memo(function SyncConnectivityProvider({
  sync,
  children,
}: SyncConnectivityProviderProps) {
  const tracker = useMemo(() => new ConnectivityTracker(sync), [sync]);
  useLayoutEffect(() => tracker.start(), [tracker]);
  return <SyncConnectivityContext value={tracker}>{children}</SyncConnectivityContext>;
});

class ConnectivityTracker implements SyncConnectivity {
  private readonly _emitter = createSingleEventEmitter<ConnectivityState>();
  private _lastUpdate: number;

  constructor(private readonly _sync: PageSync) {
    this._lastUpdate = _sync.read().lastUpdateDate;
  }

  readonly getIsOnline = () => this._sync.isOnline();
  readonly getIsSyncing = () => this._sync.isSyncing();
  readonly getLastUpdate = () => this._lastUpdate;
  readonly onConnectivityChange = this._emitter.on;
  readonly forceSync = () => this._sync.sync({ allowEmpty: true });

  start(): () => void {
    return this._sync.on('connectivity-change', ({ lastUpdate, isSyncing, isOnline }) => {
      // Stored before emitting, so that a listener calling `getLastUpdate` gets the timestamp of
      // the event it is handling.
      this._lastUpdate = lastUpdate;
      this._emitter.emit({ lastUpdate, isSyncing, isOnline });
    });
  }
}
