/*
 * Turns two stored numbers, a grouping filter and a layout, into the view to display and the props
 * of the sorting controls. The filter is checked against the group type before use, and the result
 * is merged with `scope` to form `view`. Changes come back through the callbacks in `sorting`,
 * which do their side work on tasks, analytics or the route before they store the new choice.
 */
import { useMemo } from 'react';
import {
  TASK_GROUPS_VIEW_USS_KEY,
  TASK_GROUPS_VIEW_USS_KEY_DEFAULT,
} from '../../../../model/config/storageKeys';
import { TaskGroupsView as Layout } from '../../../../model/enums/TaskGroupsView';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useUserSessionStorageNumberKey } from '../../../data/settings/useUserSessionStorageNumberKey';
import { useSyncContext } from '../../../data/store/SyncContext';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import {
  getTaskGroupsTypeAllowedFilters,
  getTaskGroupsTypeDefaultFilter,
  TaskGroupsFilter,
} from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useTaskRouter } from '../../../navigation/routes/useTaskRouter';
import { sortGroupsByDueDate } from '../controller/sortGroupsByDueDate';
import type { TasksToolBarSortingProps } from '../toolbar/TasksToolBarSorting';

/**
 * Reads and writes the grouping of one view (stored under `filterKey`) and the layout that all views share.
 */
export function useViewChoices(filterKey: string, scope: Omit<TaskGroupsView, 'groupsFilter'>) {
  const analytics = useAnalytics();
  const { read, update } = useSyncContext();
  const { selectedTaskId, deselectTask } = useTaskRouter();
  const { groupsType } = scope;
  const defaultFilter = getTaskGroupsTypeDefaultFilter(groupsType);
  const [stored, setFilter] = useUserSessionStorageNumberKey(filterKey, defaultFilter);
  // A stored filter that this group type doesn't allow is ignored, not overwritten: the default is
  // used for display, and storage changes only when `setFilter` is called.
  const groupsFilter = getTaskGroupsTypeAllowedFilters(groupsType).includes(stored) ? stored : defaultFilter;
  const [layout, setLayout] = useUserSessionStorageNumberKey(
    TASK_GROUPS_VIEW_USS_KEY,
    TASK_GROUPS_VIEW_USS_KEY_DEFAULT,
  );
  const view: TaskGroupsView = { ...scope, groupsFilter };

  // The order of tasks is worked out from `view` before `setFilter` runs, while `view` still has
  // the filter that is being left. If there is nothing to reorder, the store isn't updated, but
  // the filter still changes.
  const changeFilter = useStableCallback((filter: TaskGroupsFilter) => {
    const task = filter === TaskGroupsFilter.TIME ? sortGroupsByDueDate(view, read(), Date.now()) : [];
    if (task.length > 0) update({ task });
    setFilter(filter);
  });
  const changeLayout = useStableCallback((next: Layout) => {
    // Choosing `SINGLE_COLUMN` for a label view is tracked as `task_details_layout`; the same
    // choice for `ALL_TASKS` is tracked as `category_layout`, as is `MULTI_COLUMN` for any type.
    const hasDetails = next === Layout.SINGLE_COLUMN && groupsType !== TaskGroupsType.ALL_TASKS;
    analytics?.track('task_list_layout_changed', {
      extra_str1: hasDetails ? 'task_details_layout' : 'category_layout',
    });
    // In the multi-column layout, a task that stayed selected would open in a modal.
    if (next === Layout.MULTI_COLUMN && selectedTaskId) deselectTask();
    setLayout(next);
  });
  const sorting = useMemo(
    (): TasksToolBarSortingProps => ({
      taskGroupsType: groupsType,
      taskGroupsFilter: groupsFilter,
      taskGroupsView: layout,
      onTaskGroupsFilterChange: changeFilter,
      onTaskGroupsViewChange: changeLayout,
    }),
    [groupsType, groupsFilter, layout, changeFilter, changeLayout],
  );
  // Every layout value other than `MULTI_COLUMN` counts as split.
  return { view, isSplit: layout !== Layout.MULTI_COLUMN, sorting };
}
