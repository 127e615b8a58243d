/*
 * Keeps the open state of a dialog that gives a task another category or offers to put it on a
 * board. The hook returns `open` and a `modal` node: opening requests the picker's module, and
 * once that is there the inner component reads the categories and renders the picker. A chosen
 * category closes the dialog, is tracked and is then written to the task.
 */
import { type ReactNode, useCallback, useState } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCategories } from '../../data/categories/useSyncCategories';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import type { BackdropModalProps } from '../../kit/modals/BackdropModal';
import type * as Picker from './TaskCategoryPickerTooltip';

const pickerModule = new LazyModule(() => import('./TaskCategoryPickerTooltip'));

interface Options extends Pick<BackdropModalProps, 'fromRef'> {
  task: Pick<TaskRecord, 'id' | 'categoryId'>;
}

/**
 * A dialog that moves a task to another list or to a board. The caller renders `modal`, which loads its
 * code and subscribes to the store only when it is first opened.
 */
export function useCategoryPickerModal(options: Options): { open: () => void; modal: ReactNode } {
  // Null means never opened, and then nothing is rendered. Closing sets false rather than null, so
  // this value no longer keeps the modal out of the tree, and the picker is told to hide instead.
  const [isVisible, setIsVisible] = useState<boolean | null>(null);
  const picker = useLazyModule(pickerModule, isVisible === true);
  return {
    open: useCallback(() => setIsVisible(true), []),
    modal: picker && isVisible !== null && (
      <CategoryPickerModal
        {...options}
        picker={picker}
        isVisible={isVisible}
        onClose={() => setIsVisible(false)}
      />
    ),
  };
}

/**
 * A component of its own because hooks can't be called conditionally: those below first run when
 * the parent renders it.
 */
function CategoryPickerModal({
  picker,
  task,
  fromRef,
  isVisible,
  onClose,
}: Options & {
  picker: typeof Picker;
  isVisible: boolean;
  onClose: () => void;
}) {
  const analytics = useAnalytics();
  const { categories } = useSyncCategories();
  const updateTasks = useSyncUpdateTasks();
  return (
    <picker.TaskCategoryPickerTooltip
      isVisible={isVisible}
      fromRef={fromRef}
      categories={categories}
      selectedCategoryId={task.categoryId}
      taskId={task.id}
      onCancel={onClose}
      onUpdate={({ id }) => {
        onClose();
        analytics?.track('changed_list_for_task_from_dialog', {
          extra_str1: task.id,
          extra_str3: 'existing_task',
        });
        // `id` is the chosen category's and `task.id` the moved task's. Only the field
        // `categoryId` is changed.
        updateTasks([{ id: task.id, key: 'categoryId', value: id }]);
      }}
    />
  );
}
