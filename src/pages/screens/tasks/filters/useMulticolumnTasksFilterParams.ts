import { useMemo } from 'react';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskFilterValues } from '../../../data/filters/useTasksFilterSearchParams';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';

/**
 * Returns the lists and labels that the tasks can be filtered by. A selected option stays listed when no task
 * uses it any more; otherwise the user could not deselect it.
 */
export function useMulticolumnTasksFilterParams(
  tasks: ReadonlyMap<string, TaskRecord>,
  chosen: Pick<TaskFilterValues, 'categories' | 'labels'>,
) {
  const categories = useSyncQueryAll('category');
  const labels = useSyncLabels();
  return useMemo(() => {
    const categoryIds = new Set(chosen.categories);
    const labelIds = new Set(chosen.labels);
    for (const task of tasks.values()) {
      categoryIds.add(task.categoryId);
      for (const id of task.labels) labelIds.add(id);
    }
    return {
      syncCategories: categories.list
        .filter(({ id }) => categoryIds.has(id))
        .sort(Positioning2.comparePositionProperty),
      syncLabels: labels.filter(({ id }) => labelIds.has(id)),
    };
  }, [tasks, chosen, categories, labels]);
}
