/*
 * Lays out the fields of one task and connects them with their pickers and keyboard shortcuts.
 * Edits go to the store through hooks and come back through the task prop, so little state is kept
 * here. Refs carry the actions that props can't: shortcuts reach the title, the reminder and the
 * sub-tasks through their handles, and the pickers know the button they were opened from. The
 * shortcuts are mounted only while the task can be edited.
 */
import { memo, useLayoutEffect, useRef, useState } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCategoryName } from '../../data/categories/useSyncCategoryName';
import type { DynamicTextAreaHandle } from '../../kit/fields/DynamicTextArea';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { TaskAttachments } from '../attachments/TaskAttachments';
import { useSyncUpdateTaskLabels } from '../labels/useSyncUpdateTaskLabels';
import { useCategoryPickerModal } from '../moveToList/useCategoryPickerModal';
import type { InlineRemindersPanelHandle } from '../reminders/InlineRemindersPanel';
import { SubTaskGroup, type SubTaskGroupHandle } from '../subTasks/SubTaskGroup';
import { TaskEditPaneShortcuts } from './TaskEditPaneShortcuts';
import { TaskFields } from './TaskFields';
import { TaskNote } from './TaskNote';
import { TaskReminder } from './TaskReminder';
import { TaskTitle } from './TaskTitle';
import './TaskEditPaneDetails.css';

const labelsModule = new LazyModule(() => import('../labels/TaskLabelsModal'));

/**
 * The fields of a task, editable only while it is unchecked. Must be remounted when the task's ID changes.
 */
export const TaskEditPaneDetails = memo(function TaskEditPaneDetails({ task }: { task: TaskRecord }) {
  const { id } = task;
  // Completed and archived tasks are both locked, because the test is for UNCHECKED and not for a
  // particular other status.
  const disabled = task.status !== TaskStatus.UNCHECKED;
  const analytics = useAnalytics();
  const title = useRef<DynamicTextAreaHandle>(null);
  const reminder = useRef<InlineRemindersPanelHandle>(null);
  const subTasks = useRef<SubTaskGroupHandle>(null);
  const listButton = useRef<HTMLButtonElement>(null);
  // Points to whichever button currently opens the label picker, as that button changes with the
  // presence of chips.
  const labelsButton = useRef<HTMLButtonElement>(null);

  const categoryName = useSyncCategoryName(task.categoryId);
  const categoryPicker = useCategoryPickerModal({ task, fromRef: listButton });
  const [isLabelsPickerVisible, setIsLabelsPickerVisible] = useState(false);
  // The picker's code is requested when it is first opened, and nothing is rendered for it until
  // then.
  const labelsPicker = useLazyModule(labelsModule, isLabelsPickerVisible);
  const openLabelsPicker = () => {
    analytics?.track('task_screen_add_tag', { extra_str1: id, extra_str3: 'existing_task' });
    setIsLabelsPickerVisible(true);
  };
  const updateTaskLabels = useSyncUpdateTaskLabels();
  // A ref and not state, since setting it should not cause a render. The render comes from the
  // changed labels.
  const hasRemovedLabel = useRef(false);
  const removeLabel = (labelId: string) => {
    analytics?.track('task_screen_remove_tag', { extra_str1: id });
    // The update takes the complete list that remains and not the removed label: removing diy from
    // diy and gift passes just gift.
    const taskLabels = (task.labels ?? []).filter((other) => other !== labelId);
    updateTaskLabels({ taskId: id, taskLabels, labelsUpdates: [] });
    hasRemovedLabel.current = true;
  };
  // Has no dependency list, so it runs after every render, and the flag limits the focus change to
  // the one after a removal. As a layout effect, it moves the focus before the browser paints.
  useLayoutEffect(() => {
    // The remove button had the focus. After the last label's, another button opens the picker.
    if (hasRemovedLabel.current) labelsButton.current?.focus();
    hasRemovedLabel.current = false;
  });

  const editTitle = () => {
    const field = title.current?.visibleInput;
    // If the title already has the focus, the caret stays where the user put it.
    if (!field || field === document.activeElement) return;
    field.focus();
    // Equal start and end make an empty selection, which places the caret after the last
    // character.
    field.setSelectionRange(field.value.length, field.value.length);
  };

  return (
    <div className="TaskEditPaneDetails">
      <TaskTitle
        titleRef={title}
        id={id}
        title={task.title}
        updateTime={task.titleUpdateTime}
        disabled={disabled}
      />
      <TaskFields
        reminderButton={<TaskReminder task={task} disabled={disabled} reminderRef={reminder} />}
        listName={categoryName}
        listButtonRef={listButton}
        onListClick={categoryPicker.open}
        labelIds={task.labels}
        labelsButtonRef={labelsButton}
        onLabelsClick={openLabelsPicker}
        onDeleteLabelClick={removeLabel}
        disabled={disabled}
      />
      <TaskNote id={id} note={task.note} updateTime={task.noteUpdateTime} disabled={disabled} />
      <SubTaskGroup ref={subTasks} task={task} disabled={disabled} />
      <TaskAttachments id={id} disabled={disabled} />

      {categoryPicker.modal}
      {labelsPicker && (
        <labelsPicker.TaskLabelsModal
          task={task}
          fromRef={labelsButton}
          isVisible={isLabelsPickerVisible && !disabled}
          onClose={() => setIsLabelsPickerVisible(false)}
        />
      )}
      {!disabled && (
        <TaskEditPaneShortcuts
          onEditTitle={editTitle}
          onChangeCategory={categoryPicker.open}
          onAddLabel={openLabelsPicker}
          onAddReminder={() => reminder.current?.setCustomOneTimeReminder()}
          onAddSubTask={() => subTasks.current?.createNewSubTask()}
        />
      )}
    </div>
  );
});
