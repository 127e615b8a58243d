import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useLateDateDetection } from './useLateDateDetection';
import type { TaskDefaults } from './useQuickAdd';

interface LineDefaults extends TaskDefaults {
  readonly categoryId: string | null | undefined;
}

/**
 * Returns a function that creates a task for each line pasted into a quick-add bar and returns the ID of the first one.
 * `source` is the view's name in analytics.
 */
export function useQuickAddLines(
  source: 'allmytasks' | 'next7days',
): (lines: readonly string[], defaults: LineDefaults) => string | undefined {
  const analytics = useAnalytics();
  const createTask = useSyncCreateTask();
  const detectDate = useLateDateDetection();
  return useStableCallback((lines, { categoryId, labelId, dueDate }) => {
    const values = { categoryId, labels: labelId ? [labelId] : [], dueDate };
    // Each new task is inserted at the top, so creating them in reverse keeps the pasted order.
    const task = lines
      .toReversed()
      .map((title) => {
        const { task } = createTask({ ...values, title });
        detectDate({ id: task.id, text: title, ignoredQuery: null, columnDay: dueDate });
        return task;
      })
      .at(-1);
    analytics?.track('added_multiple', {
      extra_str1: 'task',
      extra_str2: task?.categoryId ?? '',
      extra_str3: source,
      extra_double1: lines.length,
    });
    return task?.id;
  });
}
