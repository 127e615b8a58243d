/*
 * Draws one task as a row with checkbox, title and either indicators or, once checked, a button
 * that clears it. A press on the row goes through select to onSelect; the two controls report a
 * new status through onStatusChange. The row changes nothing itself: task, selection and mode come
 * from the props, and each action is tracked before its callback runs.
 */
import { X } from 'lucide-react';
import type { MouseEvent } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../auth/AnalyticsProvider';
import { classNames } from '../../kit/fields/classNames';
import { TaskItemCheckbox } from '../../kit/media/TaskItemCheckbox';
import { ButtonInlineText } from '../../kit/menus/ButtonInlineText';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import type { TaskStatusChange } from '../drag/taskDropTarget';
import { TaskItemIndicators } from './TaskItemIndicators';
import './TaskItem.css';

const COMPONENT = 'tasks_tab';

export interface TaskItemProps {
  task: TaskRecord;
  now: number;
  /**
   * Locks the checkbox and the clear button, leaving the press on the row as the one action.
   */
  isBatchMode: boolean;
  /** Opened, or part of the selection. */
  isSelected: boolean;
  isCategoryNameVisible: boolean;
  /**
   * Called alike in and out of batch mode; what a selection means is up to the caller.
   */
  onSelect: (taskId: string) => void;
  onStatusChange: TaskStatusChange;
}

/** What the row of a task shows and does. */
export function TaskItem({
  task,
  now,
  isBatchMode,
  isSelected,
  isCategoryNameVisible,
  onSelect,
  onStatusChange,
}: TaskItemProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { id, title, status } = task;
  const isChecked = status === TaskStatus.CHECKED;
  // Only a checked task in batch mode is disabled. Outside batch mode a checked task can still be
  // opened.
  const isEnabled = !isBatchMode || !isChecked;

  const select = () => {
    // The disabled title button is not enough, because the handler sits on the whole row and its
    // other parts still take clicks.
    if (!isEnabled) return;
    analytics?.track('task_tapped', { extra_str1: id, extra_str2: COMPONENT });
    onSelect(id);
  };
  const check = (next: boolean) => {
    analytics?.track(next ? 'checked_task' : 'unchecked_task', {
      extra_str1: id,
      extra_str2: JSON.stringify({ component: COMPONENT, method: 'checkbox' }),
    });
    onStatusChange(id, next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED);
  };
  const clear = (event: MouseEvent) => {
    // Otherwise the click would bubble to the row and select the task that is being cleared.
    event.stopPropagation();
    analytics?.track('completed_task', { extra_str1: id });
    // The button exists for checked tasks only, so within this row a task gets from UNCHECKED to
    // DONE by way of CHECKED.
    onStatusChange(id, TaskStatus.DONE);
  };

  // The title button has no click handler of its own: a click, also one made with Enter or Space,
  // bubbles to the row. A second handler there would select twice. The data-row-focus attribute is
  // what useRowFocus looks for when it moves the focus to a row, so it belongs on the element that
  // takes the keys.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the title is the button; the row only makes it larger.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title takes the keys.
    <div
      className={classNames(
        'TaskItem',
        isChecked && 'TaskItem--isChecked',
        isSelected && 'TaskItem--isSelected',
        !isEnabled && 'TaskItem--isDisabled',
      )}
      onClick={select}
    >
      <span className="TaskItem__control" onPointerDown={preventParentDrag}>
        <TaskItemCheckbox theme="secondary" checked={isChecked} disabled={isBatchMode} onClick={check} />
      </span>
      <button
        type="button"
        className="TaskItem__title u-cut"
        dir="auto"
        data-private="lipsum"
        data-row-focus
        disabled={!isEnabled}
        aria-pressed={isBatchMode ? isSelected : undefined}
        aria-current={(!isBatchMode && isSelected) || undefined}
      >
        {title}
      </button>
      {!isChecked && (
        <TaskItemIndicators task={task} now={now} isCategoryNameVisible={isCategoryNameVisible} />
      )}
      {isChecked && (
        <span className="TaskItem__control" onPointerDown={preventParentDrag}>
          <ButtonInlineText
            theme="secondary"
            disabled={isBatchMode}
            aria-label={formatMessage('_.buttons.delete')}
            onClickNative={clear}
          >
            <X aria-hidden />
          </ButtonInlineText>
        </span>
      )}
    </div>
  );
}
