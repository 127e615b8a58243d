/*
 * The form holds a draft task record, the chosen list and the labels in its own state, while the
 * title and the notes live in the parent and come in as props with change callbacks. An edit of
 * the reminder replaces the draft record and reports its due date, if it has one, to the parent.
 * The pickers share one state that says which of them is open. Saving gathers all of this into one
 * `createTask` call, hands the result to `onCreated` and then closes the form. Whether anything
 * differs from the initial state is computed on each render and passed to `DiscardConfirmation`.
 */
import { useAtomValue } from 'jotai';
import { Bell, Lock, Repeat } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TASK_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import { TaskRecord } from '../../../../model/records/TaskRecord';
import { categoryState } from '../../../data/categories/categoryState';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { useSyncUpdateLabels } from '../../../data/labels/useSyncUpdateLabels';
import { getMinimumCustomTimestamp } from '../../../data/reminders/oneTimeReminder';
import { setDateToDefaultTaskHour } from '../../../data/tasks/localDates';
import { useSyncCreateTask } from '../../../data/tasks/useSyncCreateTask';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { CardButton } from '../../../kit/buttons/tools/CardButton';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { DiscardConfirmation } from '../../../kit/modals/DiscardConfirmation';
import { TaskLabelsTooltip } from '../../labels/TaskLabelsTooltip';
import { TaskCategoryPickerTooltip } from '../../moveToList/TaskCategoryPickerTooltip';
import { changeReminder, createOneTimeReminder } from '../../reminders/changeReminder';
import { InlineReminders } from '../../reminders/InlineReminders';
import { TaskFields } from '../../taskPane/TaskFields';
import { CreateFormNotes } from './CreateFormNotes';
import { CreateFormPath } from './CreateFormPath';
import type { CreateFormProps } from './CreateFormProps';
import { CreateFormTitle } from './CreateFormTitle';
import './CreateForm.css';

interface TaskFlowProps extends CreateFormProps {
  /** In epoch milliseconds. */
  initialDueDate: number;
  /** Whether `initialDueDate` names a time, and not only a day. */
  hasTime: boolean;
  /**
   * Called for edits of the reminder, not for the initial date, even if `createInitialTask` had to
   * move that to a later time.
   */
  onDueDateChange: (dueDate: number) => void;
  /**
   * Gets the record that `createTask` returns, not the form's draft, and runs just before
   * `onClose`.
   */
  onCreated: (task: TaskRecord) => void;
}

/** A reminder can't be set for a time that has passed. */
function createInitialTask(initialDueDate: number, hasTime: boolean): TaskRecord {
  // A place that names only a day, as in a month view, gets the default hour of that day.
  const time = hasTime ? initialDueDate : setDateToDefaultTaskHour(initialDueDate);
  // The later of the two times wins. If the earliest allowed time is 14:05 and the chosen place is
  // 9:00 on the same day, the task is due at 14:05, while a place at 16:00 is kept.
  const dueDate = Math.max(getMinimumCustomTimestamp(Date.now()), time);
  return TaskRecord.create(createOneTimeReminder(dueDate));
}

/** Creates a personal task that is due at the chosen place in a calendar. */
export function TaskFlow({
  ref,
  summary,
  onSummaryChange,
  description,
  onDescriptionChange,
  renderContent,
  onClose,
  disabled = false,
  initialDueDate,
  hasTime,
  onDueDateChange,
  onCreated,
}: TaskFlowProps) {
  const { formatMessage } = useI18n();
  const createTask = useSyncCreateTask();
  const updateLabels = useSyncUpdateLabels();
  const { categories } = useSyncCategories();
  const defaultCategoryId = useAtomValue(categoryState.defaultCategory)?.id ?? null;
  // The initializer runs only on the first render, so a new `initialDueDate` from the parent
  // doesn't reset what the user has entered. The record also stays the same object, which
  // `isChanged` relies on.
  const [initialTask] = useState(() => createInitialTask(initialDueDate, hasTime));
  const [task, setTask] = useState(initialTask);
  const [chosenCategoryId, setChosenCategoryId] = useState<string | null>(null);
  const [labelIds, setLabelIds] = useState<readonly string[]>([]);
  // One state for all pickers means that at most one is open. 'path' and 'list' open the same
  // category picker and differ only in the button it is placed at.
  const [openPicker, setOpenPicker] = useState<'path' | 'list' | 'labels' | null>(null);
  // Setting state while rendering makes React render again before it shows anything, so no picker
  // appears in a disabled form. The check of `openPicker` ends this after one pass; without it the
  // form would render in a loop.
  if (disabled && openPicker) setOpenPicker(null);
  const closePicker = () => setOpenPicker(null);
  const path = useRef<HTMLButtonElement>(null);
  const reminderButton = useRef<HTMLButtonElement>(null);
  const listButton = useRef<HTMLButtonElement>(null);
  const labelsButton = useRef<HTMLButtonElement>(null);
  // A ref changes at once, while state would only change with the next render. A second submission
  // that arrives before then is thus ignored and can't create the task twice.
  const isCreated = useRef(false);

  // The chosen list may have been deleted meanwhile on another device.
  const category =
    categories.find(({ id }) => id === chosenCategoryId) ??
    categories.find(({ id }) => id === defaultCategoryId);
  // Blank text doesn't count as a change, nor does picking another list and then the default one
  // again. The task is compared by identity, so it counts as changed once `setTask` has stored
  // another record.
  const isChanged =
    summary.trim() !== '' ||
    description.trim() !== '' ||
    category?.id !== defaultCategoryId ||
    labelIds.length > 0 ||
    task !== initialTask;
  // Trimming only decides whether the title is blank. `save` passes the title on as it was typed.
  const canSave = !disabled && summary.trim() !== '';

  const save = (event: FormEvent) => {
    // Comes before the checks below, so that a submission that they turn down doesn't make the
    // browser load a page either.
    event.preventDefault();
    // React also bubbles the submissions of the pickers, which are rendered in portals.
    if (!event.currentTarget.contains(event.target as Node) || !canSave || isCreated.current) return;
    // The draft only serves to hold the reminder. Title, notes, list and labels are kept apart
    // from it and are added here.
    const { dueDate, alert, repeatingMethod } = task;
    const created = createTask({
      title: summary,
      note: description,
      categoryId: category?.id,
      labels: labelIds,
      dueDate,
      alert,
      repeatingMethod,
    });
    // Set after the call, so that the form can be submitted again if `createTask` throws.
    isCreated.current = true;
    onCreated(created.task);
    onClose();
  };

  return (
    <form className="CreateForm" onSubmit={save}>
      {category && (
        <CreateFormPath
          ref={path}
          icon={<Lock className="u-small-icon" aria-hidden />}
          text={[formatMessage('_.sidebar.title.my-lists'), category.name]}
          disabled={disabled}
          onClick={() => setOpenPicker('path')}
        />
      )}
      <CreateFormTitle
        value={summary}
        maxLength={TASK_TITLE_MAX_LENGTH}
        disabled={disabled}
        onChange={onSummaryChange}
      />
      {renderContent(
        <>
          <TaskFields
            reminderButton={
              <InlineReminders
                task={task}
                disabled={disabled}
                onUpdate={(reminder) => {
                  // `Object.assign` overwrites only the fields that the update contains; the
                  // others keep their last values.
                  setTask(changeReminder(task, (last) => Object.assign(last, reminder)));
                  // An update without a due date leaves the parent's date as it is.
                  if (reminder.dueDate) onDueDateChange(reminder.dueDate);
                }}
              >
                {({ reminderText, isRepeatReminder, setCustomOneTimeReminder }) => (
                  <CardButton
                    ref={reminderButton}
                    disabled={disabled}
                    icon={isRepeatReminder ? <Repeat aria-hidden /> : <Bell aria-hidden />}
                    onClick={() => setCustomOneTimeReminder({ fromRef: reminderButton })}
                  >
                    {reminderText}
                  </CardButton>
                )}
              </InlineReminders>
            }
            listName={category?.name}
            listButtonRef={listButton}
            onListClick={() => setOpenPicker('list')}
            labelIds={labelIds}
            labelsButtonRef={labelsButton}
            onLabelsClick={() => setOpenPicker('labels')}
            disabled={disabled}
          />
          <CreateFormNotes value={description} disabled={disabled} onChange={onDescriptionChange} />
          <footer className="CreateForm__footer u-sticky-buttons">
            <ButtonRounded submit size="medium" disabled={!canSave}>
              {formatMessage('_.buttons.save')}
            </ButtonRounded>
          </footer>
        </>,
      )}
      <TaskCategoryPickerTooltip
        isVisible={openPicker === 'path' || openPicker === 'list'}
        fromRef={openPicker === 'path' ? path : listButton}
        categories={categories}
        selectedCategoryId={category?.id}
        onUpdate={({ id }) => {
          // Only the id is kept. The category is looked up again on each render, so a new name
          // shows up and a deleted list gives way to the default one.
          setChosenCategoryId(id);
          closePicker();
        }}
        onCancel={closePicker}
      />
      <BackdropModal isVisible={openPicker === 'labels'} fromRef={labelsButton} onClose={closePicker}>
        <TaskLabelsTooltip
          taskLabelsIds={labelIds}
          updateTaskLabels={({ taskLabels, labelsUpdates }) => {
            // Changes to the labels themselves are passed on at once, even if the form is
            // discarded later. Which of them the task gets stays in the form until it is saved.
            updateLabels(labelsUpdates);
            setLabelIds(taskLabels);
          }}
          closeEditLabelsModal={closePicker}
        />
      </BackdropModal>
      <DiscardConfirmation ref={ref} isModified={isChanged} onClose={onClose} />
    </form>
  );
}
