import { useI18n } from '../../../i18n/useI18n';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { setOneTimeReminder } from '../../data/reminders/oneTimeReminder';
import { changeReminder } from './changeReminder';
import { OneTimeReminderMenu } from './OneTimeReminderMenu';

interface InlineRemindersPickDateMenuProps {
  task: TaskRecord;
  now: number;
  onUpdate: (task: TaskRecord) => void;
  onDelete: () => void;
  onOpenRecurringReminder: (pickedTime: number | undefined) => void;
  isExistingReminder: boolean;
  isExistingRepeatReminder: boolean;
}

/** Sets a one-time reminder on an existing task. */
export function InlineRemindersPickDateMenu({
  task,
  now,
  onUpdate,
  onDelete,
  onOpenRecurringReminder,
  isExistingReminder,
  isExistingRepeatReminder,
}: InlineRemindersPickDateMenuProps) {
  const { formatMessage } = useI18n();
  return (
    <OneTimeReminderMenu
      title={formatMessage('_.tasks.reminder')}
      now={now}
      // Without a reminder, nobody has chosen the hour of a due date that has passed.
      initialTime={isExistingReminder || (task.dueDate ?? 0) > now ? task.dueDate : null}
      taskId={task.id}
      onRemindAt={(time) => onUpdate(changeReminder(task, (reminder) => setOneTimeReminder(reminder, time)))}
      // Otherwise, the task would stop repeating although the user has changed nothing.
      onConfirmUnchanged={isExistingRepeatReminder ? () => onUpdate(task) : undefined}
      onDelete={isExistingReminder ? onDelete : undefined}
      onOpenRecurringReminder={onOpenRecurringReminder}
    />
  );
}
