import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordChanges } from './SharedRecords';

/** The records that one event changed, by kind and ID. Null marks a removed record. */
export type SyncChanges = { readonly [K in StoreKind]: RecordChanges<StoreRecords[K]> };

/** Emitted for every change to the records, whether local or from a sync. */
export interface AnyUpdateEvent {
  type: 'any-update';
  /** Increases by one with each event. */
  updateVersion: number;
  /** With `shouldReset`, the whole store was replaced, including records that `changes` doesn't list. */
  config: { shouldReset: boolean };
  changes: SyncChanges;
}
