import { useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getSortedCategories } from '../../data/categories/getSortedCategories';
import { useSyncContext } from '../../data/store/SyncContext';
import { useSyncCreateTask } from '../../data/tasks/useSyncCreateTask';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { rafBatch } from '../../kit/utils/rafBatch';
import { NewTaskWindowForm, type SubmittedTask } from './NewTaskWindowForm';
import './NewTaskWindowContent.css';

interface NewTaskWindowContentProps {
  /** The time at which the window was shown. */
  now: number;
  onClose: () => void;
}

/** Creates the task submitted in the form. The lists on offer are read once, on mount. */
export function NewTaskWindowContent({ now, onClose }: NewTaskWindowContentProps) {
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const createTask = useSyncCreateTask();
  const { read } = useSyncContext();
  const [categories] = useState(() => {
    const { category, clientSyncCounter } = read();
    return getSortedCategories({ categories: category.values(), clientSyncCounter }).categories;
  });

  // Otherwise, a window that was hidden before this frame would close as soon as it is shown again.
  const cancelClosing = useRef(() => {});
  useEffect(() => () => cancelClosing.current(), []);
  // Remove error toasts on unmount so that they don't appear the next time the window opens.
  useEffect(() => () => toasts.deleteAll(), [toasts]);

  const addTask = (task: SubmittedTask): boolean => {
    try {
      createTask(task);
    } catch (error) {
      VelmoErrorReporter.captureException(error);
      toasts.set(errorNotification());
      return false;
    }
    analytics?.track('task_added', {
      extra_str1: task.id,
      extra_str2: JSON.stringify({ type: 'user', component: 'os_taskbar', input_method: 'text' }),
    });
    cancelClosing.current = rafBatch(onClose);
    return true;
  };

  const defaultCategory = categories.find(({ isDefault }) => isDefault) ?? categories[0];
  if (!defaultCategory) return null;
  return (
    <main className="NewTaskWindowContent">
      <h1 className="u-visually-hidden">
        <FormattedMessage id="NewTaskModal.buttons.addTask" />
      </h1>
      <NewTaskWindowForm
        categories={categories}
        defaultCategoryId={defaultCategory.id}
        now={now}
        onAddTaskSubmit={addTask}
        onCancel={onClose}
      />
    </main>
  );
}
