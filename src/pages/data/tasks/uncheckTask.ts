import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { RecurrenceStore } from './cloneRecurrentTask';
import { findCompletedSeries, restoreOccurrence } from './restoreRecurrentTask';
import type { TaskChanges } from './TaskChanges';

/**
 * Unchecks a task. If it records the latest completion of a repeating task, that task moves back to it instead.
 * Otherwise the user would have to do the same thing twice: the copy, and the next occurrence.
 */
export function uncheckTask(task: TaskRecord, changes: TaskChanges, store: RecurrenceStore): void {
  const edit = { key: 'status', value: TaskStatus.UNCHECKED } as const;
  const series = findCompletedSeries(task, store.task);
  if (series) {
    changes.add({ attachment: [], task: restoreOccurrence(series, task, store) });
    changes.updateMyDayEntries({ ...edit, id: series.id });
  } else changes.edit({ ...edit, id: task.id });
}
