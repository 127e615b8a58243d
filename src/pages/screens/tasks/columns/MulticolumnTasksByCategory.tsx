/*
 * Builds a column for each category that the all-tasks groups allow, and turns a drop into edits
 * of the task's list and position. The category ID doubles as the column ID, so grouping,
 * quick-add and drops use it without any mapping.
 */
import { useMemo } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { isAllowedCategoryInAllTasksGroups } from '../../../data/categories/getSortedCategories';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';
import { useSyncAllMyTasks } from '../../../data/tasks/useSyncAllMyTasks';
import { useSyncUpdateTasks } from '../../../data/tasks/useSyncUpdateTasks';
import { useNow2 } from '../../../kit/hooks/useNow2';
import type { ItemReposition } from '../../../widgets/columns/useMultiColumnView';
import type { ColumnAddOptions } from './ColumnAddTask';
import { type MulticolumnTasksProps, MulticolumnTasksView } from './MulticolumnTasksView';

const ADD_OPTIONS: ColumnAddOptions = { source: 'allmytasks', getCategoryId: (groupId) => groupId };
const groupBy = ({ categoryId }: TaskRecord) => categoryId;

/** Shows all tasks with one column for each list. */
export function MulticolumnTasksByCategory(props: MulticolumnTasksProps) {
  const now = useNow2();
  const tasks = useSyncAllMyTasks();
  const updateTasks = useSyncUpdateTasks();
  const categories = useSyncQueryAll('category');
  // The map is rebuilt only when the categories change, not when the clock or a task does. A
  // category without a name gets an empty title.
  const groups = useMemo(
    () =>
      new Map(
        categories.list
          .filter(isAllowedCategoryInAllTasksGroups)
          .map(({ id, name, position }) => [id, { id, title: name ?? '', subtitle: null, position }]),
      ),
    [categories],
  );
  // A drop within the same column writes only the position. Moving a task from list A to list B
  // sends categoryId B and the position in one updateTasks call, so both belong to the same
  // update.
  const reposition = ({ id, groupId, position }: ItemReposition) =>
    updateTasks([
      ...(tasks.get(id)?.categoryId === groupId ? [] : [{ id, key: 'categoryId', value: groupId } as const]),
      { id, key: 'position', value: position },
    ]);

  return (
    <MulticolumnTasksView
      {...props}
      tasks={tasks}
      groups={groups}
      groupBy={groupBy}
      addOptions={ADD_OPTIONS}
      onItemReposition={reposition}
      filterNow={now}
      hasBreadcrumbs={false}
    />
  );
}
