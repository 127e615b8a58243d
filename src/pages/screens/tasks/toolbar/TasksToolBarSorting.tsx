/*
 * Renders two menu rows, each with a toggle picker as its accessory: one for the grouping, one for
 * showing task details. It holds no state of its own: current values come in as props and choices
 * go out through the two callbacks. The groupings on offer depend on the type of the view, and a
 * change of grouping is also reported to analytics.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { TaskGroupsView } from '../../../../model/enums/TaskGroupsView';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { getTaskGroupsTypeAllowedFilters, TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import type { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { TogglePicker } from '../../../kit/toggles/TogglePicker';

/**
 * Pairs of message key and analytics event, read by position as `[0]` and `[1]`. A filter that can
 * be allowed for a view needs an entry, or rendering its option would throw.
 */
const FILTERS = {
  [TaskGroupsFilter.TIME]: ['_.tasks.sorting.groupsFilter.TIME', 'changed_to_date_view'],
  [TaskGroupsFilter.CATEGORY]: ['_.tasks.sorting.groupsFilter.CATEGORY', 'changed_to_list_view'],
  [TaskGroupsFilter.LABEL]: ['_.tasks.sorting.groupsFilter.LABEL', 'changed_to_label_view'],
} as const;

export interface TasksToolBarSortingProps {
  taskGroupsType: TaskGroupsType;
  taskGroupsFilter: TaskGroupsFilter;
  onTaskGroupsFilterChange: (filter: TaskGroupsFilter) => void;
  /**
   * `SINGLE_COLUMN` is the choice labelled as showing task details, `MULTI_COLUMN` the one that
   * hides them.
   */
  taskGroupsView: TaskGroupsView;
  onTaskGroupsViewChange: (view: TaskGroupsView) => void;
}

/** The menu items that choose how a view groups its tasks and whether it shows the task pane. */
export function TasksToolBarSorting({
  taskGroupsType,
  taskGroupsFilter,
  onTaskGroupsFilterChange,
  taskGroupsView,
  onTaskGroupsViewChange,
}: TasksToolBarSortingProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const filters = getTaskGroupsTypeAllowedFilters(taskGroupsType);
  return (
    <>
      <DropdownMenu.Item
        accessory={
          <TogglePicker
            label={formatMessage('_.tasks.sorting.groupsFilter')}
            options={filters.map((value) => ({ value, label: formatMessage(FILTERS[value][0]) }))}
            value={taskGroupsFilter}
            onChange={(filter) => {
              // Choosing `TIME`, for example, sends `changed_to_date_view` before the callback
              // runs; without analytics the callback still runs.
              analytics?.track(FILTERS[filter][1]);
              onTaskGroupsFilterChange(filter);
            }}
          />
        }
      >
        {formatMessage('_.tasks.sorting.groupsFilter')}
      </DropdownMenu.Item>
      <DropdownMenu.Item
        accessory={
          <TogglePicker
            label={formatMessage('_.tasks.sorting.taskDetails')}
            options={[
              { value: TaskGroupsView.SINGLE_COLUMN, label: formatMessage('_.show') },
              { value: TaskGroupsView.MULTI_COLUMN, label: formatMessage('_.hide') },
            ]}
            value={taskGroupsView}
            onChange={onTaskGroupsViewChange}
          />
        }
      >
        {formatMessage('_.tasks.sorting.taskDetails')}
      </DropdownMenu.Item>
    </>
  );
}
