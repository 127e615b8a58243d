import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { NewTaskInput } from './NewTaskInput';

/** Values that a task inherits from the view or column in which it is added. */
export interface TaskDefaults {
  readonly labelId?: string | null | undefined;
  /** Used only when the task has no reminder. */
  readonly dueDate?: number | null | undefined;
}

const ORIGIN = JSON.stringify({ type: 'user', component: 'quick_add_bar', input_method: 'text' });

/** Returns a function that creates the task submitted by a quick-add bar and returns its ID. */
export function useQuickAdd(): (input: NewTaskInput, defaults: TaskDefaults) => string {
  const analytics = useAnalytics();
  const createTask = useSyncCreateTask();
  return useStableCallback(({ id, title, categoryId, labelIds, reminder }, { labelId, dueDate }) => {
    createTask({
      id,
      title,
      categoryId,
      labels: [...new Set(labelId ? [...labelIds, labelId] : labelIds)],
      ...(reminder && { alert: reminder.alert, repeatingMethod: reminder.repeatingMethod }),
      dueDate: reminder ? reminder.dueDate : (dueDate ?? 0),
    });
    analytics?.track('task_added', { extra_str1: id, extra_str2: ORIGIN });
    return id;
  });
}
