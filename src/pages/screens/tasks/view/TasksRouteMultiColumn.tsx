/*
 * Lays the groups out as columns, each a `TaskGroups` of a single group with its own add bar, all
 * inside one drag area. New tasks take their label from the view, and their due date and initial
 * category from the column they are added in. The opened task is shown in a modal; in batch mode
 * the modal gets null and the batch selections replace the opened task as the selected set.
 */
import { type CSSProperties, useMemo, useRef } from 'react';
import { createDueDateForNewTask } from '../../../data/taskGroups/TaskDueDateGroup';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { AddTask } from '../../../widgets/quickAdd/task/AddTask';
import { useQuickAdd } from '../../../widgets/quickAdd/task/useQuickAdd';
import { useQuickAddLines } from '../../../widgets/quickAdd/task/useQuickAddLines';
import { ColumnDayContext } from '../../../widgets/smartType/dates/columnDay';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';
import { useKeptScroll } from '../../../widgets/viewLayout/scrollStates';
import { TaskDragArea } from '../drag/TaskDragArea';
import { TaskGroups } from '../groups/TaskGroups';
import { getTaskGroupsProps } from './getTaskGroupsProps';
import type { TasksView } from './useTasksView';
import './TasksRouteMultiColumn.css';

/** Shows each group of a list or label as a column with its own quick-add bar. */
export function TasksRouteMultiColumn({ tasksView }: { tasksView: TasksView }) {
  const { view, groups, selectedTask, isBatchMode, batchSelections, changeStatus, deselectTask } = tasksView;
  const selectedId = selectedTask?.id;
  // Depends on the id alone, so the set keeps its identity when the task object is replaced by a
  // newer copy of the same task.
  const selectedIds = useMemo(() => new Set(selectedId ? [selectedId] : []), [selectedId]);
  const quickAdd = useQuickAdd();
  const quickAddLines = useQuickAddLines('allmytasks');
  const columns = useRef<HTMLDivElement>(null);
  const { onScroll } = useKeptScroll(columns);
  return (
    <TaskDragArea tasksView={tasksView}>
      <div ref={columns} className="TasksRouteMultiColumn" onScroll={onScroll}>
        {groups.map((group, index) => {
          // The column is described by the first entry of its group, so a group must not be empty:
          // the destructuring would throw.
          const [{ cid, categoryId, dueDateGroup }] = group;
          // A function, so that the due date is worked out when a task is added, not when the
          // column last rendered. A column without a date group passes its empty value on.
          const getDefaults = () => ({
            labelId: view.groupsLabelIdFilter,
            dueDate: dueDateGroup && createDueDateForNewTask(dueDateGroup),
          });
          return (
            <div
              key={cid}
              className="TasksRouteMultiColumn__column"
              style={{ '--column': index } as CSSProperties}
            >
              <TaskGroups
                {...getTaskGroupsProps(tasksView)}
                columnId={String(cid)}
                groups={[group]}
                selectedTasks={isBatchMode ? batchSelections : selectedIds}
                isTitleVisibleForSingleGroup={view.groupsType === TaskGroupsType.LABEL || groups.length > 1}
                bottomStickyElement={
                  <ColumnDayContext value={() => getDefaults().dueDate}>
                    <AddTask
                      place={`${view.groupsLabelIdFilter}:${cid}`}
                      initialCategoryId={categoryId}
                      onAdd={(input) => quickAdd(input, getDefaults())}
                      onAddMultiline={({ lines }) => quickAddLines(lines, { ...getDefaults(), categoryId })}
                    />
                  </ColumnDayContext>
                }
              />
            </div>
          );
        })}
      </div>
      <OpenedTaskModal
        task={isBatchMode ? null : selectedTask}
        onTaskStatusChange={changeStatus}
        onClose={deselectTask}
      />
    </TaskDragArea>
  );
}
