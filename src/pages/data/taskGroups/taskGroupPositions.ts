import { TaskStatus } from '../../../model/enums/TaskStatus';
import { type Position, Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { updateTask } from '../tasks/updateTask';
import type { SyncUpdates } from '../updates/SyncUpdates';

/** Binary search for the index of the first item that fails the test. Items that pass must all come first. */
function findPartitionPoint<Item>(
  list: readonly Item[],
  from: number,
  to: number,
  test: (item: Item) => boolean,
): number {
  let [low, high] = [from, to];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (test(list[middle] as Item)) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** Returns the index of the first item at or after the position. The range must be sorted. */
function findIndexByPosition(
  list: readonly { readonly position?: Position }[],
  position: Position,
  from: number,
  to: number,
): number {
  return findPartitionPoint(
    list,
    from,
    to,
    (item) => Positioning2.comparePositions(item.position, position) < 0,
  );
}

/** Relies on the open tasks coming first in every group. */
export function getUncheckedTasksLengthInGroup(group: readonly TaskRecord[]): number {
  return findPartitionPoint(group, 0, group.length, ({ status }) => status === TaskStatus.UNCHECKED);
}

/**
 * Finds a task's index by binary search on its position. Returns -1 if the group's copy of the task has a
 * different position or there is none.
 */
export function findTaskByPosition(group: readonly TaskRecord[], { id, position }: TaskRecord): number {
  const open = getUncheckedTasksLengthInGroup(group);
  const indexes = [
    findIndexByPosition(group, position, 0, open),
    findIndexByPosition(group, position, open, group.length),
  ];
  return indexes.find((index) => group[index]?.id === id) ?? -1;
}

/** Returns the position that puts a task at the index. The index is clamped to the end of the open tasks. */
export function getPositionInGroupAtIndex(group: readonly TaskRecord[], index: number): string {
  const end = Math.min(index, getUncheckedTasksLengthInGroup(group));
  const isLast = end === getUncheckedTasksLengthInGroup(group);
  const next = isLast ? null : group[end]?.position;
  return Positioning2.getPositionBetween(group[end - 1]?.position, next);
}

/**
 * Inserts the item in place into the sorted range `from`..`to`. `shouldHealPositions` is true if the item's
 * position is missing or already taken, in which case the caller must repair the list's positions.
 */
export function insertItemToListByPosition<Item extends { readonly position?: Position }>(
  list: Item[],
  item: Item,
  from: number,
  to = list.length,
): { shouldHealPositions: boolean } {
  // A position of "0000" compares equal to a missing one, because nothing can be inserted before it.
  if (Positioning2.comparePositions(item.position, null) === 0) {
    list.splice(to, 0, item);
    return { shouldHealPositions: true };
  }
  const index = findIndexByPosition(list, item.position, from, to);
  const isTaken = index < to && Positioning2.comparePositions(list[index]?.position, item.position) === 0;
  list.splice(index, 0, item);
  return { shouldHealPositions: isTaken };
}

/** Inserts the task in place among the open or the checked tasks, according to its status. */
export function insertTaskToTasksGroupByPosition(
  group: TaskRecord[],
  task: TaskRecord,
): { shouldHealPositions: boolean } {
  const uncheckedLength = getUncheckedTasksLengthInGroup(group);
  if (task.status === TaskStatus.UNCHECKED)
    return insertItemToListByPosition(group, task, 0, uncheckedLength);
  if (task.status === TaskStatus.CHECKED) return insertItemToListByPosition(group, task, uncheckedLength);
  return { shouldHealPositions: false };
}

interface HealOptions {
  group: readonly TaskRecord[];
  clientSyncCounter: number;
  /** Keeps the current order of the open tasks instead of sorting them by position. */
  withoutSort?: boolean;
}

/** Sorts a group and assigns new positions to open tasks whose position is missing or duplicated. */
export function healTasksGroupPositions({ group, clientSyncCounter, withoutSort = false }: HealOptions): {
  group: TaskRecord[];
  updates: { task: TaskRecord[] } | undefined;
} {
  const unchecked = group.filter(({ status }) => status === TaskStatus.UNCHECKED);
  const checked = group.filter(({ status }) => status === TaskStatus.CHECKED);
  const { updated } = Positioning2.healPositionsArray(
    unchecked,
    (model, value) => updateTask({ model, key: 'position', value, clientSyncCounter }),
    { withoutSort },
  );
  return {
    group: [...unchecked, ...checked.sort(Positioning2.comparePositionProperty)],
    updates: updated.length > 0 ? { task: updated } : undefined,
  };
}

/**
 * Like `healTasksGroupPositions`, for groups that share tasks. They must be repaired together: otherwise each
 * group's repair could undo the previous one, causing an endless loop of writes.
 */
export function healSharedTasksPositions(
  groups: readonly (readonly TaskRecord[])[],
  clientSyncCounter: number,
): { groups: TaskRecord[][]; updates: SyncUpdates | undefined } {
  const healedSeparately = groups.map((group) => healTasksGroupPositions({ group, clientSyncCounter }));
  if (!healedSeparately.some(({ updates }) => updates)) {
    return { groups: healedSeparately.map(({ group }) => group), updates: undefined };
  }
  const all = new Map(groups.flat().map((task) => [task.id, task]));
  const { group, updates } = healTasksGroupPositions({ group: [...all.values()], clientSyncCounter });
  for (const task of group) all.set(task.id, task);
  return {
    groups: groups.map((tasks) => {
      const healed = tasks.map((task) => all.get(task.id) ?? task);
      return healTasksGroupPositions({ group: healed, clientSyncCounter }).group;
    }),
    updates,
  };
}
