import type { SyncItem } from '../../src/model/store/logics/SyncLogic';
import { mapKinds } from '../../src/model/store/mapKinds';
import { SYNC_STATUS_CODE_SUCCESS, type SyncResponseDto } from '../../src/model/store/merge/SyncResponseDto';
import type { StoreKind } from '../../src/model/store/StoreRecords';

/** Creates a successful response with the given items and no items of the other kinds. */
export function createSyncResponse(
  items: { readonly [K in StoreKind]?: readonly SyncItem[] },
  { syncId, lastUpdateDate = 1000 }: { syncId?: number; lastUpdateDate?: number } = {},
): SyncResponseDto {
  return {
    lastUpdateDate,
    models: mapKinds((kind) => ({ statusCode: SYNC_STATUS_CODE_SUCCESS, items: items[kind] ?? [] })),
    ...(syncId !== undefined && { syncId }),
  };
}
