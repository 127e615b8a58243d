/*
 * Picks one of four column components from the view type and grouping, then passes it the
 * remaining props unchanged. The components take the same props, so the choice is the only logic
 * here.
 */
import { memo } from 'react';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { MulticolumnTasksByCategory } from './MulticolumnTasksByCategory';
import { MulticolumnTasksByLabel } from './MulticolumnTasksByLabel';
import { MulticolumnTasksByTimeAll } from './MulticolumnTasksByTimeAll';
import { MulticolumnTasksByTimeNextSevenDays } from './MulticolumnTasksByTimeNextSevenDays';
import type { MulticolumnTasksProps } from './MulticolumnTasksView';

const ALL_TASKS_VIEWS = {
  [TaskGroupsFilter.TIME]: MulticolumnTasksByTimeAll,
  [TaskGroupsFilter.CATEGORY]: MulticolumnTasksByCategory,
  [TaskGroupsFilter.LABEL]: MulticolumnTasksByLabel,
};

interface Props extends MulticolumnTasksProps {
  groupsType: TaskGroupsType;
  groupsFilter: TaskGroupsFilter;
}

/** Chooses the column view for the given view type and grouping. */
export const MulticolumnTasks = memo(function MulticolumnTasks({
  groupsType,
  groupsFilter,
  ...props
}: Props) {
  // The view type is tested first, so groupsFilter has no effect in the next-seven-days view:
  // NEXT_SEVEN_DAYS with LABEL still gives day columns. Other view types go through the table.
  const View =
    groupsType === TaskGroupsType.NEXT_SEVEN_DAYS
      ? MulticolumnTasksByTimeNextSevenDays
      : ALL_TASKS_VIEWS[groupsFilter];
  return <View {...props} />;
});
