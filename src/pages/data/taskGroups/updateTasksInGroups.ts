import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { cloneRecurrentTask, hasNextOccurrence, type RecurrenceStore } from '../tasks/cloneRecurrentTask';
import { TaskChanges, type TaskChangesStore, type TaskUpdates } from '../tasks/TaskChanges';
import { uncheckTasks } from '../tasks/uncheckTask';
import type { RecordEdit } from '../updates/RecordEdit';
import type { TaskGroups } from './TaskGroup';

interface Options {
  ops: Iterable<RecordEdit<'task'>>;
  groups: TaskGroups;
  now: number;
  store: RecurrenceStore & TaskChangesStore;
}

/**
 * Applies edits to a view's tasks. Checking a repeating task advances it to its next occurrence, and unchecking the
 * completed copy moves it back.
 */
export function updateTasksInGroups({ ops, groups, now, store }: Options): TaskUpdates | undefined {
  const changes = new TaskChanges(store);
  const advancedIds = new Set<string>();
  const unchecked: TaskRecord[] = [];
  let current = groups;
  for (const edit of ops) {
    const task = changes.getTask(edit.id);
    if (!task) {
      console.warn(`updateTasks(): You try to update task id of "${edit.id}" that doesn't exist`);
    } else if (edit.key === 'status' && edit.value === TaskStatus.UNCHECKED) {
      unchecked.push(task);
    } else if (edit.key !== 'status' || edit.value !== TaskStatus.CHECKED || !hasNextOccurrence(task, now)) {
      changes.edit(edit);
    } else if (!advancedIds.has(task.id)) {
      advancedIds.add(task.id);
      const clone = cloneRecurrentTask({ taskId: task.id, groups: current, now, store });
      changes.add(clone);
      // The task itself stays open. If its entry did too, checking that would complete the next occurrence.
      changes.updateMyDayEntries(edit);
      const moved = changes.getTask(task.id) ?? task;
      if (moved.position !== task.position) current = withLastOpenTask(current, moved);
    }
  }
  uncheckTasks(unchecked, changes, store);
  return changes.toUpdates();
}

/** Makes the task the last one in its group, so that the next task sent to the end is placed after it. */
function withLastOpenTask(groups: TaskGroups, task: TaskRecord): TaskGroups {
  return groups.map((group) => {
    const [meta, tasks] = group;
    if (!tasks.some(({ id }) => id === task.id)) return group;
    return [
      meta,
      [...tasks.filter(({ id, status }) => id !== task.id && status === TaskStatus.UNCHECKED), task],
    ];
  });
}
