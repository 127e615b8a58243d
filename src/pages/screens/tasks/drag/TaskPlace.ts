import type { TaskGroupCid, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { getUncheckedTasksLengthInGroup } from '../../../data/taskGroups/taskGroupPositions';
import type { TaskRows } from '../groups/TaskRows';

/** A task's position in a view: its group and its index in that group. */
export interface TaskPlace {
  readonly groupCid: TaskGroupCid;
  readonly index: number;
}

export interface TaskMove {
  readonly taskId: string;
  readonly sourceGroupCid: TaskGroupCid;
  readonly target: TaskPlace;
}

/** Returns the groups as they would be after the move. */
export function moveTaskInGroups(
  groups: TaskGroups,
  { taskId, sourceGroupCid, target }: TaskMove,
): TaskGroups {
  const task = groups.find(([{ cid }]) => cid === sourceGroupCid)?.[1].find(({ id }) => id === taskId);
  if (!task) return groups;
  return groups.map((group) => {
    const [meta, tasks] = group;
    if (meta.cid !== sourceGroupCid && meta.cid !== target.groupCid) return group;
    const others = tasks.filter(({ id }) => id !== taskId);
    return [meta, meta.cid === target.groupCid ? others.toSpliced(target.index, 0, task) : others];
  });
}

/**
 * Returns the drop position for a task dragged over `row`. The rows already show the task at its current drop
 * position, so pointing at the task itself returns the same position and nothing flickers.
 */
export function getPlaceAtRow(rows: TaskRows, row: number, taskId: string): TaskPlace | undefined {
  const found = rows.at(Math.max(row, 0));
  // A drop below the last row goes to the end of the last group.
  const group = found?.group ?? rows.groups.at(-1);
  if (!group) return undefined;
  const [{ cid: groupCid }, tasks] = group;
  const others = tasks.filter(({ id }) => id !== taskId);
  const index = found ? Math.max(found.index, 0) : others.length;
  // Checked tasks stay at the end of the group, so a task can't be dropped among them.
  return { groupCid, index: Math.min(index, getUncheckedTasksLengthInGroup(others)) };
}

/**
 * Returns the position one step up or down in the same group, or with `isAcross` the one in the adjacent group. Only the
 * latter may change the task's date or list, so a key that is held down must not lead there.
 */
export function getAdjacentPlace(
  groups: TaskGroups,
  { groupCid, index }: TaskPlace,
  step: 1 | -1,
  isAcross: boolean,
): TaskPlace | undefined {
  const groupIndex = groups.findIndex(([{ cid }]) => cid === groupCid);
  const [group, tasks = []] = groups[isAcross ? groupIndex + step : groupIndex] ?? [];
  const end = getUncheckedTasksLengthInGroup(tasks);
  if (!group) return undefined;
  if (isAcross) return { groupCid: group.cid, index: Math.min(index, end) };
  return index + step >= 0 && index + step < end ? { groupCid, index: index + step } : undefined;
}
