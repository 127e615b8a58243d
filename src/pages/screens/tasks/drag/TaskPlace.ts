import type { TaskGroupCid, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { getUncheckedTasksLengthInGroup } from '../../../data/taskGroups/taskGroupPositions';
import type { TaskRows } from '../groups/TaskRows';

/** Where a task stands or is to stand. */
export interface TaskPlace {
  readonly groupCid: TaskGroupCid;
  readonly index: number;
}

export interface TaskMove {
  readonly taskId: string;
  readonly sourceGroupCid: TaskGroupCid;
  readonly target: TaskPlace;
}

/** The groups as they are once the task has moved. */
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
 * The place that a task dragged over the row takes. The rows already make room for it, so the row under the
 * pointer is its own once it is there, and nothing flickers.
 */
export function getPlaceAtRow(rows: TaskRows, row: number, taskId: string): TaskPlace | undefined {
  const found = rows.at(Math.max(row, 0));
  // Below the last row there is nothing but the end of the last group.
  const group = found?.group ?? rows.groups.at(-1);
  if (!group) return undefined;
  const [{ cid: groupCid }, tasks] = group;
  const others = tasks.filter(({ id }) => id !== taskId);
  const index = found ? Math.max(found.index, 0) : others.length;
  // Checked tasks stay at the end.
  return { groupCid, index: Math.min(index, getUncheckedTasksLengthInGroup(others)) };
}

/** One place up or down, and from the end of a group into the next one; with `isAcross` into that one at once. */
export function getPlaceBeside(
  groups: TaskGroups,
  { groupCid, index }: TaskPlace,
  step: 1 | -1,
  isAcross: boolean,
): TaskPlace | undefined {
  const groupIndex = groups.findIndex(([{ cid }]) => cid === groupCid);
  const countOpen = (at: number) => getUncheckedTasksLengthInGroup(groups[at]?.[1] ?? []);
  if (!isAcross && index + step >= 0 && index + step < countOpen(groupIndex)) {
    return { groupCid, index: index + step };
  }
  const next = groups[groupIndex + step];
  if (!next) return undefined;
  const end = countOpen(groupIndex + step);
  return { groupCid: next[0].cid, index: isAcross ? Math.min(index, end) : step > 0 ? 0 : end };
}
