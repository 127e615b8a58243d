import { logError } from '../../../base/logError';
import { TaskStatus } from '../../enums/TaskStatus';
import type { TaskRecord } from '../../records/TaskRecord';
import { findDefaultCategory } from '../findDefaultCategory';
import { isOpenTaskStatus } from '../logics/taskListSyncLogics';
import type { SyncStore } from '../SyncStore';
import { TYPES } from '../TYPES';
import type { UnsyncedChanges } from '../UnsyncedChanges';
import type { ProcessedSyncResponse } from './ProcessedSyncResponse';

interface SyncCommit {
  processedSyncResponse: ProcessedSyncResponse;
  serverSyncId: number | null | undefined;
  store: SyncStore;
  unsyncedChanges?: UnsyncedChanges;
}

/**
 * Writes a processed response into the store and repairs tasks with an invalid position or a missing list.
 * Repaired tasks are marked as dirty, so the next request sends them. Dirty tasks whose list or parent is
 * still missing are removed, and their IDs are returned.
 */
export function commitSyncFetchEvent({
  processedSyncResponse,
  serverSyncId,
  store,
  unsyncedChanges,
}: SyncCommit): ReadonlySet<string> {
  const { deletions, updates, lastUpdateDate } = processedSyncResponse;
  logOutOfOrderResponse(store, lastUpdateDate, serverSyncId);
  for (const kind of TYPES) {
    // A record that is both deleted and updated moves to the end of the map.
    for (const id of deletions[kind]) store.delete(kind, id);
    for (const record of updates[kind].values()) store.set(kind, record);
  }
  store.lastUpdateDate = lastUpdateDate;
  if (serverSyncId != null) store.lastServerSyncId = serverSyncId;

  fixPositions(store, processedSyncResponse);
  fixCategoriesLessTasks(store, processedSyncResponse);
  return removeOrphanTasks(store, unsyncedChanges);
}

function logOutOfOrderResponse(
  store: SyncStore,
  lastUpdateDate: number,
  syncId: number | null | undefined,
): void {
  const source = 'commitSyncFetchEvent()';
  if (store.lastUpdateDate > lastUpdateDate) {
    logError('Cannot update store with previous lastUpdateDate', source);
  }
  if (syncId != null && store.lastServerSyncId > syncId) {
    logError(
      `Received syncId (${syncId}) which smaller or equals than local syncId (${store.lastServerSyncId})`,
      source,
    );
  }
}

/**
 * Some clients wrote a status into the position field. This clears it, and the pages assign a new position.
 */
function fixPositions(store: SyncStore, { updates }: ProcessedSyncResponse): void {
  for (const task of updates.task.values()) {
    if (task.position !== TaskStatus.UNCHECKED) continue;
    store.set('task', {
      ...task,
      dirty: 1,
      status: TaskStatus.UNCHECKED,
      statusSyncCounter: store.clientSyncCounter,
      position: null,
      positionSyncCounter: store.clientSyncCounter,
    });
  }
}

/** Moves incoming tasks whose list does not exist to the default list. */
export function fixCategoriesLessTasks(store: SyncStore, { updates }: ProcessedSyncResponse): void {
  for (const { id } of updates.task.values()) {
    const task = store.task.get(id);
    if (!task || !needsCategory(store, task)) continue;
    const defaultCategory = findDefaultCategory(store);
    if (!defaultCategory) return;
    store.set('task', {
      ...task,
      dirty: 1,
      categoryId: defaultCategory.id,
      categoryIdSyncCounter: store.clientSyncCounter,
    });
  }
}

function needsCategory(store: SyncStore, task: TaskRecord): boolean {
  const isTopLevelOpenTask =
    task.parentGlobalTaskId === null && task.deleted === 0 && isOpenTaskStatus(task.status);
  return isTopLevelOpenTask && !store.category.has(task.categoryId);
}

function removeOrphanTasks(store: SyncStore, unsyncedChanges?: UnsyncedChanges): ReadonlySet<string> {
  const removed = new Set<string>();
  for (const id of store.getAllDirtyIdsOf('task')) {
    const task = store.task.get(id);
    if (!task || hasListAndParent(store, task) || mustKeep(task, unsyncedChanges)) continue;
    store.delete('task', id);
    removed.add(id);
  }
  return removed;
}

function hasListAndParent(store: SyncStore, { categoryId, parentGlobalTaskId }: TaskRecord): boolean {
  return (
    store.category.has(categoryId) && (parentGlobalTaskId === null || store.task.has(parentGlobalTaskId))
  );
}

/** An orphan is kept while it or its parent is unsynced, because the service will assign it a list. */
function mustKeep({ id, parentGlobalTaskId }: TaskRecord, unsyncedChanges?: UnsyncedChanges): boolean {
  return [id, parentGlobalTaskId].some((taskId) => taskId && unsyncedChanges?.mustKeep('task', taskId));
}
