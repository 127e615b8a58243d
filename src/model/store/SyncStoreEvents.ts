import type { PerKind, StoreKind, StoreRecords } from './StoreRecords';

/** The records of each kind by id. */
export type RecordsByKind = { readonly [K in StoreKind]: ReadonlyMap<string, StoreRecords[K]> };

interface FirstSyncEvent<Type extends string> {
  type: Type;
  /** Milliseconds since the engine started, the user signed in or the store was reset. */
  duration: number;
}

/** Holds every record that the service has not acknowledged yet, not only those just changed. */
export type WillUpdateEvent = { type: 'will-update'; updateVersion: number } & RecordsByKind;

export interface SyncEvent {
  type: 'sync';
  updateVersion: number;
  /** True when the answer replaced everything: mirrors empty themselves first. */
  config: { shouldReset: boolean };
  deletions: PerKind<ReadonlySet<string>>;
  updates: PerKind<ReadonlySet<string>>;
}

export interface ConnectivityChangeEvent {
  type: 'connectivity-change';
  isSyncing: boolean;
  isOnline: boolean;
  /** The service's time of the newest data here. */
  lastUpdate: number;
}

/** What the sync engine announces of its store. */
export interface SyncStoreEvents {
  ready: { type: 'ready' };
  'first-sync': FirstSyncEvent<'first-sync'>;
  'first-sync-before-indexeddb': FirstSyncEvent<'first-sync-before-indexeddb'>;
  'first-sync-after-indexeddb': FirstSyncEvent<'first-sync-after-indexeddb'>;
  sync: SyncEvent;
  'will-update': WillUpdateEvent;
  'connectivity-change': ConnectivityChangeEvent;
}
