/*
 * Opens the dialog that a request names for one task: reminder, lists, labels or archive
 * confirmation. The request arrives as a prop, and an effect turns each new object into one call
 * of open. Reminder and list dialogs are run by their own controls, while the other two depend on
 * the local shown state.
 */
import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncUpdateReminder } from '../../data/hooks/useSyncUpdateReminder';
import { useSyncUpdateTasks } from '../../data/hooks/useSyncUpdateTasks';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { ConfirmModal } from '../../kit/overlays/ConfirmModal';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskLabelsModal } from '../../labels/TaskLabelsModal';
import { useCategoryPickerModal } from '../../moveToList/useCategoryPickerModal';
import { InlineReminders, type InlineRemindersControls } from '../../reminders/InlineReminders';

/**
 * A new kind that is not handled by name in open lands in the shown state, and needs an element
 * below that compares with it.
 */
export type TaskItemDialog = 'reminder' | 'lists' | 'tags' | 'archive';

/** Each new object opens its dialog once. */
export interface TaskItemDialogRequest {
  readonly dialog: TaskItemDialog;
}

interface TaskItemDialogsProps {
  task: TaskRecord;
  request: TaskItemDialogRequest;
}

/** What the menu of a row leads to. */
export function TaskItemDialogs(props: TaskItemDialogsProps) {
  const updateReminder = useSyncUpdateReminder(props.task.id);
  return (
    <div hidden onPointerDown={preventParentDrag}>
      <InlineReminders task={props.task} onUpdate={updateReminder}>
        {(reminders) => <Dialogs {...props} reminders={reminders} />}
      </InlineReminders>
    </div>
  );
}

/**
 * A component of its own, because the reminder controls exist only inside the render function of
 * InlineReminders, and the effect that uses them needs a component to live in.
 */
function Dialogs({
  task,
  request,
  reminders,
}: TaskItemDialogsProps & { reminders: InlineRemindersControls }) {
  const updateTasks = useSyncUpdateTasks();
  const lists = useCategoryPickerModal({ task });
  // Holds 'tags' or 'archive' at most; undefined when neither is open.
  const [shown, setShown] = useState<TaskItemDialog>();
  const close = () => setShown(undefined);
  // Stable, so the effect below depends on the request alone. An unstable function would run it
  // after every render and bring back a dialog just closed.
  const open = useStableCallback(({ dialog }: TaskItemDialogRequest) => {
    if (dialog === 'lists') lists.open();
    else if (dialog !== 'reminder') setShown(dialog);
    else if (reminders.isRepeatReminder) reminders.setCustomRepeateReminder();
    else reminders.setCustomOneTimeReminder();
  });
  // Compared by identity: to open the same dialog again, the caller must pass a new object, even
  // with equal content.
  useEffect(() => open(request), [open, request]);
  // Accepting the archive question sets the status to DONE, the same one that the clear button of
  // a checked row sets.
  return (
    <>
      {lists.modal}
      <TaskLabelsModal task={task} isVisible={shown === 'tags'} onClose={close} />
      <ConfirmModal
        isVisible={shown === 'archive'}
        headerElement={<FormattedMessage id="TaskEditPaneHeader.archive-modal-title" />}
        mainElement={<FormattedMessage id="TaskEditPaneHeader.archive-modal-content" />}
        declineElement={<FormattedMessage id="_.buttons.cancel" />}
        acceptElement={<FormattedMessage id="_.buttons.yes" />}
        onDecline={close}
        onAccept={() => updateTasks([{ id: task.id, key: 'status', value: TaskStatus.DONE }])}
      />
    </>
  );
}
