import { type RefObject, useState } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';

const NO_TASKS = ['', '', ''];

/**
 * The titles that a new user types in the first step. They also become tasks when the steps close in another way,
 * but not after `isFinished` has been set.
 */
export function useFirstTasks(onAddTask: (title: string) => void, isFinished: RefObject<boolean>) {
  const analytics = useAnalytics();
  const [taskNames, setTaskNames] = useState<readonly string[]>(NO_TASKS);
  const clear = () => setTaskNames(NO_TASKS);

  /** Returns whether there were any. */
  function addTypedTasks(): boolean {
    const titles = taskNames.map((name) => name.trim()).filter(Boolean);
    if (titles.length === 0 || isFinished.current) return false;
    // Each new task appears above the others.
    for (const title of titles.toReversed()) onAddTask(title);
    analytics?.track('ob_myday_fue_submitted', { extra_double1: titles.length });
    return true;
  }

  // The steps also close as soon as the service reports that they are done, whatever the user is typing.
  useSubmitOnLeave(() => {
    // Velmo may go on, and must not add them again.
    if (addTypedTasks()) clear();
  });

  return { taskNames, setTaskNames, clear, addTypedTasks };
}
