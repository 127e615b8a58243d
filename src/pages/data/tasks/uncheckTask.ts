import { sortBy } from 'es-toolkit';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { RecurrenceStore } from './cloneRecurrentTask';
import { findCompletedSeries, restoreOccurrence } from './restoreRecurrentTask';
import type { TaskChanges } from './TaskChanges';

const UNCHECK = { key: 'status', value: TaskStatus.UNCHECKED } as const;

/**
 * Unchecks tasks. If one records the latest completion of a repeating task, that task moves back to it instead.
 * Otherwise the user would have to do the same thing twice: the copy, and the next occurrence.
 */
export function uncheckTasks(
  tasks: readonly TaskRecord[],
  changes: TaskChanges,
  store: RecurrenceStore,
): void {
  // A repeating task moves back by one completion at a time, so the latest must come first.
  for (const task of sortBy(tasks, [({ dueDate }) => -(dueDate ?? 0)])) {
    if (!restoreSeries(task, changes, store)) changes.edit({ ...UNCHECK, id: task.id });
  }
}

/** If the task records the latest completion of a repeating task, moves that task back to it and returns true. */
export function restoreSeries(task: TaskRecord, changes: TaskChanges, store: RecurrenceStore): boolean {
  const series = findCompletedSeries(task, changes.getTasks());
  if (!series) return false;
  restoreOccurrence(series, task, changes, store);
  changes.updateMyDayEntries({ ...UNCHECK, id: series.id });
  return true;
}
