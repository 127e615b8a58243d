import {
  useRouterSelectAllTasks,
  useRouterSelectCategory,
  useRouterSelectTask,
} from '../routes/navigationHooks';
import { useDeepLink } from './DeepLinkerContext';

const ALL_TASKS = { pathname: '/', search: '' };

/** Opens what links from outside ask for: a list, a task. */
export function AppDeepLinks(): null {
  const selectCategory = useRouterSelectCategory();
  const selectTask = useRouterSelectTask();
  const selectAllTasks = useRouterSelectAllTasks();
  useDeepLink('openlist', (categoryId) => selectCategory(categoryId));
  useDeepLink('opentask', (taskId) => selectTask(taskId, false, ALL_TASKS));
  useDeepLink('taskstab', () => selectAllTasks());
  useDeepLink('tasktab', () => selectAllTasks());
  return null;
}
