import { TaskStatus } from '../../../model/enums/TaskStatus';
import { type Position, Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { updateTask } from '../tasks/updateTask';
import type { SyncUpdates } from '../updates/SyncUpdates';

/** The end of the items that pass a test, where those come before all that don't. */
function findEnd<Item>(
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

/** The first of the ordered items that doesn't come before the position. */
function findPlace(
  list: readonly { readonly position?: Position }[],
  position: Position,
  from: number,
  to: number,
): number {
  return findEnd(list, from, to, (item) => Positioning2.comparePositions(item.position, position) < 0);
}

/** Open tasks lead each group. */
export function getUncheckedTasksLengthInGroup(group: readonly TaskRecord[]): number {
  return findEnd(group, 0, group.length, ({ status }) => status === TaskStatus.UNCHECKED);
}

/** Where an earlier copy of the task stands, if that had the same position; else -1. */
export function findTaskByPosition(group: readonly TaskRecord[], { id, position }: TaskRecord): number {
  const open = getUncheckedTasksLengthInGroup(group);
  const places = [findPlace(group, position, 0, open), findPlace(group, position, open, group.length)];
  return places.find((place) => group[place]?.id === id) ?? -1;
}

/** The position that puts a task at the index, but never below a checked one. */
export function getPositionInGroupAtIndex(group: readonly TaskRecord[], index: number): string {
  const end = Math.min(index, getUncheckedTasksLengthInGroup(group));
  const isLast = end === getUncheckedTasksLengthInGroup(group);
  const next = isLast ? null : group[end]?.position;
  return Positioning2.getPositionBetween(group[end - 1]?.position, next);
}

/**
 * Puts the item before the first one that doesn't come earlier, looking from one index to the other.
 * The list must be healed when the item has no position of its own.
 */
export function insertItemToListByPosition<Item extends { readonly position?: Position }>(
  list: Item[],
  item: Item,
  from: number,
  to = list.length,
): { shouldHealPositions: boolean } {
  // Before "0000" there is no room either.
  if (Positioning2.comparePositions(item.position, null) === 0) {
    list.splice(to, 0, item);
    return { shouldHealPositions: true };
  }
  const index = findPlace(list, item.position, from, to);
  const isTaken = index < to && Positioning2.comparePositions(list[index]?.position, item.position) === 0;
  list.splice(index, 0, item);
  return { shouldHealPositions: isTaken };
}

/** Puts the task among the open or the checked ones. */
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
  /** The open tasks stay in the order they are in. */
  withoutSort?: boolean;
}

/** Orders the tasks and gives those open ones a position that have none of their own. */
export function healTasksGroupPositions({ group, clientSyncCounter, withoutSort = false }: HealOptions): {
  group: TaskRecord[];
  updates: SyncUpdates | undefined;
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
 * The same for groups that share tasks. Healed one after the other, each would undo what the last one did,
 * and the store would never come to rest.
 */
export function healSharedTasksPositions(
  groups: readonly (readonly TaskRecord[])[],
  clientSyncCounter: number,
): { groups: TaskRecord[][]; updates: SyncUpdates | undefined } {
  const alone = groups.map((group) => healTasksGroupPositions({ group, clientSyncCounter }));
  if (!alone.some(({ updates }) => updates)) {
    return { groups: alone.map(({ group }) => group), updates: undefined };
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
