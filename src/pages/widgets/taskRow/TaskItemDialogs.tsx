/*
 * Hosts the dialogs a row's menu can open and shows the one named by the latest `request`.
 * `InlineReminders` supplies the reminder controls to `Dialogs`, where an effect turns each new
 * request into an open call. The list picker and reminder dialogs are opened through their own
 * controls, whereas the label and archive modals depend on the `shown` state.
 */
import { useEffect, useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncUpdateReminder } from '../../data/reminders/useSyncUpdateReminder';
import { useSyncUpdateTasks } from '../../data/tasks/useSyncUpdateTasks';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskLabelsModal } from '../labels/TaskLabelsModal';
import { useCategoryPickerModal } from '../moveToList/useCategoryPickerModal';
import { InlineReminders, type InlineRemindersControls } from '../reminders/InlineReminders';
import { ArchiveTaskModal } from '../taskPane/ArchiveTaskModal';

export type TaskItemDialog = 'reminder' | 'lists' | 'tags' | 'archive';

/** Requests are compared by identity: passing a new object opens the dialog again. */
export interface TaskItemDialogRequest {
  readonly dialog: TaskItemDialog;
}

interface TaskItemDialogsProps {
  task: TaskRecord;
  request: TaskItemDialogRequest;
}

/** The dialogs that a task row's menu opens. */
export function TaskItemDialogs(props: TaskItemDialogsProps) {
  // Bound to the task's id, so a changed reminder is saved to this task.
  const updateReminder = useSyncUpdateReminder(props.task.id);
  return (
    <div hidden onPointerDown={preventParentDrag}>
      <InlineReminders task={props.task} onUpdate={updateReminder}>
        {(reminders) => <Dialogs {...props} reminders={reminders} />}
      </InlineReminders>
    </div>
  );
}

function Dialogs({
  task,
  request,
  reminders,
}: TaskItemDialogsProps & { reminders: InlineRemindersControls }) {
  const updateTasks = useSyncUpdateTasks();
  const lists = useCategoryPickerModal({ task });
  // Only ever holds `tags` or `archive`, because the other two dialogs do not use it.
  const [shown, setShown] = useState<TaskItemDialog>();
  const close = () => setShown(undefined);
  // The callback keeps its identity while `lists` and `reminders` may change between renders. With
  // a plain function, the effect below would run after every render and reopen a dialog the user
  // had closed.
  const open = useStableCallback(({ dialog }: TaskItemDialogRequest) => {
    if (dialog === 'lists') lists.open();
    else if (dialog !== 'reminder') setShown(dialog);
    else if (reminders.isRepeatReminder) reminders.setCustomRepeateReminder();
    else reminders.setCustomOneTimeReminder();
  });
  // Also runs on mount, which covers a request made before this module had loaded. Choosing
  // `tags`, closing it and choosing `tags` again works because the second request is a new object.
  useEffect(() => open(request), [open, request]);
  return (
    <>
      {lists.modal}
      <TaskLabelsModal task={task} isVisible={shown === 'tags'} onClose={close} />
      <ArchiveTaskModal
        isVisible={shown === 'archive'}
        onDecline={close}
        onAccept={() => updateTasks([{ id: task.id, key: 'status', value: TaskStatus.DONE }])}
      />
    </>
  );
}
