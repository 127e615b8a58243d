/*
 * Renders a toolbar button with two roles: without a reminder it opens the picker dialog, and with
 * one it shows the date and removes it on click. Changing a reminder therefore means removing it
 * first. The value is held by the parent and changes only through `onChange`.
 */
import { AlarmClock, X } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { SmartTypeTool } from '../SmartTypeTool';
import { useToolDialog } from '../useToolDialog';
import { SmartTypeQuickAddReminderModal } from './SmartTypeQuickAddReminderModal';
import { useSmartTypeReminderText } from './useSmartTypeReminderText';

interface ReminderItemProps {
  taskId: string;
  reminder: TaskReminder | null;
  onChange: (reminder: TaskReminder | null) => void;
  onReturnFocus: () => void;
}

/** Picks a reminder for the next task, or removes the reminder if one is set. */
export function ReminderItem({ taskId, reminder, onChange, onReturnFocus }: ReminderItemProps) {
  const { formatMessage } = useI18n();
  const { open, dialog } = useToolDialog(onReturnFocus);
  // No dialog closes on this path, so the focus has to be returned explicitly for typing to go on.
  const remove = () => {
    onChange(null);
    onReturnFocus();
  };

  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={<AlarmClock className="u-small-icon" aria-hidden />}
        label={formatMessage('_.tasks.reminder')}
        value={useSmartTypeReminderText(reminder?.dueDate)}
        accessory={reminder && <X className="u-small-icon" aria-hidden />}
        title={reminder ? formatMessage('_.buttons.delete') : undefined}
        onClick={reminder ? remove : open}
      />
      <BackdropModal {...dialog}>
        <SmartTypeQuickAddReminderModal
          taskId={taskId}
          onCancel={dialog.onClose}
          onUpdate={(picked) => {
            // The reminder is handed over before the dialog closes. Cancelling only closes it and
            // leaves the value alone.
            onChange(picked);
            dialog.onClose();
          }}
        />
      </BackdropModal>
    </>
  );
}
