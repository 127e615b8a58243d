/*
 * Builds one shared set of changes kind by kind, in the order of SYNC_LOGICS, with each DTO mapped
 * to a model and filed as an update or a deletion. A recovery takes the response as the full
 * state, while an ordinary sync merges each record with its stored copy, field by field. The
 * nested cleanup comes last because it works on the changes collected for all kinds. A throw on
 * the way leaves no partial result, since the changes are returned only at the end.
 */
import { SYNC_LOGICS } from '../logics/SYNC_LOGICS';
import type { SyncItem, SyncLogic } from '../logics/SyncLogic';
import { mapKinds } from '../mapKinds';
import type { StoreKind, StoreRecords } from '../StoreRecords';
import type { SyncStore } from '../SyncStore';
import type { UnsyncedChanges } from '../UnsyncedChanges';
import { nestedContentCleanup } from './nestedContentCleanup';
import type { ProcessedSyncResponse } from './ProcessedSyncResponse';
import { SYNC_STATUS_CODE_SUCCESS, type SyncResponseDto } from './SyncResponseDto';
import { shouldOverrideFieldWithLocalCopy } from './shouldOverrideFieldWithLocalCopy';

interface SyncResponse {
  store: SyncStore;
  syncResponseDtos: SyncResponseDto;
  /** If true, the response contains all records and replaces the contents of the store. */
  isRecoverySync: boolean;
  /** Ignored in a recovery sync. */
  unsyncedChanges?: UnsyncedChanges;
}

type Fields = Record<string, unknown>;

/** Computes the deletions and updates that a response causes, without changing the store. */
export function processSyncResponseDtos({
  store,
  syncResponseDtos,
  isRecoverySync,
  unsyncedChanges,
}: SyncResponse): ProcessedSyncResponse {
  // A recovery starts with every stored id marked for deletion, and each live item then unmarks
  // its own. With a and b in the store and b and c in the response, a stays in the deletions, and
  // b and c become updates.
  const changes: ProcessedSyncResponse = {
    deletions: mapKinds((kind) => new Set(isRecoverySync ? store[kind].keys() : [])),
    updates: mapKinds<ProcessedSyncResponse['updates']>(() => new Map()),
    lastUpdateDate: syncResponseDtos.lastUpdateDate,
  };
  for (const logic of SYNC_LOGICS) {
    const items = getItems(syncResponseDtos, logic.name);
    if (isRecoverySync) replaceRecords(logic, items, changes);
    else mergeRecords(logic, items, changes, store, syncResponseDtos.syncId, unsyncedChanges);
  }
  nestedContentCleanup(store, changes, isRecoverySync ? undefined : unsyncedChanges);
  return changes;
}

function getItems({ models }: SyncResponseDto, kind: StoreKind): readonly SyncItem[] {
  const { statusCode, items } = models[kind];
  if (statusCode !== SYNC_STATUS_CODE_SUCCESS) {
    throw new Error(
      `processSyncResponseDtos(): Shouldn't be called when sync response status is \`${statusCode}\` for '${kind}'`,
    );
  }
  return items;
}

function replaceRecords<K extends StoreKind>(
  logic: SyncLogic<K>,
  items: readonly SyncItem[],
  changes: ProcessedSyncResponse,
): void {
  const deletions = changes.deletions[logic.name];
  const updates = changes.updates[logic.name];
  for (const item of items) {
    const id = logic.getDtoId(item);
    const record = logic.mapDtoToModel(item);
    // If an id occurs twice, the later item wins, as each branch undoes the other.
    if (logic.shouldRemoveModelFromStore(record)) {
      deletions.add(id);
      updates.delete(id);
    } else {
      deletions.delete(id);
      updates.set(id, record);
    }
  }
}

function mergeRecords<K extends StoreKind>(
  logic: SyncLogic<K>,
  items: readonly SyncItem[],
  changes: ProcessedSyncResponse,
  store: SyncStore,
  syncId: SyncResponseDto['syncId'],
  unsyncedChanges?: UnsyncedChanges,
): void {
  const deletions = changes.deletions[logic.name];
  const updates = changes.updates[logic.name];
  const locals = store[logic.name] as ReadonlyMap<string, StoreRecords[K]>;
  for (const item of items) {
    const id = logic.getDtoId(item);
    const record = logic.mapDtoToModel(item, locals.get(id));
    // Runs before the removal check so that the check sees the record as `reapply` leaves it.
    unsyncedChanges?.reapply(logic.name, record);
    if (logic.shouldRemoveModelFromStore(record)) {
      // Keep a record with unsynced edits so that they can be pushed. A later response removes it.
      if (unsyncedChanges?.mustKeep(logic.name, id)) continue;
      // Unlike in a recovery, a removal is final here: the id drops out of the updates, and a
      // later live item with the same id is ignored.
      deletions.add(id);
      updates.delete(id);
    } else if (!deletions.has(id)) {
      updates.set(id, record);
    }
  }
  // Runs after the loop above so that a repeated id is merged only once, with the record that was
  // set last.
  for (const [id, record] of updates) {
    const local = locals.get(id);
    if (local) keepLocalChanges(logic, record, local, syncId);
  }
}

/** Copies newer local field values into the incoming record, which can be mutated as it is not shared yet. */
function keepLocalChanges<K extends StoreKind>(
  { name, fieldsConfiguration }: SyncLogic<K>,
  record: StoreRecords[K],
  local: StoreRecords[K],
  syncId: SyncResponseDto['syncId'],
): void {
  const merged = record as unknown as Fields;
  const before = local as unknown as Fields;
  for (const { field, syncCounter, updateTime } of fieldsConfiguration) {
    if (!syncCounter) continue;
    // Take differing values with update times 100 locally and 120 remotely: under `syncId` 7, a
    // local counter of 7 wins and a counter of 6 loses.
    const isLocalNewer = shouldOverrideFieldWithLocalCopy({
      localValue: before[field],
      remoteValue: merged[field],
      localUpdateTime: before[updateTime] as number | null | undefined,
      remoteUpdateTime: merged[updateTime] as number | null | undefined,
      localSyncCounter: before[syncCounter] as number | null | undefined,
      syncId,
    });
    if (isLocalNewer) {
      merged[field] = before[field];
      // Keep the update time that the edit was based on, so that the service can detect a conflicting change.
      merged[updateTime] = before[updateTime];
      merged.dirty = 1;
    }
    // Copied whichever side won, because the comparison for the next response reads the counter
    // from the stored record.
    merged[syncCounter] = before[syncCounter];
  }
  if (name === 'task') merged.deleted = before.deleted;
}
