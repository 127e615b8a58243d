import type { SyncItem } from '../../model/store/logics/SyncLogic';
import { isOpenTaskStatus } from '../../model/store/logics/taskListSyncLogics';
import { mapKinds } from '../../model/store/mapKinds';
import { commitSyncFetchEvent } from '../../model/store/merge/commitSyncFetchEvent';
import type { ProcessedSyncResponse } from '../../model/store/merge/ProcessedSyncResponse';
import type { SyncResponseDto } from '../../model/store/merge/SyncResponseDto';
import type { PerKind } from '../../model/store/StoreRecords';
import type { SyncStore } from '../../model/store/SyncStore';
import { TYPES } from '../../model/store/TYPES';
import type { LocalEdits } from './LocalEdits';
import { moveNewTasks } from './moveNewTasks';
import { processValidItems } from './processValidItems';
import type { Fields } from './recordFields';

/**
 * These kinds have no "deleted" status, so no response can remove a record that was kept for its unsynced edits
 * when its parent was removed.
 */
const KINDS_WITHOUT_REMOVAL = [
  { kind: 'customFieldValue', parent: 'customField', field: 'customFieldId' },
  { kind: 'grocerySection', parent: 'groceryBoard', field: 'groceryBoardId' },
] as const;

interface Options {
  store: SyncStore;
  edits: LocalEdits;
  response: SyncResponseDto;
  isRecoverySync: boolean;
}

/** The IDs of the records that a response changed in the store. */
export interface StoreChanges {
  deletions: PerKind<Set<string>>;
  updates: PerKind<Set<string>>;
}

/** Merges a response into the store without losing local edits that the service has not yet seen. */
export function applySyncResponse({ store, edits, response, isRecoverySync }: Options): StoreChanges {
  const { syncId } = response;
  // A recovery sync replaces all records. `SyncBase` reapplies the unsynced edits afterwards.
  const unsyncedChanges = isRecoverySync ? {} : { unsyncedChanges: edits.getChangesSince(syncId) };
  const processedSyncResponse = processValidItems({
    store,
    syncResponseDtos: isRecoverySync ? response : withoutStaleItems(response, store),
    isRecoverySync,
    ...unsyncedChanges,
  });
  deriveDeletedFlags(processedSyncResponse);
  const changes = getChanges(processedSyncResponse);
  for (const kind of TYPES) {
    for (const id of changes.deletions[kind]) edits.rememberReplaced(kind, id);
    for (const id of changes.updates[kind]) edits.rememberReplaced(kind, id);
  }

  store.isFirstSync = false;
  const movedTaskIds = moveNewTasks(store, processedSyncResponse);
  const removedTaskIds = commitSyncFetchEvent({
    processedSyncResponse,
    serverSyncId: syncId,
    store,
    ...unsyncedChanges,
  });
  for (const id of removedTaskIds) changes.deletions.task.add(id);
  for (const kind of TYPES) {
    for (const id of changes.deletions[kind]) edits.settle(kind, id, syncId);
    for (const id of changes.updates[kind]) edits.settle(kind, id, syncId);
  }

  removeSyncedOrphans(store, changes);
  for (const id of movedTaskIds) changes.updates.task.add(id);
  for (const id of acknowledgeCustomFields(store)) changes.updates.customField.add(id);
  return changes;
}

/**
 * Drops the items of which the store has a version from after the response was built, because a page has added it
 * from a REST response. An item's own date doesn't decide this: if a current response could be ignored, a dirty
 * record would be pushed forever.
 */
function withoutStaleItems(response: SyncResponseDto, store: SyncStore): SyncResponseDto {
  const models = mapKinds((kind) => {
    const { statusCode, items } = response.models[kind];
    const isStale = ({ id }: SyncItem) => {
      const stored = store[kind].get(id as string);
      return response.lastUpdateDate < Number(stored?.lastUpdateDate ?? 0);
    };
    return { statusCode, items: items.some(isStale) ? items.filter((item) => !isStale(item)) : items };
  });
  return { ...response, models };
}

function getChanges({ deletions, updates }: ProcessedSyncResponse): StoreChanges {
  return {
    deletions: mapKinds((kind) => new Set(deletions[kind])),
    updates: mapKinds((kind) => new Set(updates[kind].keys())),
  };
}

/**
 * Recomputes `deleted` from the status. The merge keeps a task's local `deleted` flag, which is wrong if the
 * task was completed or reopened on another device.
 */
function deriveDeletedFlags({ updates }: ProcessedSyncResponse): void {
  for (const task of updates.task.values()) {
    Object.assign(task, { deleted: isOpenTaskStatus(task.status) ? 0 : 1 });
  }
}

function removeSyncedOrphans(store: SyncStore, { deletions, updates }: StoreChanges): void {
  for (const { kind, parent, field } of KINDS_WITHOUT_REMOVAL) {
    for (const id of updates[kind]) {
      const record = store[kind].get(id);
      const parentId = (record as unknown as Fields | undefined)?.[field] as string;
      if (!record || record.dirty === 1 || store[parent].has(parentId)) continue;
      store.delete(kind, id);
      updates[kind].delete(id);
      deletions[kind].add(id);
    }
  }
}

/** Clears the dirty flag of custom fields, which are saved through REST requests and are never pushed. */
function acknowledgeCustomFields(store: SyncStore): ReadonlySet<string> {
  const ids = store.getAllDirtyIdsOf('customField');
  for (const id of ids) store.set('customField', { ...store.customField.get(id), dirty: 0 });
  return ids;
}
