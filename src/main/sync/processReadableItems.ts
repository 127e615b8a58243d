/*
 * Converts a sync response in one pass if it can. When that pass throws, every item is mapped on
 * its own, the ones that fail are logged and dropped, and the remaining items go through the same
 * conversion again.
 */
import { logError } from '../../base/logError';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import type { SyncItem } from '../../model/store/logics/SyncLogic';
import { mapKinds } from '../../model/store/mapKinds';
import type { ProcessedSyncResponse } from '../../model/store/merge/ProcessedSyncResponse';
import { processSyncResponseDtos } from '../../model/store/merge/processSyncResponseDtos';
import type { StoreKind } from '../../model/store/StoreRecords';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';

type Answer = Parameters<typeof processSyncResponseDtos>[0];

/** Leaves out what no record can be made of: else one bad item would keep all others away for good. */
export function processReadableItems(answer: Answer): ProcessedSyncResponse {
  try {
    return processSyncResponseDtos(answer);
  } catch {
    // The error isn't logged here, since `isReadable` maps the items again and reports each
    // failure with its kind and ID. The second conversion runs outside the try, so an error that
    // it throws reaches the caller.
    const { models, ...rest } = answer.syncResponseDtos;
    const readable = mapKinds((kind) => {
      const { statusCode, items } = models[kind];
      return { statusCode, items: items.filter((item) => isReadable(kind, item)) };
    });
    return processSyncResponseDtos({ ...answer, syncResponseDtos: { ...rest, models: readable } });
  }
}

function isReadable(kind: StoreKind, item: SyncItem): boolean {
  try {
    // The mapped record is discarded, as only the absence of an error counts.
    SYNC_LOGICS_BY_KIND[kind].mapDtoToModel(item);
    return true;
  } catch (error) {
    logError(error, `processReadableItems() - ${kind} "${item.id}"`);
    VelmoErrorReporter.captureException(error);
    return false;
  }
}
