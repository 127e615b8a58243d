import type { TaskRecord } from '../../../model/records/TaskRecord';
import { moveRecurringTask, type ReccurrentTaskDueDateChangeType } from '../tasks/recurringTaskMove';
import { isTaskRecurring, isTaskVisibleInGroup } from '../tasks/taskPredicates';
import { updateTask } from '../tasks/updateTask';
import { concatSyncUpdates, type MergeableUpdates } from '../updates/concatSyncUpdates';
import type { FieldEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import {
  findTaskGroup,
  type TaskGroup,
  type TaskGroupCid,
  type TaskGroupMeta,
  type TaskGroups,
} from './TaskGroup';
import { TaskGroupsFilter } from './TaskGroupsFilter';
import type { TaskGroupsChanges, TaskGroupsStore } from './TaskGroupsStore';
import type { TaskGroupsType } from './TaskGroupsType';
import {
  findTaskByPosition,
  getPositionInGroupAtIndex,
  healSharedTasksPositions,
  healTasksGroupPositions,
  insertTaskToTasksGroupByPosition,
} from './taskGroupPositions';

/** A grouping strategy: defines a view's groups and which tasks belong in each. */
export interface TaskGrouping {
  readonly type: TaskGroupsType;
  readonly filter: TaskGroupsFilter;
  createMetas(store: TaskGroupsStore, now: number): TaskGroupMeta[];
  /** Returns whether the groups must be rebuilt, for example after a list was renamed or the day changed. */
  isOutdated(groups: TaskGroups, changes: TaskGroupsChanges, now: number): boolean;
  /** Returns a function that maps a task to the indexes of the groups it belongs in. */
  createPlacement(metas: readonly TaskGroupMeta[], store: TaskGroupsStore): (task: TaskRecord) => number[];
  /** Returns the edit, other than the new position, that moves a task into the target group. */
  getMoveEdit(task: TaskRecord, target: TaskGroupMeta, now: number): FieldEdit<'task'> | undefined;
}

interface GroupsResult {
  readonly groups: TaskGroups;
  /** Repairs of missing or duplicate positions, for the caller to write to the store. */
  readonly updates: SyncUpdates | undefined;
}

interface GroupsMove {
  readonly now: number;
  readonly sourceGroupCid: TaskGroupCid;
  readonly targetGroupCid: TaskGroupCid;
}

interface TaskMove extends GroupsMove {
  readonly store: TaskGroupsStore;
  readonly taskId: string;
  /** The index that the task should have in the target group. */
  readonly sourceIndexInTarget: number;
}

interface RecurrentTaskMove extends TaskMove {
  readonly recurrentDueDateChangeType: ReccurrentTaskDueDateChangeType;
}

interface MoveResult {
  readonly updates: SyncUpdates | undefined;
}

/** Groups the tasks of a view. It is stateless, and the caller writes the returned updates to the store. */
export interface TaskGroupsGrouper {
  readonly type: TaskGroupsType;
  readonly filter: TaskGroupsFilter;
  createGroups(store: TaskGroupsStore, now: number): GroupsResult;
  /** Updates the groups incrementally after a change to the store. */
  updateGroups(
    groups: TaskGroups,
    change: { readonly store: TaskGroupsStore; readonly now: number; readonly updates: TaskGroupsChanges },
  ): GroupsResult;
  repositionTask(groups: TaskGroups, move: TaskMove): MoveResult;
  /** Moves a repeating task to a group with a different due date. */
  repositionRecurrentTask(groups: TaskGroups, move: RecurrentTaskMove): MoveResult;
  /** Returns whether the user must first choose between moving one occurrence and moving the whole series. */
  shouldConfirmRecurrentChangeBeforeRepositionTask(task: TaskRecord, move: GroupsMove): boolean;
}

const NO_UPDATES: MoveResult = { updates: undefined };

export function createTaskGroupsGrouper(grouping: TaskGrouping): TaskGroupsGrouper {
  const { type, filter } = grouping;

  function createGroups(store: TaskGroupsStore, now: number): GroupsResult {
    const metas = grouping.createMetas(store, now);
    const findIndexes = grouping.createPlacement(metas, store);
    const lists = new Map(metas.map((_meta, index): [number, TaskRecord[]] => [index, []]));
    for (const task of store.task.values()) {
      if (!isTaskVisibleInGroup(task)) continue;
      for (const index of findIndexes(task)) lists.get(index)?.push(task);
    }
    const updates = healLists(lists, filter, store.clientSyncCounter);
    return { groups: metas.map((meta, index) => [meta, lists.get(index) ?? []]), updates };
  }

  return {
    type,
    filter,
    createGroups,

    updateGroups(groups, { store, now, updates: changes }) {
      if (grouping.isOutdated(groups, changes, now)) return createGroups(store, now);
      const findIndexes = grouping.createPlacement(
        groups.map(([meta]) => meta),
        store,
      );
      return replaceTasks(groups, filter, changes.task, findIndexes, store);
    },

    repositionTask(groups, move) {
      const { store, now, taskId, sourceGroupCid, targetGroupCid, sourceIndexInTarget } = move;
      const [meta, tasks] = findTaskGroup(groups, targetGroupCid) ?? [];
      if (!meta || !tasks) return NO_UPDATES;
      const { clientSyncCounter } = store;
      if (sourceGroupCid === targetGroupCid) {
        const sourceTaskIndex = tasks.findIndex(({ id }) => id === taskId);
        return {
          updates: repositionTaskSameGroup2({
            group: tasks,
            sourceTaskIndex,
            sourceIndexInTarget,
            clientSyncCounter,
          }),
        };
      }
      const task = store.task.get(taskId);
      if (!task) return NO_UPDATES;
      const edit = grouping.getMoveEdit(task, meta, now);
      const model = edit ? updateTask({ ...edit, model: task, clientSyncCounter }) : task;
      const value = getPositionInGroupAtIndex(tasks, sourceIndexInTarget);
      return { updates: { task: [updateTask({ model, key: 'position', value, clientSyncCounter })] } };
    },

    repositionRecurrentTask(groups, move) {
      const { store, now, taskId, targetGroupCid, sourceIndexInTarget, recurrentDueDateChangeType } = move;
      const task = store.task.get(taskId);
      const [meta, tasks] = findTaskGroup(groups, targetGroupCid) ?? [];
      const isOtherTime = filter === TaskGroupsFilter.TIME && move.sourceGroupCid !== targetGroupCid;
      if (!isOtherTime || !task || !meta || !tasks) return NO_UPDATES;
      const edit = grouping.getMoveEdit(task, meta, now);
      if (edit?.key !== 'dueDate') return NO_UPDATES;
      const moved = moveRecurringTask({
        task,
        dueDate: edit.value,
        position: getPositionInGroupAtIndex(tasks, sourceIndexInTarget),
        changeType: recurrentDueDateChangeType,
        now,
        clientSyncCounter: store.clientSyncCounter,
      });
      return moved === task ? NO_UPDATES : { updates: { task: [moved] } };
    },

    shouldConfirmRecurrentChangeBeforeRepositionTask(task, { now, sourceGroupCid, targetGroupCid }) {
      return (
        filter === TaskGroupsFilter.TIME && sourceGroupCid !== targetGroupCid && isTaskRecurring(task, now)
      );
    },
  };
}

/** Sorts each list in the map and repairs missing or duplicate positions. The keys are group indexes. */
function healLists(
  lists: Map<number, TaskRecord[]>,
  filter: TaskGroupsFilter,
  clientSyncCounter: number,
): SyncUpdates | undefined {
  const indexes = [...lists.keys()];
  if (filter === TaskGroupsFilter.LABEL) {
    const { groups, updates } = healSharedTasksPositions([...lists.values()], clientSyncCounter);
    indexes.forEach((index, place) => void lists.set(index, groups[place] ?? []));
    return updates;
  }
  const repairs: MergeableUpdates[] = [];
  for (const index of indexes) {
    const { group, updates } = healTasksGroupPositions({ group: lists.get(index) ?? [], clientSyncCounter });
    lists.set(index, group);
    if (updates) repairs.push(updates);
  }
  return concatSyncUpdates(repairs);
}

/** Removes the changed tasks from their groups and inserts them where they now belong. */
function replaceTasks(
  groups: TaskGroups,
  filter: TaskGroupsFilter,
  changes: TaskGroupsChanges['task'],
  findIndexes: (task: TaskRecord) => number[],
  { task: tasks, clientSyncCounter }: TaskGroupsStore,
): GroupsResult {
  const lists = removeChangedTasks(groups, filter, changes);
  const unhealed = new Set<number>();
  for (const id of changes.keys()) {
    const task = tasks.get(id);
    if (!task || !isTaskVisibleInGroup(task)) continue;
    for (const index of findIndexes(task)) {
      const list = lists.get(index) ?? [...(groups[index]?.[1] ?? [])];
      lists.set(index, list);
      // The order doesn't matter for a list that will be repaired, because the repair sorts it.
      if (unhealed.has(index)) list.push(task);
      else if (insertTaskToTasksGroupByPosition(list, task).shouldHealPositions) unhealed.add(index);
    }
  }
  if (lists.size === 0) return { groups, updates: undefined };

  const isShared = filter === TaskGroupsFilter.LABEL && unhealed.size > 0;
  const toHeal = new Map(
    groups.flatMap(([, tasks], index): [number, TaskRecord[]][] =>
      isShared || unhealed.has(index) ? [[index, lists.get(index) ?? [...tasks]]] : [],
    ),
  );
  const updates = healLists(toHeal, filter, clientSyncCounter);
  return {
    groups: groups.map((group, index): TaskGroup => {
      const list = toHeal.get(index) ?? lists.get(index);
      return list ? [group[0], list] : group;
    }),
    updates,
  };
}

/** Returns copies of the groups that contain a changed task, without those tasks, keyed by group index. */
function removeChangedTasks(
  groups: TaskGroups,
  filter: TaskGroupsFilter,
  changes: TaskGroupsChanges['task'],
): Map<number, TaskRecord[]> {
  const lists = new Map<number, TaskRecord[]>();
  if (changes.size === 0) return lists;
  // Fast path: most changes affect one task that keeps its position, which a binary search can find.
  const [only] = changes.size === 1 && filter !== TaskGroupsFilter.LABEL ? changes.values() : [];
  if (only) {
    for (const [index, [, group]] of groups.entries()) {
      const place = findTaskByPosition(group, only);
      if (place === -1) continue;
      // Copy and splice instead of filtering, so that re-inserting the task needs no reallocation.
      const rest = group.slice();
      rest.splice(place, 1);
      return lists.set(index, rest);
    }
    // A new task is in no group, so nothing has to be copied.
    if (!groups.some(([, group]) => group.some(({ id }) => id === only.id))) return lists;
  }
  groups.forEach(([, group], index) => {
    const rest = group.filter(({ id }) => !changes.has(id));
    if (rest.length < group.length) lists.set(index, rest);
  });
  return lists;
}

interface MoveInGroup {
  readonly group: readonly TaskRecord[];
  readonly sourceTaskIndex: number;
  /** The index that the task should have afterwards. */
  readonly sourceIndexInTarget: number;
  readonly clientSyncCounter: number;
}

function repositionTaskSameGroup2({
  group: tasks,
  sourceTaskIndex,
  sourceIndexInTarget,
  clientSyncCounter,
}: MoveInGroup): SyncUpdates | undefined {
  const taskId = tasks[sourceTaskIndex]?.id;
  if (taskId === undefined || sourceTaskIndex === sourceIndexInTarget) return undefined;
  // Repair duplicate positions first, because nothing can be inserted between two equal positions.
  const { group, updates } = healTasksGroupPositions({ group: tasks, clientSyncCounter, withoutSort: true });
  const model = group.find(({ id }) => id === taskId);
  if (!model) return undefined;
  const index = sourceIndexInTarget > sourceTaskIndex ? sourceIndexInTarget + 1 : sourceIndexInTarget;
  const value = getPositionInGroupAtIndex(group, index);
  const moved = updateTask({ model, key: 'position', value, clientSyncCounter });
  return { task: [...(updates?.task ?? []).filter(({ id }) => id !== taskId), moved] };
}
