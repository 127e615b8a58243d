/*
 * Offers the one-time reminder menu for a whole batch: the picked time becomes a single
 * TaskReminder, which is handed to the parent for all the tasks.
 */
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { createOneTimeReminder } from '../../../widgets/reminders/changeReminder';
import { OneTimeReminderMenu } from '../../../widgets/reminders/OneTimeReminderMenu';

interface TaskBatchToolbarReminderModalContentProps {
  now: number;
  changeBatchSelectionsReminders: (reminder: TaskReminder) => void;
  onCancel: () => void;
}

/** Picks a one-time reminder for all selected tasks. */
export function TaskBatchToolbarReminderModalContent({
  now,
  changeBatchSelectionsReminders,
  onCancel,
}: TaskBatchToolbarReminderModalContentProps) {
  const { formatMessage } = useI18n();
  // Picking a time doesn't call onCancel, so the parent's change callback has to close the dialog
  // as well.
  return (
    <OneTimeReminderMenu
      title={formatMessage('_.text.pickDate')}
      now={now}
      taskId=""
      onRemindAt={(time) => changeBatchSelectionsReminders(createOneTimeReminder(time))}
      onCancel={onCancel}
    />
  );
}
