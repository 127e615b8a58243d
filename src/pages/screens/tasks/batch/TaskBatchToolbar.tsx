/*
 * Renders the toolbar for the selected tasks and the dialogs that its buttons open. A single state
 * value names the open dialog, so two can't be open at once, and each button's ref ties its dialog
 * to it. A choice made in a dialog first closes it and then goes out through a callback from the
 * props. My Day is the exception: it is toggled here directly, followed by a toast. The task
 * records are read only to pick the check icon and to leave out tasks that are no longer visible.
 */
import { AlarmClock, Circle, CircleCheck, Hash, List, Sunset, Trash2 } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { useMyDayToggle } from '../../../data/myDay/useMyDayToggle';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { useSyncAllTasks } from '../../../data/tasks/useSyncAllTasks';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { MiniToastNotificationTheme } from '../../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import type { TaskLabelsResult } from '../../../widgets/labels/TaskLabelsTooltipContent';
import { MyDayIcon } from '../../../widgets/myDay/MyDayIcon';
import { BatchToolbar, BatchToolbarButton } from '../../../widgets/viewLayout/BatchToolbar';
import { TaskBatchToolbarCategoryModalContent } from './TaskBatchToolbarCategoryModalContent';
import { TaskBatchToolbarConfirmRemoveTasks } from './TaskBatchToolbarConfirmRemoveTasks';
import { TaskBatchToolbarLabelModal } from './TaskBatchToolbarLabelModal';
import { TaskBatchToolbarReminderModalContent } from './TaskBatchToolbarReminderModalContent';

const TOOLTIP_DELAY = 600;

/**
 * Also the keys of the button refs below. A new dialog needs a name here, a ref, a button and its
 * content.
 */
type Dialog = 'reminder' | 'remove' | 'category' | 'labels';

export interface TaskBatchToolbarProps {
  /**
   * Task ids. An id may outlive its task, so a lookup in the store can come back empty.
   */
  batchSelections: ReadonlySet<string>;
  now: number;
  /**
   * Like the other change callbacks, this gets only the new value and no ids, so whoever supplies
   * it must know the selection.
   */
  changeBatchSelectionsStatus: (status: TaskStatus) => void;
  changeBatchSelectionsReminders: (reminder: TaskReminder) => void;
  changeBatchSelectionsCategory: (categoryId: string) => void;
  changeBatchSelectionsLabels: (labels: TaskLabelsResult) => void;
  onDismiss: () => void;
}

/** Shows the number of selected tasks and the actions that apply to all of them. */
export function TaskBatchToolbar({
  batchSelections,
  now,
  changeBatchSelectionsStatus,
  changeBatchSelectionsReminders,
  changeBatchSelectionsCategory,
  changeBatchSelectionsLabels,
  onDismiss,
}: TaskBatchToolbarProps) {
  const { formatMessage } = useI18n();
  const { syncTasks: tasks } = useSyncAllTasks();
  const count = batchSelections.size;
  // Decides only which icon is shown. `every` is true for an empty set, hence the check of the
  // count. A selected id without a task counts as not checked.
  const areAllChecked =
    count > 0 && [...batchSelections].every((id) => tasks.get(id)?.status === TaskStatus.CHECKED);

  const toasts = useMiniToastNotifications();
  // A selected task may have been archived on another device in the meantime.
  const visibleIds = [...batchSelections].filter((id) => {
    // Tasks dropped here still count in the title: with three selected and one no longer visible,
    // the title says 3 while My Day gets two ids.
    const task = tasks.get(id);
    return task && isTaskVisibleInGroup(task);
  });
  const myDay = useMyDayToggle(visibleIds, MyDayReferencedObjectType.VELMO_TASK, 'multiselection');
  // Names what a click will do, not the present state: tasks already in My Day get the text for
  // removing them.
  const myDayText = formatMessage(
    myDay.isInMyDay
      ? 'CardMultiselectionToolbar.pop-over.myday-remove'
      : 'CardMultiselectionToolbar.pop-over.myday',
  );
  const toggleMyDay = () => {
    ignoreDoubleClick();
    myDay.toggle();
    // isInMyDay still has its value from before the toggle, so true means that the tasks have just
    // been removed. The toast offers no action, which is why its action members are empty.
    toasts.set({
      id: 'TaskBatchToolbar.myDay',
      theme: MiniToastNotificationTheme.ACTION,
      message: formatMessage(
        myDay.isInMyDay
          ? 'CardMultiselectionToolbar.removedFromMyDay'
          : 'CardMultiselectionToolbar.addedToMyDay',
      ),
      autoDismiss: true,
      actionsId: [],
      renderButton: () => null,
      onActionClick: () => {},
    });
  };

  // Keyed by dialog name, so that renderDialogButton can attach the ref that the matching dialog
  // receives as fromRef.
  const buttons = {
    reminder: useRef<HTMLButtonElement>(null),
    remove: useRef<HTMLButtonElement>(null),
    category: useRef<HTMLButtonElement>(null),
    labels: useRef<HTMLButtonElement>(null),
  };
  const [dialog, setDialog] = useState<Dialog | null>(null);

  const close = () => setDialog(null);
  // Wraps a change callback so that the dialog closes first. For example, picking the list "house"
  // sets the dialog to null and then calls changeBatchSelectionsCategory with "house". The comma
  // in the type parameter keeps TSX from reading it as a tag.
  const closeAnd =
    <Value,>(change: (value: Value) => void) =>
    (value: Value) => {
      close();
      change(value);
    };
  // A click on the button of the open dialog closes it, and a click on another button switches to
  // that one. The tooltip repeats the accessible label unless given: the remove button is labelled
  // with the "remove" text but shows the "delete" text.
  const renderDialogButton = (name: Dialog, icon: ReactNode, label: MessageId, tooltip = label) => (
    <BatchToolbarButton
      ref={buttons[name]}
      text={formatMessage(tooltip)}
      aria-label={formatMessage(label)}
      aria-expanded={dialog === name}
      disabled={count === 0}
      onClick={() => setDialog(dialog === name ? null : name)}
    >
      {icon}
    </BatchToolbarButton>
  );
  const checkText = formatMessage('CardMultiselectionToolbar.pop-over.check');

  // The reminder and label contents are wrapped in a BackdropModal here, whereas the list menu and
  // the confirmation bring their own overlay and so take isVisible and fromRef themselves.
  // Removing tasks is a status change to DONE, sent only once the user has confirmed.
  return (
    <>
      <BatchToolbar
        count={count}
        title={formatMessage(
          count === 1 ? 'TaskBatchToolbar.selection-title.one' : 'TaskBatchToolbar.selection-title.other',
        )}
        isDialogOpen={dialog !== null}
        tooltipDelay={TOOLTIP_DELAY}
        onDismiss={onDismiss}
      >
        <BatchToolbarButton
          text={checkText}
          disabled={count === 0}
          onClick={() => changeBatchSelectionsStatus(TaskStatus.CHECKED)}
        >
          {areAllChecked ? <Circle aria-hidden /> : <CircleCheck aria-hidden />}
        </BatchToolbarButton>
        {renderDialogButton('reminder', <AlarmClock aria-hidden />, 'TaskBatchToolbar.pop-over.reminder')}
        {renderDialogButton('category', <List aria-hidden />, 'TaskBatchToolbar.pop-over.category')}
        {renderDialogButton('labels', <Hash aria-hidden />, 'TaskBatchToolbar.pop-over.label')}
        <BatchToolbarButton text={myDayText} disabled={visibleIds.length === 0} onClick={toggleMyDay}>
          {myDay.isInMyDay ? <Sunset aria-hidden /> : <MyDayIcon />}
        </BatchToolbarButton>
        {renderDialogButton('remove', <Trash2 aria-hidden />, '_.buttons.remove', '_.buttons.delete')}
      </BatchToolbar>

      <BackdropModal isVisible={dialog === 'reminder'} fromRef={buttons.reminder} onClose={close}>
        <TaskBatchToolbarReminderModalContent
          now={now}
          changeBatchSelectionsReminders={closeAnd(changeBatchSelectionsReminders)}
          onCancel={close}
        />
      </BackdropModal>
      <TaskBatchToolbarCategoryModalContent
        isVisible={dialog === 'category'}
        fromRef={buttons.category}
        onCategoryPick={closeAnd(changeBatchSelectionsCategory)}
        onClose={close}
      />
      <BackdropModal isVisible={dialog === 'labels'} fromRef={buttons.labels} onClose={close}>
        <TaskBatchToolbarLabelModal
          batchSelections={batchSelections}
          onSaveClick={closeAnd(changeBatchSelectionsLabels)}
          onCancelClick={close}
        />
      </BackdropModal>
      <TaskBatchToolbarConfirmRemoveTasks
        isVisible={dialog === 'remove'}
        fromRef={buttons.remove}
        tasksCount={count}
        onCancel={close}
        onConfirm={() => closeAnd(changeBatchSelectionsStatus)(TaskStatus.DONE)}
      />
    </>
  );
}
