/*
 * Shows the task list with one add bar and decides which task stands beside it. In a wide window
 * the pane shows a just added task first, else the one `useShownTask` picks; in a narrow window
 * only the selected task opens, in a modal. `useAddAndOpen` bridges the gap between adding a task
 * and navigating to it: it gives out the new id at once, calls `openTask` after the paint and
 * drops the id when the selection changes.
 */
import { useEffect, useMemo, useState } from 'react';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useIsWindowNarrow } from '../../../kit/layout/useIsWindowNarrow';
import { afterPaint } from '../../../kit/utils/afterPaint';
import { AddTask } from '../../../widgets/quickAdd/task/AddTask';
import type { NewTaskInput } from '../../../widgets/quickAdd/task/NewTaskInput';
import { useQuickAdd } from '../../../widgets/quickAdd/task/useQuickAdd';
import { useQuickAddLines } from '../../../widgets/quickAdd/task/useQuickAddLines';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';
import { TaskDragArea } from '../drag/TaskDragArea';
import { TaskGroups } from '../groups/TaskGroups';
import { TaskGroupsEmpty } from '../groups/TaskGroupsEmpty';
import { getTaskGroupsProps } from './getTaskGroupsProps';
import { TasksRoutePane } from './TasksRoutePane';
import { useNextTaskNeighbour } from './useNextTaskNeighbour';
import { useShownTask } from './useShownTask';
import type { TasksView } from './useTasksView';
import './TasksRouteSplit.css';

/** Shows all groups in one column, with the task pane beside it or, in a narrow window, in a dialog. */
export function TasksRouteSplit({ tasksView }: { tasksView: TasksView }) {
  const { view, groups, selectedTask, isBatchMode, batchSelections, changeStatus } = tasksView;
  const hasPane = !useIsWindowNarrow();
  const { addedId, add, addLines } = useAddAndOpen(tasksView, hasPane);
  // The pane can show this task without it counting as opened: `openedTaskId` below takes only an
  // added or selected task.
  const listedId = useShownTask(groups, selectedTask)?.id;
  const shownId = hasPane ? (addedId ?? listedId) : selectedTask?.id;
  const shownIds = useMemo(() => new Set(shownId ? [shownId] : []), [shownId]);

  // Undefined when there are no groups; otherwise the add bar starts with the category of the
  // first entry of the first group.
  const categoryId = groups[0]?.[0].categoryId;
  const place = view.groupsCategoryIdFilter ?? view.groupsLabelIdFilter ?? 'allTasks';
  // Turns true when the add bar first opens and stays so until the component unmounts.
  const [isAdding, setIsAdding] = useState(false);
  const expectedTaskId = useNextTaskNeighbour(isAdding, { view, groups, categoryId });
  // Keeping the same element lets React skip the add bar when the view re-renders for other
  // reasons, such as a new selection.
  const addTask = useMemo(
    () => (
      <AddTask
        place={place}
        showToolbarWhenFocused
        onOpen={() => setIsAdding(true)}
        onAdd={add}
        onAddMultiline={({ lines }) => addLines(lines, categoryId)}
        initialCategoryId={categoryId}
      />
    ),
    [add, addLines, categoryId, place],
  );

  return (
    <>
      <TaskDragArea tasksView={tasksView}>
        <div className="TasksRouteSplit__list">
          <TaskGroups
            {...getTaskGroupsProps(tasksView)}
            key={view.groupsFilter}
            groups={groups}
            expectedTaskId={expectedTaskId}
            openedTaskId={addedId ?? selectedTask?.id}
            selectedTasks={isBatchMode ? batchSelections : shownIds}
            isTitleVisibleForSingleGroup={view.groupsType !== TaskGroupsType.CATEGORY}
            canGroupsCollapse
            // The pane follows the focus, so that its shortcuts act on the focused task.
            onArrowToTask={isBatchMode || !hasPane ? undefined : tasksView.selectTask}
            dragDisabled={
              view.groupsType === TaskGroupsType.LABEL || view.groupsFilter === TaskGroupsFilter.LABEL
            }
            emptyElement={<TaskGroupsEmpty isFiltered={tasksView.isFilterActive} />}
            bottomStickyElement={addTask}
          />
        </div>
      </TaskDragArea>
      {hasPane && shownId && <TasksRoutePane taskId={shownId} onTaskStatusChange={changeStatus} />}
      {!hasPane && (
        <OpenedTaskModal
          task={isBatchMode ? null : selectedTask}
          onTaskStatusChange={changeStatus}
          onClose={tasksView.deselectTask}
        />
      )}
    </>
  );
}

/**
 * Adds tasks and opens the first in the pane, if there is one. That happens only after the row is painted, because
 * navigating re-renders the whole window.
 */
function useAddAndOpen({ view, selectedTask, openTask }: TasksView, hasPane: boolean) {
  const quickAdd = useQuickAdd();
  const quickAddLines = useQuickAddLines('allmytasks');
  const [added, setAdded] = useState<{ id: string; openedBefore: string | undefined }>();
  // With task A open, adding N stores N with `openedBefore` A, and the pane is given N at once.
  // When the selection becomes N, or another task the user opens meanwhile, it no longer equals A
  // and the entry is dropped during render.
  if (added && added.openedBefore !== selectedTask?.id) setAdded(undefined);
  // The function returned by `afterPaint` serves as the cleanup, so dropping the entry or adding
  // another task cancels an `openTask` still waiting.
  useEffect(() => added && afterPaint(() => openTask(added.id)), [added, openTask]);
  const defaults = { labelId: view.groupsLabelIdFilter };
  const open = (id: string | undefined) => {
    // Without a pane, or when adding gave no id, the selection is left alone.
    if (hasPane && id) setAdded({ id, openedBefore: selectedTask?.id });
  };
  return {
    addedId: added?.id,
    add: useStableCallback((input: NewTaskInput) => open(quickAdd(input, defaults))),
    addLines: useStableCallback((lines: readonly string[], categoryId: string | null | undefined) =>
      open(quickAddLines(lines, { ...defaults, categoryId })),
    ),
  };
}
