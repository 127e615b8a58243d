import type { PerKind, StoreKind, StoreRecords } from './StoreRecords';

/** Records by kind and ID. */
export type RecordsByKind = { readonly [K in StoreKind]: ReadonlyMap<string, StoreRecords[K]> };

interface FirstSyncEvent<Type extends string> {
  type: Type;
  /** Milliseconds since the engine started, the user signed in or the store was reset. */
  duration: number;
}

/** Emitted after a local write. Contains the written records that are dirty, but not those of earlier writes. */
export type WillUpdateEvent = { type: 'will-update'; updateVersion: number } & RecordsByKind;

export interface SyncEvent {
  type: 'sync';
  updateVersion: number;
  /** `shouldReset` is true if the response replaced all records, in which case mirrors must clear first. */
  config: { shouldReset: boolean };
  deletions: PerKind<ReadonlySet<string>>;
  updates: PerKind<ReadonlySet<string>>;
}

export interface ConnectivityChangeEvent {
  type: 'connectivity-change';
  isSyncing: boolean;
  isOnline: boolean;
  /** The store's `lastUpdateDate`. */
  lastUpdate: number;
}

/** The events that the sync engine emits. */
export interface SyncStoreEvents {
  ready: { type: 'ready' };
  'first-sync': FirstSyncEvent<'first-sync'>;
  'first-sync-before-indexeddb': FirstSyncEvent<'first-sync-before-indexeddb'>;
  'first-sync-after-indexeddb': FirstSyncEvent<'first-sync-after-indexeddb'>;
  sync: SyncEvent;
  'will-update': WillUpdateEvent;
  'connectivity-change': ConnectivityChangeEvent;
}
