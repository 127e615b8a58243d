/*
 * Shows tasks in columns under a fixed grouping, without reading any stored choice itself. The
 * outer component records the visit and passes the task variant to `EntityTypeRoute`, which gives
 * it the entity switch. One `useTasksView` result then feeds the layout, the toolbar and the
 * columns.
 */
import { CalendarDays } from 'lucide-react';
import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskGroupsFilter } from '../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { useLastViewed } from '../../widgets/viewLayout/useLastViewed';
import { MulticolumnTasksWithModal } from './columns/MulticolumnTasksWithModal';
import { type EntityRouteProps, EntityTypeRoute } from './entityType/EntityTypeRoute';
import { TasksToolBarMulticolumnTasksNext7DaysFilters } from './filters/TasksToolBarMulticolumnTasksNext7DaysFilters';
import { MoreMenuTasks } from './listSettings/MoreMenuTasks';
import { TasksToolBar } from './toolbar/TasksToolBar';
import { TasksViewLayout } from './view/TasksViewLayout';
import { type TasksToolBarState, useTasksView } from './view/useTasksView';

/**
 * Defined outside the components so that each render passes the same object to `useTasksView` and
 * to the menu. An object created during rendering would look like a changed view to code that
 * compares by identity.
 */
const VIEW = { groupsType: TaskGroupsType.NEXT_SEVEN_DAYS, groupsFilter: TaskGroupsFilter.TIME };

/** The "Next 7 days" view, with one column of tasks or of the user's cards for each day. */
export function NextSevenDaysRoute() {
  useLastViewed('next7days');
  return <EntityTypeRoute view="next7days" TaskRoute={NextSevenDaysRouteTask} />;
}

function NextSevenDaysRouteTask({ entityTypeSwitch }: EntityRouteProps) {
  const tasksView = useTasksView(VIEW);
  return (
    <TasksViewLayout
      tasksView={tasksView}
      toolbar={<ToolBar state={tasksView.toolbarState} entityTypeSwitch={entityTypeSwitch} />}
    >
      <MulticolumnTasksWithModal tasksView={tasksView} />
    </TasksViewLayout>
  );
}

/**
 * Takes no `sorting`, unlike a view whose grouping can be chosen. Through `memo` it renders again
 * only for a new `state`, a new switch element or a change in the i18n hook.
 */
const ToolBar = memo(function ToolBar({
  state,
  entityTypeSwitch,
}: EntityRouteProps & { state: TasksToolBarState }) {
  const { formatMessage } = useI18n();
  return (
    <TasksToolBar
      state={state}
      icon={<CalendarDays aria-hidden />}
      titleKey="n7d"
      title={formatMessage('_.tasks.page-title.next-seven-days')}
      entityTypeSwitch={entityTypeSwitch}
      renderFilters={(theme) => <TasksToolBarMulticolumnTasksNext7DaysFilters theme={theme} />}
      renderMoreOptions={(close) => (
        <MoreMenuTasks view={VIEW} toggleMultiselection={state.startBatchMode} closeMenu={close} />
      )}
    />
  );
});
