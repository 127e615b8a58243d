import { Positioning2 } from '../../../model/positions/Positioning2';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncContext } from '../../data/store/SyncContext';
import { createSubTask } from '../../data/tasks/createTask';
import { readSubTasks } from './useSyncSubTasks';

/** Returns a function that creates one sub-task per title, after the task's existing sub-tasks. */
export function useAppendSubTasks(parentGlobalTaskId: string): (titles: readonly string[]) => void {
  const { read, update } = useSyncContext();
  const analytics = useAnalytics();
  return (titles) => {
    const store = read();
    // The field submits its text on unmount, which also happens when the parent task is deleted.
    if (!store.task.has(parentGlobalTaskId)) return;
    let position = readSubTasks(store, parentGlobalTaskId).group.at(-1)?.position;
    const subTasks = titles.map((title) => {
      position = Positioning2.getNewLast(position);
      return createSubTask({ tasks: store.task, parentGlobalTaskId, position, title });
    });
    update({ task: subTasks });
    for (const { id } of subTasks) {
      analytics?.track('added_subtask', { extra_str1: id, extra_str2: parentGlobalTaskId });
    }
  };
}
