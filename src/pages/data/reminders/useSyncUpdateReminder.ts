import { useCallback } from 'react';
import { useSyncUpdateTasks } from '../tasks/useSyncUpdateTasks';
import type { TaskReminder } from './TaskReminder';

/** Returns a function that saves the task's due date, alert and repeating method. */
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
