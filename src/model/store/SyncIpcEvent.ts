import type { StoreKind, StoreRecords } from './StoreRecords';
import type { SyncStoreEvents } from './SyncStoreEvents';

/** The events of the engine that reach the pages. */
export type SyncIpcEventType = 'connectivity-change' | 'sync' | 'first-sync' | 'will-update';

export interface SyncIpcStoreConfig {
  lastUpdateDate: number;
  clientSyncCounter: number;
  /** Only with "sync": the records that the event names as updated, as they are now. */
  storeUpdates?: { readonly [K in StoreKind]: readonly StoreRecords[K][] };
}

/** A store event on its way to every window. Records arrive as plain data. */
export type SyncIpcEvent = {
  [Type in SyncIpcEventType]: {
    /** The window whose write caused a "will-update"; else the main process itself. */
    fromId: string;
    type: Type;
    event: SyncStoreEvents[Type];
    storeConfig: SyncIpcStoreConfig;
  };
}[SyncIpcEventType];
