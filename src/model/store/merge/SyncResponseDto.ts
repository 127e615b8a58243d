import type { SyncItem } from '../logics/SyncLogic';
import type { PerKind } from '../StoreRecords';

export const SYNC_STATUS_CODE_SUCCESS = 0;

/** An answer of the service, or changes that it sends unasked. */
export interface SyncResponseDto {
  /** That of the request; absent on changes sent unasked. */
  syncId?: number | null;
  /** The service's time of the newest data in the answer, in epoch milliseconds. */
  lastUpdateDate: number;
  models: PerKind<{ statusCode: number; items: readonly SyncItem[] }>;
}
