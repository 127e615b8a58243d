/*
 * Turns the dirty records of a store into the body of a sync request. The builder goes through the
 * kinds that have a sync logic and passes the records and dirty IDs of each to a second function,
 * which maps them to items. Building a request changes no record, so dirty flags stay set.
 */
import { logError } from '../../../base/logError';
import { SYNC_LOGICS_BY_KIND } from '../logics/SYNC_LOGICS';
import type { SyncLogic, SyncRequestKind } from '../logics/SyncLogic';
import type { StoreKind, StoreRecord } from '../StoreRecords';
import type { SyncStore } from '../SyncStore';
import type { SyncRequestDto, SyncRequestModels } from './SyncRequestDto';

interface SyncRequest extends SyncRequestKind {
  store: SyncStore;
  syncId: number;
}

interface KindRequest extends SyncRequestKind {
  models: ReadonlyMap<string, StoreRecord>;
  dirtyModelsIds: ReadonlySet<string>;
  syncLogic: SyncLogic;
}

export const EMPTY_SET: ReadonlySet<string> = new Set();

/** Builds a request with all dirty records. A recovery request contains no records. */
export function prepareSyncRequestDtos({ store, syncId, ...request }: SyncRequest): SyncRequestDto {
  const models: Partial<SyncRequestDto['models']> = {};
  for (const kind of Object.keys(SYNC_LOGICS_BY_KIND) as StoreKind[]) {
    models[kind] = getSyncRequestDtoModel({
      ...request,
      models: store[kind],
      // Custom fields are saved through their own REST requests.
      dirtyModelsIds: kind === 'customField' ? EMPTY_SET : store.getAllDirtyIdsOf(kind),
      syncLogic: SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic,
    });
  }
  return { syncId, models: models as SyncRequestDto['models'] };
}

export function getSyncRequestDtoModel({
  models,
  dirtyModelsIds,
  syncLogic,
  ...request
}: KindRequest): SyncRequestModels {
  // The hook is optional. Without a result, the `config` key is left out entirely.
  const config = syncLogic.getSyncConfiguration?.(request);
  // A dirty ID without a record is logged and skipped: for IDs `a` and `b` with only `b` stored,
  // one item is sent.
  const items = [...(request.isRecoverySync ? EMPTY_SET : dirtyModelsIds)].flatMap((id) => {
    const record = models.get(id);
    if (record) return [syncLogic.mapModelToDto(record)];
    logError(
      `id of "${id}" of doesn't exist in "${syncLogic.name}"`,
      'prepareSyncRequestDtos() - getSyncRequestDtoModel()',
    );
    return [];
  });
  return config ? { items, config } : { items };
}

/**
 * Looks at items only, so a request that carries just configurations counts as empty.
 */
export function areSyncRequestDtosEmpty({ models }: SyncRequestDto): boolean {
  return Object.values(models).every(({ items }) => items.length === 0);
}
