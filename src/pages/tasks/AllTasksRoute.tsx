import { useI18n } from '../../i18n/useI18n';
import { TaskGroupsType } from '../data/tasks/TaskGroupsType';
import { TasksView } from './TasksView';

/** Users' choices are stored under this name. */
const FILTER_KEY = 'filterUssKey';

/** The tasks of all lists. */
export function AllTasksRoute() {
  const { formatMessage } = useI18n();
  return (
    <TasksView
      title={formatMessage('_.tasks.allMyTasks')}
      filterKey={FILTER_KEY}
      groupsType={TaskGroupsType.ALL_TASKS}
    />
  );
}
