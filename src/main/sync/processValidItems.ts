/*
 * Processes a whole sync response at once and falls back to checking item by item if that throws.
 * The fallback keeps the items whose mapping succeeds and processes the response a second time
 * with these alone.
 */
import { logError } from '../../base/logError';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import type { SyncItem } from '../../model/store/logics/SyncLogic';
import { mapKinds } from '../../model/store/mapKinds';
import type { ProcessedSyncResponse } from '../../model/store/merge/ProcessedSyncResponse';
import { processSyncResponseDtos } from '../../model/store/merge/processSyncResponseDtos';
import type { StoreKind } from '../../model/store/StoreRecords';
import { VelmoErrorReporter } from '../../model/VelmoErrorReporter';

type ProcessOptions = Parameters<typeof processSyncResponseDtos>[0];

/** Like `processSyncResponseDtos`, but skips invalid items, so that one of them cannot block sync forever. */
export function processValidItems(options: ProcessOptions): ProcessedSyncResponse {
  try {
    // While nothing throws, items aren't mapped an extra time just to check them.
    return processSyncResponseDtos(options);
  } catch {
    const { models, ...rest } = options.syncResponseDtos;
    const validModels = mapKinds((kind) => {
      const { statusCode, items } = models[kind];
      // If one of three items of a kind throws, the other two stay in their order and the kind
      // keeps its status code.
      return { statusCode, items: items.filter((item) => isValidItem(kind, item)) };
    });
    return processSyncResponseDtos({ ...options, syncResponseDtos: { ...rest, models: validModels } });
  }
}

function isValidItem(kind: StoreKind, item: SyncItem): boolean {
  try {
    SYNC_LOGICS_BY_KIND[kind].mapDtoToModel(item);
    return true;
  } catch (error) {
    logError(error, `processValidItems() - ${kind} "${item.id}"`);
    VelmoErrorReporter.captureException(error);
    return false;
  }
}
