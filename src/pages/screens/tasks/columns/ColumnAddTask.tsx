import { memo } from 'react';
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
  onAdded: (taskId: string) => void;
}

export const ColumnAddTask = memo(function ColumnAddTask({
  groupId,
  addOptions,
  disabled,
  onAdded,
}: ColumnAddTaskProps) {
  const quickAdd = useQuickAdd();
  const quickAddLines = useQuickAddLines(addOptions.source);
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
    const taskId = quickAddLines(lines, { categoryId: columnCategoryId, labelId, dueDate });
    if (taskId) onAdded(taskId);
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
