import { useI18n } from '../../i18n/useI18n';
import { TaskGroupsFilter } from '../data/tasks/TaskGroupsFilter';
import { TaskGroupsType } from '../data/tasks/TaskGroupsType';
import { TasksView } from './TasksView';

/** The tasks of all lists. */
export function AllTasksRoute() {
  const { formatMessage } = useI18n();
  return (
    <TasksView
      title={formatMessage('_.tasks.allMyTasks')}
      groupsType={TaskGroupsType.ALL_TASKS}
      groupsFilter={TaskGroupsFilter.TIME}
    />
  );
}
