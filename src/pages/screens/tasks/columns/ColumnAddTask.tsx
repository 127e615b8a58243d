import { memo } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { AddTask } from '../../../widgets/quickAdd/task/AddTask';
import type { NewTaskInput } from '../../../widgets/quickAdd/task/NewTaskInput';
import { useQuickAdd } from '../../../widgets/quickAdd/task/useQuickAdd';

/** The values that tasks inherit from the column in which they are added. */
export interface ColumnAddOptions {
  /** The view's name in analytics. */
  readonly source: 'allmytasks' | 'next7days';
  /** Used when the task has no reminder. */
  readonly getDueDate?: (groupId: string) => number | null;
  /** Overrides a list chosen in the quick-add bar. */
  readonly getCategoryId?: (groupId: string) => string;
  /** Used when no labels were chosen in the quick-add bar. */
  readonly getLabelId?: (groupId: string) => string | null;
}

interface ColumnAddTaskProps {
  groupId: string;
  addOptions: ColumnAddOptions;
  disabled: boolean;
  onAdded: (taskId: string) => void;
}

export const ColumnAddTask = memo(function ColumnAddTask({
  groupId,
  addOptions,
  disabled,
  onAdded,
}: ColumnAddTaskProps) {
  const analytics = useAnalytics();
  const quickAdd = useQuickAdd();
  const createTask = useSyncCreateTask();
  const columnCategoryId = addOptions.getCategoryId?.(groupId);
  const getDefaults = () => ({
    labelId: addOptions.getLabelId?.(groupId),
    dueDate: addOptions.getDueDate?.(groupId),
  });

  const add = (input: NewTaskInput) => {
    const { labelId, dueDate } = getDefaults();
    const categoryId = columnCategoryId ?? input.categoryId;
    onAdded(
      quickAdd({ ...input, categoryId }, { labelId: input.labelIds.length > 0 ? null : labelId, dueDate }),
    );
  };
  const addLines = ({ lines }: { lines: readonly string[] }) => {
    const { labelId, dueDate } = getDefaults();
    const values = { categoryId: columnCategoryId, labels: labelId ? [labelId] : [], dueDate };
    // Each new task is inserted at the top, so creating them in reverse keeps the pasted order.
    const task = lines
      .toReversed()
      .map((title) => createTask({ ...values, title }).task)
      .at(-1);
    if (task) onAdded(task.id);
    analytics?.track('added_multiple', {
      extra_str1: 'task',
      extra_str2: task?.categoryId ?? '',
      extra_str3: addOptions.source,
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
