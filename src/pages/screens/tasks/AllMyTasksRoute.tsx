/*
 * Connects the stored view choices, the task data and the layout of one tasks route. The outer
 * component records the visit and leaves it to `EntityTypeRoute` to render the task variant, which
 * receives the entity switch as a prop. There the stored choices go into `useTasksView`, and its
 * one result feeds the layout, the toolbar and the body, so these parts work on the same state.
 */
import { ListChecks } from 'lucide-react';
import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { useLastViewed } from '../../widgets/viewLayout/useLastViewed';
import { MulticolumnTasksWithModal } from './columns/MulticolumnTasksWithModal';
import { type EntityRouteProps, EntityTypeRoute } from './entityType/EntityTypeRoute';
import { TasksToolBarMulticolumnTasksAllMyTasksFilters } from './filters/TasksToolBarMulticolumnTasksAllMyTasksFilters';
import { MoreMenuTasks } from './listSettings/MoreMenuTasks';
import { TasksToolBar } from './toolbar/TasksToolBar';
import type { TasksToolBarSortingProps } from './toolbar/TasksToolBarSorting';
import { TasksRouteSplit } from './view/TasksRouteSplit';
import { TasksViewLayout } from './view/TasksViewLayout';
import { type TasksToolBarState, useTasksView } from './view/useTasksView';
import { useViewChoices } from './view/useViewChoices';

/** The storage key of this view's grouping. Changing it would lose the users' stored choices. */
const FILTER_KEY = 'filterUssKey';

/** The "All my tasks" view, which shows the tasks of every list or the user's cards of every board. */
export function AllMyTasksRoute() {
  useLastViewed('allmytasks');
  return <EntityTypeRoute view="allmytasks" TaskRoute={AllMyTasksRouteTask} />;
}

function AllMyTasksRouteTask({ entityTypeSwitch }: EntityRouteProps) {
  // `view` is the input of `useTasksView`, so the choices have to be read first. `isSplit` selects
  // only the body below, while the toolbar stays in place when it changes.
  const { view, isSplit, sorting } = useViewChoices(FILTER_KEY, { groupsType: TaskGroupsType.ALL_TASKS });
  const tasksView = useTasksView(view);
  return (
    <TasksViewLayout
      tasksView={tasksView}
      toolbar={
        <ToolBar state={tasksView.toolbarState} sorting={sorting} entityTypeSwitch={entityTypeSwitch} />
      }
    >
      {isSplit ? (
        <TasksRouteSplit tasksView={tasksView} />
      ) : (
        <MulticolumnTasksWithModal tasksView={tasksView} />
      )}
    </TasksViewLayout>
  );
}

interface ToolBarProps extends EntityRouteProps {
  state: TasksToolBarState;
  sorting: TasksToolBarSortingProps;
}

/**
 * `memo` compares the three props by identity, so the toolbar is skipped when only other parts of
 * `tasksView` have changed. A new object or element in one of the props renders it again.
 */
const ToolBar = memo(function ToolBar({ state, sorting, entityTypeSwitch }: ToolBarProps) {
  const { formatMessage } = useI18n();
  return (
    <TasksToolBar
      state={state}
      icon={<ListChecks aria-hidden />}
      titleKey="amt"
      title={formatMessage('_.tasks.allMyTasks')}
      entityTypeSwitch={entityTypeSwitch}
      sorting={sorting}
      renderFilters={(theme) => <TasksToolBarMulticolumnTasksAllMyTasksFilters theme={theme} />}
      renderMoreOptions={(close) => (
        <MoreMenuTasks view={state.view} toggleMultiselection={state.startBatchMode} closeMenu={close} />
      )}
    />
  );
});
