import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncUpdateTasks } from './useSyncUpdateTasks';

/** Every task and sub-task by id. The component is drawn again with each change of any of them. */
export function useSyncAllTasks() {
  return { syncTasks: useSyncQueryAll('task'), updateTasks: useSyncUpdateTasks() };
}
