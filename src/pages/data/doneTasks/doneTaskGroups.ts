import { format, isSameDay } from 'date-fns';
import type { TaskRecord } from '../../../model/records/TaskRecord';

type DoneTask = Pick<TaskRecord, 'id' | 'title' | 'statusUpdateTime'>;

/** A row of the list: the title of a day, or a task. */
export type DoneTaskItem<Task> =
  { readonly id: string; readonly time: number } | { readonly id: string; readonly task: Task };

/** Counts the tasks that were archived at or after a time. The tasks must be sorted from newest to oldest. */
export function countTasksFrom(
  tasks: readonly Pick<TaskRecord, 'statusUpdateTime'>[],
  fromTime: number,
): number {
  const times = tasks.flatMap(({ statusUpdateTime }) => statusUpdateTime || []);
  const end = times.findIndex((time) => time < fromTime);
  return end === -1 ? times.length : end;
}

/**
 * Leaves out a restored task and what the service restores together with it: the done task to which it belongs, and the
 * sub-tasks that were archived at the same moment as their task.
 */
export function removeRestored<
  Task extends Pick<TaskRecord, 'id' | 'parentGlobalTaskId' | 'statusUpdateTime'>,
>(tasks: readonly Task[], restoredId: string): readonly Task[] {
  const parentId = tasks.find(({ id }) => id === restoredId)?.parentGlobalTaskId;
  const restored = new Map(
    tasks
      .filter(({ id }) => id === restoredId || id === parentId)
      .map(({ id, statusUpdateTime }) => [id, statusUpdateTime]),
  );
  return tasks.filter(({ id, parentGlobalTaskId, statusUpdateTime }) => {
    const archivedAt = restored.get(parentGlobalTaskId ?? '');
    return !restored.has(id) && (archivedAt === undefined || archivedAt !== statusUpdateTime);
  });
}

/** The search is case-sensitive. */
export function filterDoneTasks<Task extends DoneTask>(
  tasks: readonly Task[],
  search: string,
): readonly Task[] {
  const text = search.trim();
  return text === '' ? tasks : tasks.filter(({ title }) => title.includes(text));
}

/** Inserts a title before the first task of each local day. */
export function groupDoneTasks<Task extends DoneTask>(tasks: readonly Task[]): DoneTaskItem<Task>[] {
  return tasks.flatMap((task, index) => {
    const time = task.statusUpdateTime ?? 0;
    const previous = tasks[index - 1];
    const row = { id: task.id, task };
    if (previous && isSameDay(previous.statusUpdateTime ?? 0, time)) return row;
    return [{ id: format(time, 'yyyy-MM-dd'), time }, row];
  });
}
