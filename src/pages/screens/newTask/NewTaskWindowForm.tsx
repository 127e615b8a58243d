/*
 * Holds the draft of a new task and hands it to `onAddTaskSubmit` at most once successfully. The
 * title, the note, the list picker and the reminder buttons all write to one `task` state through
 * `change`. Both a submit and the page being hidden end in `add`, which remembers success in a
 * ref, while a failed attempt leaves the form ready for another. Events that bubble up from the
 * pickers are filtered out, so keys pressed there neither submit nor cancel.
 */
import { ChevronDown, List } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, type SyntheticEvent, useId, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { useI18n } from '../../../i18n/useI18n';
import { TASK_NOTE_MAX_LENGTH, TASK_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { isTaskFieldValid } from '../../data/tasks/isTaskFieldValid';
import { ButtonsBar } from '../../kit/buttons/ButtonsBar';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { DynamicTextArea } from '../../kit/fields/DynamicTextArea';
import { usePageHide } from '../../kit/hooks/usePageHide';
import { classNames } from '../../kit/utils/classNames';
import { TaskCategoryPickerTooltip } from '../../widgets/moveToList/TaskCategoryPickerTooltip';
import { createNoReminder } from './createNoReminder';
import { NewTaskWindowReminders } from './NewTaskWindowReminders';
import './NewTaskWindowForm.css';

/**
 * The draft has this shape from the start, so the same object is passed on when submitting and
 * serves as the `reminder` of the reminder buttons.
 */
export interface SubmittedTask extends TaskReminder {
  id: string;
  title: string;
  note: string;
  categoryId: string;
}

interface NewTaskWindowFormProps {
  categories: readonly CategoryRecord[];
  defaultCategoryId: string;
  now: number;
  /** Returns false if no task was created, which allows submitting the form again. */
  onAddTaskSubmit: (task: SubmittedTask) => boolean;
  onCancel: () => void;
}

/** React also bubbles events to the form from the pickers, which are rendered in portals. */
const isFromForm = ({ currentTarget, target }: SyntheticEvent) => currentTarget.contains(target as Node);

export function NewTaskWindowForm({
  categories,
  defaultCategoryId,
  now,
  onAddTaskSubmit,
  onCancel,
}: NewTaskWindowFormProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // The initializer runs once per mount, so the id stays the same across retries after a failure.
  // The draft starts without an alert but with a due date: a window shown at 10:20 proposes 11:00.
  const [task, setTask] = useState<SubmittedTask>(() => ({
    id: createGlobalModelId(),
    title: '',
    note: '',
    categoryId: defaultCategoryId,
    ...createNoReminder(now),
  }));
  const [isCategoryPickerVisible, setIsCategoryPickerVisible] = useState(false);
  const categoryButton = useRef<HTMLButtonElement>(null);
  // A ref, because a second submit can come before the next render, when a state value would still
  // be false.
  const isAdded = useRef(false);
  const id = useId();

  // Merging into the latest state keeps two changes made before the same render from overwriting
  // each other.
  const change = (fields: Partial<SubmittedTask>) => setTask((last) => ({ ...last, ...fields }));
  const isValid = isTaskFieldValid('title', task.title) && isTaskFieldValid('note', task.note);

  // Uses the task of the current render. When `onAddTaskSubmit` returns false, `isAdded` stays
  // false and the next call tries again.
  const add = () => {
    if (isValid && !isAdded.current) isAdded.current = onAddTaskSubmit(task);
  };
  // Hiding the window unmounts the form and discards the task, but quitting and the end of the session must not.
  usePageHide(add);

  const submit = (event: FormEvent) => {
    // Has to come before the checks: without it, the browser would send the form and reload the
    // page even for a submit that is ignored below.
    event.preventDefault();
    // `add` checks the last two conditions as well, but without them here, a repeated submit would
    // find `isAdded` already true and report the reminder twice.
    if (!isFromForm(event) || !isValid || isAdded.current) return;
    add();
    // Nothing is reported if the creation failed or if the alert is still null, as
    // `createNoReminder` sets it.
    if (!isAdded.current || !task.alert) return;
    // The last value is the time from showing the window to the submit in whole seconds, so 12,900
    // ms count as 12.
    analytics?.track('added_time_reminder', {
      extra_str1: task.id,
      extra_str3: 'new_task',
      extra_double2: Math.floor((Date.now() - now) / 1000),
    });
  };

  const cancelOnEscape = (event: KeyboardEvent) => {
    // While an input method is composing text, Escape belongs to the composition and must not
    // discard the draft.
    if (event.key === 'Escape' && !event.nativeEvent.isComposing && isFromForm(event)) onCancel();
  };

  // Also serves as the accessible name, since the title field has no visible label.
  const placeholder = formatMessage('NewTaskModal.task.title.placeholder');
  return (
    <form className="NewTaskWindowForm" onSubmit={submit} onKeyDown={cancelOnEscape}>
      <div className="NewTaskWindowForm__fields">
        <DynamicTextArea
          className="NewTaskWindowForm__title"
          theme="MINIMAL"
          dir="auto"
          autoFocus
          isSingleLine
          maxLength={TASK_TITLE_MAX_LENGTH}
          placeholder={placeholder}
          aria-label={placeholder}
          value={task.title}
          onChange={(title) => change({ title })}
        />
        <label className="NewTaskWindowForm__label" htmlFor={`${id}note`}>
          {formatMessage('_.tasks.note')}
        </label>
        <DynamicTextArea
          textAreaId={`${id}note`}
          inputClassName="NewTaskWindowForm__note"
          dir="auto"
          maxLength={TASK_NOTE_MAX_LENGTH}
          placeholder={formatMessage('_.tasks.note.placeholder')}
          value={task.note}
          onChange={(note) => change({ note })}
        />
        <span className="NewTaskWindowForm__label" id={`${id}list`}>
          {formatMessage('NewTaskModal.title.categoryId')}
        </span>
        <fieldset className="NewTaskWindowForm__choices" aria-labelledby={`${id}list`}>
          <button
            ref={categoryButton}
            type="button"
            className={classNames(getButtonLook('soft'), 'NewTaskWindowForm__list')}
            aria-haspopup="dialog"
            onClick={() => setIsCategoryPickerVisible(true)}
          >
            <List aria-hidden />
            <span className="u-cut" dir="auto" data-private="lipsum">
              {categories.find((category) => category.id === task.categoryId)?.name}
            </span>
            <ChevronDown className="u-small-icon" aria-hidden />
          </button>
        </fieldset>
        <span className="NewTaskWindowForm__label" id={`${id}reminder`}>
          {formatMessage('NewTaskModal.title.alert')}
        </span>
        <fieldset className="NewTaskWindowForm__choices" aria-labelledby={`${id}reminder`}>
          <NewTaskWindowReminders taskId={task.id} reminder={task} now={now} onChange={change} />
        </fieldset>
      </div>
      <footer className="NewTaskWindowForm__footer">
        <ButtonsBar
          ids={['add']}
          submitId="add"
          disabledIds={isValid ? [] : ['add']}
          renderButton={() => formatMessage('NewTaskModal.buttons.addTask')}
        />
      </footer>
      <TaskCategoryPickerTooltip
        isVisible={isCategoryPickerVisible}
        fromRef={categoryButton}
        categories={categories}
        selectedCategoryId={task.categoryId}
        onUpdate={(category) => {
          // The picker stays mounted and is only hidden, so choosing a list has to hide it
          // explicitly. Cancelling hides it without changing the list.
          change({ categoryId: category.id });
          setIsCategoryPickerVisible(false);
        }}
        onCancel={() => setIsCategoryPickerVisible(false)}
      />
    </form>
  );
}
