import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { ReadonlyTaskFilterState } from './FilterState';
import { getDateFilterRange } from './getDateFilterRange';
import { matchesDoneFilter } from './matchesDoneFilter';

type TaskTest<Fields extends keyof TaskRecord> = (task: Pick<TaskRecord, Fields>) => boolean;

/** In place of the time: due dates don't count. For views whose columns are due dates already. */
export const NO_DUE_DATE = 0;

/** Gives the test that the tasks of the view must pass. */
export function createTaskFilter(
  state: ReadonlyTaskFilterState,
  now: number,
): TaskTest<'categoryId' | 'labels' | 'dueDate' | 'status'> {
  const isDue = createTaskDueDateFilter(state, now);
  const hasLabel = createLabelFilter(state);
  const isInList = createCategoryFilter(state);
  const isCompleted = createTaskCompletedFilter(state);
  return (task) => isInList(task) && hasLabel(task) && isDue(task) && isCompleted(task);
}

export function createCategoryFilter({
  payload: { categories },
}: ReadonlyTaskFilterState): TaskTest<'categoryId'> {
  return ({ categoryId }) => categories.size === 0 || categories.has(categoryId);
}

export function createLabelFilter({
  payload: { labels: wanted },
  meta,
}: ReadonlyTaskFilterState): TaskTest<'labels'> {
  return ({ labels }) => {
    if (wanted.size === 0) return true;
    return labels?.length ? labels.some((id) => wanted.has(id)) : wanted.has(meta.unlabeledParamValueName);
  };
}

export function createTaskCompletedFilter({
  payload: { done },
}: ReadonlyTaskFilterState): TaskTest<'status'> {
  return ({ status }) => matchesDoneFilter(done, status === TaskStatus.CHECKED);
}

/** Compares the due time itself. */
export function createTaskDueDateFilter(
  { payload: { dueDate: wanted } }: ReadonlyTaskFilterState,
  now: number,
): TaskTest<'dueDate'> {
  if (now <= NO_DUE_DATE || !wanted) return () => true;
  const range = getDateFilterRange(wanted, now);
  if (!range) return ({ dueDate }) => !dueDate;
  const [from, to] = range;
  return ({ dueDate }) => Boolean(dueDate) && from <= Number(dueDate) && Number(dueDate) <= to;
}
