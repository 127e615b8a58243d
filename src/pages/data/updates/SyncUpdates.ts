import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';

/** New and changed records for the store to take over, by kind. A kind that is left out has none. */
export type SyncUpdates = { readonly [K in StoreKind]?: readonly StoreRecords[K][] | undefined };
