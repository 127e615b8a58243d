import { logError } from '../../base/logError';
import { mapKinds } from '../../model/store/mapKinds';
import { isSuccessfulSyncResponseDtos } from '../../model/store/merge/isSuccessfulSyncResponseDtos';
import type { SyncResponseDto } from '../../model/store/merge/SyncResponseDto';
import type { SyncStore } from '../../model/store/SyncStore';
import { TYPES } from '../../model/store/TYPES';

type ParseResult =
  | { response: SyncResponseDto }
  /**
   * An invalid response. If it has a sync ID, the service received that request and rejected its records.
   * Otherwise the service may never have received the request.
   */
  | { rejectedSyncId?: number };

const LOG_SOURCE = 'parseSyncResponse()';

/** Validates an untrusted sync response. */
export function parseSyncResponse(received: unknown, store: SyncStore): ParseResult {
  const syncId = readSyncId(received, store);
  if (!isSuccessfulSyncResponseDtos(received)) {
    logError('The response is missing a record kind or reports an error for one', LOG_SOURCE);
    return syncId === null ? {} : { rejectedSyncId: syncId };
  }
  const { models, lastUpdateDate } = received;
  // Treating the kind as empty would skip its changes permanently, or delete its records in a recovery sync.
  if (!TYPES.every((kind) => Array.isArray(models[kind].items))) {
    logError('The items of a record kind are not an array', LOG_SOURCE);
    return {};
  }
  const hasDate = Number.isFinite(lastUpdateDate) && lastUpdateDate >= 0;
  if (!hasDate) logError('The response has no valid lastUpdateDate', LOG_SOURCE);
  return {
    response: {
      syncId,
      lastUpdateDate: hasDate ? lastUpdateDate : store.lastUpdateDate,
      models: mapKinds((kind) => {
        const items = models[kind].items.filter((item) => typeof item?.id === 'string');
        if (items.length < models[kind].items.length) logError(`A ${kind} record has no ID`, LOG_SOURCE);
        return { ...models[kind], items };
      }),
    },
  };
}

/** Ignores a sync ID that no request has used yet. Storing it would make all later responses look stale. */
function readSyncId(received: unknown, { clientSyncCounter }: SyncStore): number | null {
  const syncId = (received as { syncId?: unknown } | null | undefined)?.syncId;
  if (typeof syncId !== 'number') return null;
  if (syncId <= clientSyncCounter) return syncId;
  logError(`The response refers to request ${syncId}, which was never sent`, LOG_SOURCE);
  return null;
}
