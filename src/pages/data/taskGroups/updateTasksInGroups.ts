import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { cloneRecurrentTask, hasNextOccurrence, type RecurrenceStore } from '../tasks/cloneRecurrentTask';
import { TaskChanges, type TaskChangesStore, type TaskUpdates } from '../tasks/TaskChanges';
import type { RecordEdit } from '../updates/RecordEdit';
import type { TaskGroups } from './TaskGroup';

interface Options {
  ops: Iterable<RecordEdit<'task'>>;
  groups: TaskGroups;
  now: number;
  store: RecurrenceStore & TaskChangesStore;
}

/** Changes fields of a view's tasks. A repeating task that gets checked moves on to its next occurrence. */
export function updateTasksInGroups({ ops, groups, now, store }: Options): TaskUpdates | undefined {
  const changes = new TaskChanges(store);
  const movedOn = new Set<string>();
  let current = groups;
  for (const edit of ops) {
    const task = changes.getTask(edit.id);
    if (!task) {
      console.warn(`updateTasks(): You try to update task id of "${edit.id}" that doesn't exist`);
    } else if (edit.key !== 'status' || edit.value !== TaskStatus.CHECKED || !hasNextOccurrence(task, now)) {
      changes.edit(edit);
    } else if (!movedOn.has(task.id)) {
      movedOn.add(task.id);
      const clone = cloneRecurrentTask({ taskId: task.id, groups: current, now, store });
      changes.add(clone);
      const moved = changes.getTask(task.id) ?? task;
      if (moved.position !== task.position) current = withLastOpenTask(current, moved);
    }
  }
  return changes.toUpdates();
}

/** So that the next task that goes to the end of the group goes behind this one. */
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
