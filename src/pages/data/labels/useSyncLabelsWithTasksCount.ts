/*
 * Keeps a count of open tasks per label up to date without walking the whole task list on each
 * store change. The first value, and the value after any label change, comes from a full pass over
 * the tasks; a change to tasks alone adjusts a copy of the previous counts. Both paths go through
 * the same recount step, which relies on a private map of the labels each task last contributed.
 */
import { useState } from 'react';
import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { LabelRecord } from '../../../model/records/LabelRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from '../store/areMapsEqual';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { isTaskVisibleInGroup } from '../tasks/taskPredicates';
import { sortLabelsModelViews } from './sortLabelsModelViews';

interface LabelsWithTasksCount {
  /** In display order. */
  readonly labels: readonly LabelRecord[];
  /** The number of open tasks by label ID. Sub-tasks are not counted. */
  readonly labelsTasksCount: ReadonlyMap<string, number>;
}

const NO_LABELS: readonly string[] = [];

/** Returns the labels that are not deleted and the number of open tasks with each label. */
export function useSyncLabelsWithTasksCount(): LabelsWithTasksCount {
  // The initializer runs once per mounted component, so each component has its own selector and
  // its own memory of counted tasks.
  const [selector] = useState(createCountSelector);
  return useSyncStoreSubscription(selector);
}

/**
 * A null task has no status, so it yields the shared empty array, just as a checked task does.
 */
function getCountedLabels(task: TaskRecord | null): readonly string[] {
  const isCounted = task?.status === TaskStatus.UNCHECKED && isTaskVisibleInGroup(task);
  return isCounted ? task.labels : NO_LABELS;
}

/** The selector remembers which labels each task was counted for, so it only recounts tasks that changed. */
function createCountSelector(): SyncStoreSelector<LabelsWithTasksCount> {
  const counted = new Map<string, readonly string[]>();

  function recount(counts: Map<string, number>, id: string, task: TaskRecord | null): void {
    const last = counted.get(id) ?? NO_LABELS;
    const next = getCountedLabels(task);
    // Compares by reference. A task that was not counted and still isn't has NO_LABELS on both
    // sides and stops here.
    if (last === next) return;
    if (next.length > 0) counted.set(id, next);
    else counted.delete(id);
    // Takes away the old labels before adding the new ones, so a label in both cancels out. Going
    // from shop and home to home alone turns counts of 2 and 1 into 1 and 1.
    for (const label of last) counts.set(label, (counts.get(label) ?? 0) - 1);
    for (const label of next) counts.set(label, (counts.get(label) ?? 0) + 1);
  }

  function getValue({ label, task }: SyncStoreSnapshot): LabelsWithTasksCount {
    const labels = sortLabelsModelViews(filterMapToValuesArray(label, ({ isDeleted }) => !isDeleted));
    const labelsTasksCount = new Map(labels.map(({ id }) => [id, 0]));
    // Without this, tasks already remembered would return early from recount and the fresh zero
    // counts would stay at zero.
    counted.clear();
    for (const record of task.values()) recount(labelsTasksCount, record.id, record);
    return { labels, labelsTasksCount };
  }

  return {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      if (changes.label.size > 0) return getValue(store);
      // Copied because recount mutates its map and the previous one is still needed for the
      // comparison below.
      const labelsTasksCount = new Map(previous.labelsTasksCount);
      for (const [id, task] of changes.task) recount(labelsTasksCount, id, task);
      return areMapsEqual(previous.labelsTasksCount, labelsTasksCount)
        ? previous
        : { labels: previous.labels, labelsTasksCount };
    },
  };
}
