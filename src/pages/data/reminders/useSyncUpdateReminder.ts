import { useCallback } from 'react';
import { useSyncUpdateTasks } from '../tasks/useSyncUpdateTasks';
import type { TaskReminder } from './TaskReminder';

/** Gives a function that writes when the task is due, rings and repeats. */
export function useSyncUpdateReminder(id: string): (reminder: TaskReminder) => void {
  const updateTasks = useSyncUpdateTasks();
  return useCallback(
    ({ alert, dueDate, repeatingMethod }) =>
      updateTasks([
        { id, key: 'alert', value: alert },
        { id, key: 'dueDate', value: dueDate },
        { id, key: 'repeatingMethod', value: repeatingMethod },
      ]),
    [id, updateTasks],
  );
}
