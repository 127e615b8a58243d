import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncUpdateTasks } from './useSyncUpdateTasks';

/** Returns every task and sub-task by ID. The component re-renders whenever any of them changes. */
export function useSyncAllTasks() {
  return { syncTasks: useSyncQueryAll('task'), updateTasks: useSyncUpdateTasks() };
}
