import type { SyncItem } from '../logics/SyncLogic';
import type { PerKind } from '../StoreRecords';

export const SYNC_STATUS_CODE_SUCCESS = 0;

/** A response to a sync request, or a server push (changes that the service sends on its own). */
export interface SyncResponseDto {
  /** The request's sync ID. A server push has none. */
  syncId?: number | null;
  /** The service's timestamp of the newest data in the response, in epoch milliseconds. */
  lastUpdateDate: number;
  models: PerKind<{ statusCode: number; items: readonly SyncItem[] }>;
}
