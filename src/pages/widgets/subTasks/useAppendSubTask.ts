import { useLayoutEffect, useRef } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncContext } from '../../data/store/SyncContext';
import { createSubTask } from '../../data/tasks/createTask';
import { readSubTasks } from './useSyncSubTasks';

/**
 * Returns a function that creates one sub-task per title, after the task's existing sub-tasks. It also works after the
 * task has left the store, for example because another device has turned it into a card, which then gets the texts.
 */
export function useAppendSubTask(parentGlobalTaskId: string): (titles: readonly string[]) => void {
  const { read, update } = useSyncContext();
  const analytics = useAnalytics();
  const lastParent = useRef<TaskRecord>(undefined);
  useLayoutEffect(() => {
    lastParent.current = read().task.get(parentGlobalTaskId) ?? lastParent.current;
  });
  return (titles) => {
    const store = read();
    const parent = store.task.get(parentGlobalTaskId) ?? lastParent.current;
    if (!parent || parent.status === TaskStatus.DELETED) return;
    let position = readSubTasks(store, parentGlobalTaskId).group.at(-1)?.position;
    const subTasks = titles.map((title) => {
      position = Positioning2.getNewLast(position);
      return createSubTask({ tasks: store.task, parent, parentGlobalTaskId, position, title });
    });
    update({ task: subTasks });
    for (const { id } of subTasks) {
      analytics?.track('added_subtask', { extra_str1: id, extra_str2: parentGlobalTaskId });
    }
  };
}
