import { memo } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useReportHiddenItem } from '../../../widgets/columns/useReportHiddenItem';
import { AddTask } from '../../../widgets/quickAdd/task/AddTask';
import type { NewTaskInput } from '../../../widgets/quickAdd/task/NewTaskInput';
import { useQuickAdd } from '../../../widgets/quickAdd/task/useQuickAdd';
import { useQuickAddLines } from '../../../widgets/quickAdd/task/useQuickAddLines';
import { ColumnDayContext } from '../../../widgets/smartType/dates/columnDay';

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
  /** The view's filter, which may hide the new task. */
  filter: ((task: TaskRecord) => boolean) | undefined;
  /** Called for a task that is shown. For pasted lines, this is the first one. */
  onAdded: (taskId: string) => void;
}

export const ColumnAddTask = memo(function ColumnAddTask({
  groupId,
  addOptions,
  disabled,
  filter,
  onAdded,
}: ColumnAddTaskProps) {
  const { read } = useSyncContext();
  const reportHiddenTask = useReportHiddenItem(filter);
  const quickAdd = useQuickAdd();
  const quickAddLines = useQuickAddLines(addOptions.source);
  const columnCategoryId = addOptions.getCategoryId?.(groupId);
  const getDefaults = () => ({
    labelId: addOptions.getLabelId?.(groupId),
    dueDate: addOptions.getDueDate?.(groupId),
  });

  const show = (taskId: string) => {
    const task = read().task.get(taskId);
    if (task && !reportHiddenTask(task)) onAdded(taskId);
  };
  const add = (input: NewTaskInput) => {
    const { labelId, dueDate } = getDefaults();
    const categoryId = columnCategoryId ?? input.categoryId;
    show(
      quickAdd({ ...input, categoryId }, { labelId: input.labelIds.length > 0 ? null : labelId, dueDate }),
    );
  };
  const addLines = ({ lines }: { lines: readonly string[] }) => {
    const { labelId, dueDate } = getDefaults();
    const taskId = quickAddLines(lines, { categoryId: columnCategoryId, labelId, dueDate });
    if (taskId) show(taskId);
  };
  return (
    <ColumnDayContext value={() => getDefaults().dueDate}>
      <AddTask
        place={`${addOptions.source}:${groupId}`}
        theme="column"
        disabled={disabled}
        initialCategoryId={columnCategoryId}
        onAdd={add}
        onAddMultiline={addLines}
      />
    </ColumnDayContext>
  );
});
