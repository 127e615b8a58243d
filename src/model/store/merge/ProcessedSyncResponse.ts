import type { PerKind, StoreKind, StoreRecords } from '../StoreRecords';

/** The changes that a response makes to the store. An ID in both collections is deleted and then re-added. */
export interface ProcessedSyncResponse {
  readonly deletions: PerKind<Set<string>>;
  readonly updates: { readonly [K in StoreKind]: Map<string, StoreRecords[K]> };
  readonly lastUpdateDate: number;
}
