import type { StoreKind, StoreRecords } from './StoreRecords';
import type { SyncStoreEvents } from './SyncStoreEvents';

/** The sync engine's events that are forwarded to pages. */
export type SyncIpcEventType = 'connectivity-change' | 'sync' | 'first-sync' | 'will-update';

export interface SyncIpcStoreConfig {
  lastUpdateDate: number;
  clientSyncCounter: number;
  /** Only set for "sync" events: the current versions of the updated records. */
  storeUpdates?: { readonly [K in StoreKind]: readonly StoreRecords[K][] };
}

/** A store event as broadcast to every window. Records arrive as plain data. */
export type SyncIpcEvent = {
  [Type in SyncIpcEventType]: {
    /** Identifies the page write that caused a "will-update" event. Otherwise it is the main process's ID. */
    fromId: string;
    type: Type;
    event: SyncStoreEvents[Type];
    storeConfig: SyncIpcStoreConfig;
  };
}[SyncIpcEventType];
