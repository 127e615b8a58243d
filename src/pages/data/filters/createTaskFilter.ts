import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { ReadonlyTaskFilterState } from './FilterState';
import { getDateFilterRange } from './getDateFilterRange';
import { matchesDoneFilter } from './matchesDoneFilter';

type TaskPredicate<Fields extends keyof TaskRecord> = (task: Pick<TaskRecord, Fields>) => boolean;

/** Pass this as `now` to disable the due date filter, for views that are already grouped by due date. */
export const NO_DUE_DATE = 0;

/** Returns a predicate that applies all of the view's filters. `liveLabels` excludes deleted labels. */
export function createTaskFilter(
  state: ReadonlyTaskFilterState,
  now: number,
  liveLabels: readonly { readonly id: string }[],
): TaskPredicate<'categoryId' | 'labels' | 'dueDate' | 'status'> {
  const isDue = createTaskDueDateFilter(state, now);
  const hasLabel = createLabelFilter(state, liveLabels);
  const isInList = createCategoryFilter(state);
  const isCompleted = createTaskCompletedFilter(state);
  return (task) => isInList(task) && hasLabel(task) && isDue(task) && isCompleted(task);
}

export function createCategoryFilter({
  payload: { categories },
}: ReadonlyTaskFilterState): TaskPredicate<'categoryId'> {
  return ({ categoryId }) => categories.size === 0 || categories.has(categoryId);
}

/** Deleting a label doesn't remove its ID from the tasks, so only live labels make a task labelled. */
export function createLabelFilter(
  { payload: { labels: filter }, meta }: ReadonlyTaskFilterState,
  liveLabels: readonly { readonly id: string }[],
): TaskPredicate<'labels'> {
  const liveIds = new Set(liveLabels.map(({ id }) => id));
  return ({ labels }) => {
    if (filter.size === 0) return true;
    const isLabelled = labels?.some((id) => liveIds.has(id));
    return isLabelled ? labels.some((id) => filter.has(id)) : filter.has(meta.unlabeledParamValueName);
  };
}

export function createTaskCompletedFilter({
  payload: { done },
}: ReadonlyTaskFilterState): TaskPredicate<'status'> {
  return ({ status }) => matchesDoneFilter(done, status === TaskStatus.CHECKED);
}

/** Compares the exact due time, unlike the card filter, which compares whole days. */
export function createTaskDueDateFilter(
  { payload: { dueDate: filter } }: ReadonlyTaskFilterState,
  now: number,
): TaskPredicate<'dueDate'> {
  if (now <= NO_DUE_DATE || !filter) return () => true;
  const range = getDateFilterRange(filter, now);
  if (!range) return ({ dueDate }) => !dueDate;
  const [from, to] = range;
  return ({ dueDate }) => Boolean(dueDate) && from <= Number(dueDate) && Number(dueDate) <= to;
}
