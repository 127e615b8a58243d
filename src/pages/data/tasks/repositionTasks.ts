/*
 * Moves a batch selection to the top of one group and returns the changed records without writing
 * them. It first maps the selected IDs to their source groups in display order, and stops if
 * nothing would change. It then walks that map backwards, lets the grouper adapt tasks that come
 * from other groups, and overwrites their positions so that they stack up above the target's first
 * task.
 */
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskGroupsGrouper } from '../taskGroups/createTaskGroupsGrouper';
import { findTaskGroup, type TaskGroupCid, type TaskGroups } from '../taskGroups/TaskGroup';
import type { TaskGroupsStore } from '../taskGroups/TaskGroupsStore';
import { getPositionInGroupAtIndex } from '../taskGroups/taskGroupPositions';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { ReccurrentTaskDueDateChangeType } from './recurringTaskMove';
import { updateTask } from './updateTask';

interface BatchMove {
  now: number;
  groups: TaskGroups;
  grouper: TaskGroupsGrouper;
  /** The IDs of the selected tasks. */
  batchSelections: ReadonlySet<string>;
  targetGroupCid: TaskGroupCid;
  store: TaskGroupsStore;
}

/**
 * Moves the selected tasks to the top of a group, keeping their display order. For a repeating task, only the
 * current occurrence moves.
 */
export function repositionTasks(move: BatchMove): { updates: SyncUpdates | undefined } {
  const { groups, batchSelections, targetGroupCid, store } = move;
  const target = findTaskGroup(groups, targetGroupCid)?.[1];
  // A task can be in several groups. The first one is used as its source.
  const sources = new Map<string, TaskGroupCid>();
  for (const [{ cid }, tasks] of groups) {
    for (const { id } of tasks) if (batchSelections.has(id) && !sources.has(id)) sources.set(id, cid);
  }
  // An empty selection also ends here, because `every` is true for an empty list. In a target
  // abcd, selecting a and b changes nothing, but a and c go on, as c is not at index 1.
  if (
    !target ||
    [...sources].every(([id, cid], index) => cid === targetGroupCid && target[index]?.id === id)
  ) {
    return { updates: undefined };
  }

  const { clientSyncCounter } = store;
  const moved: TaskRecord[] = [];
  let value = getPositionInGroupAtIndex(target, 0);
  // Going backwards keeps the display order: for a and c, c gets the first free position and a
  // then goes in front of it.
  for (const [id, sourceGroupCid] of [...sources].reverse()) {
    const task = store.task.get(id);
    if (!task) continue;
    const model = sourceGroupCid === targetGroupCid ? task : moveToTarget(task, sourceGroupCid, move);
    moved.push(updateTask({ model, key: 'position', value, clientSyncCounter }));
    value = Positioning2.getNewFirst(value);
  }
  return { updates: moved.length > 0 ? { task: moved } : undefined };
}

function moveToTarget(
  task: TaskRecord,
  sourceGroupCid: TaskGroupCid,
  { now, groups, grouper, targetGroupCid, store }: BatchMove,
): TaskRecord {
  const move = { now, store, taskId: task.id, sourceGroupCid, targetGroupCid, sourceIndexInTarget: 0 };
  const { updates } = grouper.shouldConfirmRecurrentChangeBeforeRepositionTask(task, move)
    ? grouper.repositionRecurrentTask(groups, {
        ...move,
        recurrentDueDateChangeType: ReccurrentTaskDueDateChangeType.ONLY_THIS,
      })
    : grouper.repositionTask(groups, move);
  // If the grouper returns no task, the record stays as it was and still gets its new position
  // from the caller.
  return updates?.task?.[0] ?? task;
}
