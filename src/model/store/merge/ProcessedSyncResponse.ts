import type { PerKind, StoreKind, StoreRecords } from '../StoreRecords';

/** What an answer does to the store. An id can be in both: it is then deleted and stored anew. */
export interface ProcessedSyncResponse {
  readonly deletions: PerKind<Set<string>>;
  readonly updates: { readonly [K in StoreKind]: Map<string, StoreRecords[K]> };
  readonly lastUpdateDate: number;
}
