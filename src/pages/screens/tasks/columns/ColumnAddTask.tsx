import { memo } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { AddTask } from '../../../widgets/quickAdd/task/AddTask';
import type { NewTaskInput } from '../../../widgets/quickAdd/task/NewTaskInput';
import { useQuickAdd } from '../../../widgets/quickAdd/task/useQuickAdd';

/** What a column gives the tasks that are added in it. */
export interface ColumnAdding {
  /** The view's name in analytics. */
  readonly source: 'allmytasks' | 'next7days';
  /** For a task that names no time itself. */
  readonly getDueDate?: (groupId: string) => number | null;
  /** Wins over the list that was typed. */
  readonly getCategoryId?: (groupId: string) => string;
  /** For a task that names no labels itself. */
  readonly getLabelId?: (groupId: string) => string | null;
}

interface ColumnAddTaskProps {
  groupId: string;
  adding: ColumnAdding;
  disabled: boolean;
  onAdded: (taskId: string) => void;
}

/** The bar at the end of a column. */
export const ColumnAddTask = memo(function ColumnAddTask({
  groupId,
  adding,
  disabled,
  onAdded,
}: ColumnAddTaskProps) {
  const analytics = useAnalytics();
  const quickAdd = useQuickAdd();
  const createTask = useSyncCreateTask();
  const columnCategoryId = adding.getCategoryId?.(groupId);
  const getPlace = () => ({ labelId: adding.getLabelId?.(groupId), dueDate: adding.getDueDate?.(groupId) });

  const add = (input: NewTaskInput) => {
    const { labelId, dueDate } = getPlace();
    const categoryId = columnCategoryId ?? input.categoryId;
    onAdded(
      quickAdd({ ...input, categoryId }, { labelId: input.labelIds.length > 0 ? null : labelId, dueDate }),
    );
  };
  const addLines = ({ lines }: { lines: readonly string[] }) => {
    const { labelId, dueDate } = getPlace();
    const values = { categoryId: columnCategoryId, labels: labelId ? [labelId] : [], dueDate };
    // Each goes to the top: so they stand as they were written.
    const task = lines
      .toReversed()
      .map((title) => createTask({ ...values, title }).task)
      .at(-1);
    if (task) onAdded(task.id);
    analytics?.track('added_multiple', {
      extra_str1: 'task',
      extra_str2: task?.categoryId ?? '',
      extra_str3: adding.source,
      extra_double1: lines.length,
    });
  };
  return (
    <AddTask
      theme="column"
      disabled={disabled}
      initialCategoryId={columnCategoryId}
      onAdd={add}
      onAddMultiline={addLines}
    />
  );
});
