/*
 * Shows the grouped tasks with the field for a new task below them, and a pane for one task when
 * there is one to show. The shown task is worked out from the groups and the selection, and its ID
 * drives both the highlighted row and the pane. Adding a task also opens it.
 */
import { useMemo } from 'react';
import { TaskGroupsFilter } from '../../data/tasks/TaskGroupsFilter';
import { TaskGroupsType } from '../../data/tasks/TaskGroupsType';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { TaskDragArea } from '../drag/TaskDragArea';
import { TaskGroups } from '../groups/TaskGroups';
import { TaskGroupsEmpty } from '../groups/TaskGroupsEmpty';
import { AddTask } from '../quickAdd/AddTask';
import type { NewTaskInput } from '../quickAdd/NewTaskInput';
import { getTaskGroupsProps } from './getTaskGroupsProps';
import { TasksRoutePane } from './TasksRoutePane';
import { useQuickAdd } from './useQuickAdd';
import { useShownTask } from './useShownTask';
import type { TasksView } from './useTasksView';

/** All groups in one column, and a task's pane beside them. */
export function TasksRouteSplit({ tasksView }: { tasksView: TasksView }) {
  const { view, groups, selectedTask, isBatchMode, batchSelections, changeStatus } = tasksView;
  const shownId = useShownTask(groups, selectedTask)?.id;
  // Outside batch mode the set holds the shown task or nothing. It is memoized by ID, so a new
  // task object with the same ID doesn't produce a new set.
  const shownIds = useMemo(() => new Set(shownId ? [shownId] : []), [shownId]);

  const quickAdd = useQuickAdd();
  // What `quickAdd` returns goes straight to `openTask`. The view's label filter is passed along
  // with the input.
  const add = useStableCallback((input: NewTaskInput) =>
    tasksView.openTask(quickAdd(input, { labelId: view.groupsLabelIdFilter })),
  );
  // A new task starts in the category of the first group; with no groups this is undefined.
  const categoryId = groups[0]?.[0].categoryId;
  const addTask = useMemo(
    () => <AddTask showToolbarWhenFocused onAdd={add} initialCategoryId={categoryId} />,
    [add, categoryId],
  );

  // The `key` remounts the groups when the filter changes, which drops the state they held for the
  // former one. In batch mode the rows mark the batch selection, while the pane goes on showing
  // `shownId`.
  return (
    <>
      <TaskDragArea tasksView={tasksView}>
        <TaskGroups
          {...getTaskGroupsProps(tasksView)}
          key={view.groupsFilter}
          groups={groups}
          selectedTasks={isBatchMode ? batchSelections : shownIds}
          isTitleVisibleForSingleGroup={view.groupsType !== TaskGroupsType.CATEGORY}
          canGroupsCollapse
          dragDisabled={
            view.groupsType === TaskGroupsType.LABEL || view.groupsFilter === TaskGroupsFilter.LABEL
          }
          emptyElement={<TaskGroupsEmpty isFiltered={tasksView.isFilterActive} />}
          bottomStickyElement={addTask}
        />
      </TaskDragArea>
      {shownId && <TasksRoutePane taskId={shownId} onTaskStatusChange={changeStatus} />}
    </>
  );
}
