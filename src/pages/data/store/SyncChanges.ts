import type { StoreKind, StoreRecords } from '../../../model/store/StoreRecords';
import type { RecordChanges } from './SharedRecords';

/** What one event changed: for every kind the records as they are now, with null for those that are gone. */
export type SyncChanges = { readonly [K in StoreKind]: RecordChanges<StoreRecords[K]> };

/** Tells of a change of the records, whoever made it. */
export interface AnyUpdateEvent {
  type: 'any-update';
  /** One more than that of the event before. */
  updateVersion: number;
  /** `shouldReset`: everything was replaced, also what `changes` doesn't name. */
  config: { shouldReset: boolean };
  changes: SyncChanges;
}
