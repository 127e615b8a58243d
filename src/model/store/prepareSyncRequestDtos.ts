/*
 * Builds a request entry for each kind in SYNC_LOGICS_BY_KIND from the ids that the store reports
 * as dirty, and tells whether a finished request has any items. A kind with nothing to send still
 * gets an entry with an empty list, so the emptiness check can read `items` on each one.
 */
import type { StoreKind, StoreRecords } from './StoreRecords';
import { SYNC_LOGICS_BY_KIND } from './SYNC_LOGICS';
import type { SyncLogic, SyncRequestKind } from './SyncLogic';
import type { SyncRequestDto, SyncRequestModels } from './SyncRequestDto';
import type { SyncStore } from './SyncStore';

interface SyncRequest extends SyncRequestKind {
  store: SyncStore;
  syncId: number;
}

/** The request that carries every changed record; a recovery asks for everything and carries none. */
export function prepareSyncRequestDtos({ store, syncId, ...request }: SyncRequest): SyncRequestDto {
  const models: Partial<SyncRequestDto['models']> = {};
  for (const kind of Object.keys(SYNC_LOGICS_BY_KIND) as StoreKind[]) {
    const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
    models[kind] = getSyncRequestDtoModel(store, logic, request);
  }
  return { syncId, models: models as SyncRequestDto['models'] };
}

function getSyncRequestDtoModel(
  store: SyncStore,
  logic: SyncLogic,
  request: SyncRequestKind,
): SyncRequestModels {
  const config = logic.getSyncConfiguration?.(request);
  // Custom fields have a request of their own.
  const hasItems = !request.isRecoverySync && logic.name !== 'customField';
  const ids = hasItems ? store.getAllDirtyIdsOf(logic.name) : [];
  const records = store[logic.name] as ReadonlyMap<string, StoreRecords[StoreKind]>;
  // A dirty id without a record in the store is skipped.
  const items = [...ids].flatMap((id) => {
    const record = records.get(id);
    return record ? [logic.mapModelToDto(record)] : [];
  });
  return config ? { items, config } : { items };
}

export function areSyncRequestDtosEmpty({ models }: SyncRequestDto): boolean {
  // Configurations don't count, so a recovery request is empty by this test even if it carries
  // some.
  return Object.values(models).every(({ items }) => items.length === 0);
}
