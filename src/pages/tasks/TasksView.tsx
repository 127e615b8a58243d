/*
 * Joins the store, the address and the stored settings into one screen of tasks. The props and the
 * stored filter make a grouper, the grouper makes the groups, and these are drawn as rows next to
 * the opened task. Changes run the other way: adding, checking and moving read the store at the
 * time of the event, build updates and hand them to `client.update`, and the subscription then
 * brings the new groups. No task data is kept in this component's own state.
 */
import { useMemo } from 'react';
import { TASK_GROUPS_VIEW_USS_KEY, TASK_GROUPS_VIEW_USS_KEY_DEFAULT } from '../../model/config/storageKeys';
import type { TaskStatus } from '../../model/enums/TaskStatus';
import { useSyncQueryModelById } from '../data/hooks/useSyncQueryModelById';
import { useUserSessionStorageNumberKey } from '../data/hooks/useUserSessionStorageNumberKey';
import { useSyncContext } from '../data/store/SyncContext';
import { createAnyTaskGroupsGrouper, type TaskGroupsView } from '../data/tasks/createAnyTaskGroupsGrouper';
import { getTaskGroupsTypeDefaultFilter } from '../data/tasks/TaskGroupsFilter';
import { TaskGroupsType } from '../data/tasks/TaskGroupsType';
import { isTaskVisibleInGroup } from '../data/tasks/taskTests';
import { createTask } from '../data/updates/createTask';
import { updateTask } from '../data/updates/updateTask';
import { useNow2 } from '../kit/hooks/useNow2';
import { useStableCallback } from '../kit/hooks/useStableCallback';
import { useTaskRouter } from '../shell/routes/useTaskRouter';
import { useSyncTaskGroups2 } from './controller/useSyncTaskGroups2';
import { TaskDragArea } from './drag/TaskDragArea';
import type { TaskDragEndEvent } from './drag/taskDropTarget';
import { TaskGroups } from './groups/TaskGroups';
import { TaskPane } from './pane/TaskPane';
import { AddTask } from './quickAdd/AddTask';
import type { NewTaskInput } from './quickAdd/NewTaskInput';
import { TasksToolBar } from './toolbar/TasksToolBar';
import { TasksToolBarSorting } from './toolbar/TasksToolBarSorting';
import './TasksView.css';

/**
 * `groupsFilter` is left out because the view reads it from storage under `filterKey`.
 */
interface TasksViewProps extends Omit<TaskGroupsView, 'groupsFilter'> {
  title: string;
  /** Keeps what the user groups by. */
  filterKey: string;
  /**
   * Without it the title is read-only.
   */
  updateTitle?: ((title: string, isLeaving: boolean) => void) | undefined;
  color?: string | null | undefined;
}

/**
 * One shared object, so the selection stays the same set from render to render while no task is
 * open.
 */
const NOTHING: ReadonlySet<string> = new Set();

/** The tasks of a list, of a label or of all lists, with the opened one beside them. */
export function TasksView({
  title,
  filterKey,
  updateTitle,
  color,
  groupsType,
  groupsCategoryIdFilter,
  groupsLabelIdFilter,
}: TasksViewProps) {
  const client = useSyncContext();
  const now = useNow2();
  const { selectedTaskId, selectTask, deselectTask } = useTaskRouter();
  // Until the user picks a grouping, the default depends on the kind of view.
  const [groupsFilter, setGroupsFilter] = useUserSessionStorageNumberKey(
    filterKey,
    getTaskGroupsTypeDefaultFilter(groupsType),
  );
  const [layout] = useUserSessionStorageNumberKey(TASK_GROUPS_VIEW_USS_KEY, TASK_GROUPS_VIEW_USS_KEY_DEFAULT);
  // The grouper must stay the same object between renders, since `useSyncTaskGroups2` groups
  // everything anew for another one. Anything that changes the grouping has to be in the
  // dependencies.
  const grouper = useMemo(
    () =>
      createAnyTaskGroupsGrouper({ groupsType, groupsFilter, groupsCategoryIdFilter, groupsLabelIdFilter }),
    [groupsType, groupsFilter, groupsCategoryIdFilter, groupsLabelIdFilter],
  );
  const groups = useSyncTaskGroups2(grouper);
  const opened = useSyncQueryModelById('task', selectedTaskId);
  // Built from the record rather than from the id in the address, so an id without a task selects
  // nothing.
  const selected = useMemo(() => (opened ? new Set([opened.id]) : NOTHING), [opened]);

  // A task added in a label's view gets that label too, and the `Set` keeps it from being there
  // twice: in the view of "x", the labels ["y"] become ["y", "x"], while ["x", "y"] stay as they
  // are.
  const add = useStableCallback(({ title, categoryId, labelIds }: NewTaskInput) => {
    const labels = [...new Set([...labelIds, ...(groupsLabelIdFilter ? [groupsLabelIdFilter] : [])])];
    const { updates } = createTask({ store: client.read(), title, categoryId, labels });
    client.update(updates);
  });
  // Serves both the rows and the pane. If the task has gone from the store meanwhile, nothing is
  // written.
  const changeStatus = useStableCallback((taskId: string, value: TaskStatus) => {
    const { task, clientSyncCounter } = client.read();
    const model = task.get(taskId);
    if (model) client.update({ task: [updateTask({ model, key: 'status', value, clientSyncCounter })] });
  });
  // Takes drops by pointer and moves by key alike. Other kinds of drop are ignored here.
  const move = useStableCallback((event: TaskDragEndEvent) => {
    if (event.type !== 'TASK_REPOSITION') return;
    const taskId = event.sourceTask.id;
    // The event's target index refers to the groups as drawn, so `groups` goes along with the
    // current store. Without `updates` there is nothing to write.
    const { updates } = grouper.repositionTask(groups, { ...event, taskId, store: client.read(), now });
    if (updates) client.update(updates);
  });

  // The pane needs more than an opened task: one that fails `isTaskVisibleInGroup` gets none. In a
  // label's view rows can't be dragged. New tasks start with the category of the first group, or
  // with null if there are no groups.
  return (
    <TaskDragArea isBatchMode={false} batchSelections={NOTHING} onSelectTask={selectTask} onDragEnd={move}>
      <div className="TasksView">
        <TasksToolBar
          title={title}
          isTitleReadonly={!updateTitle}
          updateTitle={updateTitle}
          color={color}
          isBatchMode={false}
          isList={groupsType === TaskGroupsType.CATEGORY}
          sorting={
            <TasksToolBarSorting
              taskGroupsType={groupsType}
              taskGroupsFilter={groupsFilter}
              onTaskGroupsFilterChange={setGroupsFilter}
              taskGroupsView={layout}
            />
          }
          renderMoreOptions={() => null}
        />
        <div className="TasksView__tasks">
          <TaskGroups
            groups={groups}
            selectedTasks={selected}
            isTitleVisibleForSingleGroup={groupsType !== TaskGroupsType.CATEGORY}
            canGroupsCollapse
            dragDisabled={groupsType === TaskGroupsType.LABEL}
            isBatchMode={false}
            isCategoryNameVisible={groupsType !== TaskGroupsType.CATEGORY}
            now={now}
            onSelectTask={selectTask}
            onStatusChange={changeStatus}
            onDragEnd={move}
            bottomStickyElement={
              <AddTask
                showToolbarWhenFocused
                onAdd={add}
                initialCategoryId={groups[0]?.[0].categoryId ?? null}
              />
            }
          />
          {opened && isTaskVisibleInGroup(opened) && (
            <TaskPane task={opened} onStatusChange={changeStatus} onClose={deselectTask} />
          )}
        </div>
      </div>
    </TaskDragArea>
  );
}
