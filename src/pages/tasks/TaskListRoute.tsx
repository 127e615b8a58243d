import { Navigate, useLocation } from 'react-router';
import { useSyncQueryModelById } from '../data/hooks/useSyncQueryModelById';
import { getTaskGroupsTypeDefaultFilter } from '../data/tasks/TaskGroupsFilter';
import { TaskGroupsType } from '../data/tasks/TaskGroupsType';
import { getAllTasksUrl } from '../shell/routes/urls';
import { useRouteParams } from '../shell/routes/useRouteParams';
import { TasksView } from './TasksView';

/** The tasks of the list or the label in the address. */
export function TaskListRoute() {
  const { search } = useLocation();
  const { selectedCategoryId, selectedLabelId } = useRouteParams();
  const category = useSyncQueryModelById('category', selectedCategoryId);
  const label = useSyncQueryModelById('label', selectedLabelId);
  // Deleted meanwhile, or an old link.
  if (!category && !label) return <Navigate to={getAllTasksUrl(search)} />;

  const groupsType = category ? TaskGroupsType.CATEGORY : TaskGroupsType.LABEL;
  return (
    <TasksView
      key={selectedCategoryId ?? selectedLabelId}
      title={(category ?? label)?.name ?? ''}
      groupsType={groupsType}
      groupsFilter={getTaskGroupsTypeDefaultFilter(groupsType)}
      groupsCategoryIdFilter={selectedCategoryId}
      groupsLabelIdFilter={selectedLabelId}
    />
  );
}
