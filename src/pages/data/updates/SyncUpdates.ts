import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

/** New and changed records to write to the store, by kind. Kinds without changes may be omitted. */
export type SyncUpdates = { readonly [K in StoreKind]?: readonly StoreRecords[K][] | undefined };
