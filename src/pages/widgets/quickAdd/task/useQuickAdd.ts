import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { NewTaskInput } from './NewTaskInput';

/** What a task gets from the place where it is added. */
interface Place {
  readonly labelId?: string | null | undefined;
  /** Unless its reminder has one. */
  readonly dueDate?: number | null | undefined;
}

const ORIGIN = JSON.stringify({ type: 'user', component: 'quick_add_bar', input_method: 'text' });

/** Makes the task that a quick-add bar asks for, and gives its id. */
export function useQuickAdd(): (input: NewTaskInput, place: Place) => string {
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
