import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { isSubTaskVisibleInGroup } from '../tasks/taskPredicates';
import { updateTask } from '../tasks/updateTask';

interface Options {
  parentGlobalTaskId: string;
  clientSyncCounter: number;
  tasks: ReadonlyMap<string, TaskRecord>;
}

export interface SubTasksGroup {
  /** Sorted by position, with open and checked sub-tasks mixed. */
  readonly group: readonly TaskRecord[];
  /** Repairs of missing or duplicate positions, for the caller to write to the store. */
  readonly updates: { readonly task: readonly TaskRecord[] } | undefined;
}

export function getSubTasksGroup({ tasks, ...options }: Options): SubTasksGroup {
  return createGroup(tasks.values(), options);
}

/**
 * Updates the sub-task list after a change to the store. Returns the same array if no sub-task was affected.
 */
export function updateSubTasksGroup({
  group,
  tasks,
  updatedTasksId,
  ...options
}: Options & { group: readonly TaskRecord[]; updatedTasksId: Iterable<string> }): SubTasksGroup {
  const candidates = new Map(group.map((task) => [task.id, task]));
  for (const id of updatedTasksId) {
    const task = tasks.get(id);
    if (task) candidates.set(id, task);
    else candidates.delete(id);
  }
  const next = createGroup(candidates.values(), options);
  return areArraysShallowEqual(group, next.group) ? { group, updates: undefined } : next;
}

function createGroup(
  candidates: Iterable<TaskRecord>,
  { parentGlobalTaskId, clientSyncCounter }: Omit<Options, 'tasks'>,
): SubTasksGroup {
  const group: TaskRecord[] = [];
  for (const task of candidates) {
    if (task.parentGlobalTaskId === parentGlobalTaskId && isSubTaskVisibleInGroup(task)) group.push(task);
  }
  const { updated } = Positioning2.healPositionsArray(group, (model, value) =>
    updateTask({ model, key: 'position', value, clientSyncCounter }),
  );
  return { group, updates: updated.length > 0 ? { task: updated } : undefined };
}
