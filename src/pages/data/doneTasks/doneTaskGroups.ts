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
