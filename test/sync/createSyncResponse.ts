import type { SyncItem } from '../../src/model/store/logics/SyncLogic';
import { mapKinds } from '../../src/model/store/mapKinds';
import type { SyncResponseDto } from '../../src/model/store/merge/SyncResponseDto';
import type { StoreKind } from '../../src/model/store/StoreRecords';

/** An answer that holds these items and nothing of the other kinds. */
export function createSyncResponse(
  items: { readonly [K in StoreKind]?: readonly SyncItem[] },
  { syncId, lastUpdateDate = 1000 }: { syncId?: number; lastUpdateDate?: number } = {},
): SyncResponseDto {
  return {
    lastUpdateDate,
    models: mapKinds((kind) => ({ statusCode: 0, items: items[kind] ?? [] })),
    ...(syncId !== undefined && { syncId }),
  };
}
