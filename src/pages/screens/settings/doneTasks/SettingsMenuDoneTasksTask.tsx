/*
 * Renders an archived task as a row with a checkbox that restores it. A click first marks the row
 * as restoring, then moves the focus to a neighbouring row if needed, and only then calls the
 * parent.
 */
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import {
  TASK_ITEM_CHECKBOX_TYPE_RESTORE,
  TaskItemCheckbox,
} from '../../../widgets/checkbox/TaskItemCheckbox';
import './SettingsMenuDoneTasksTask.css';

interface SettingsMenuDoneTasksTaskProps {
  task: TaskRecord;
  /** Undefined if the task's list no longer exists. */
  listName: string | undefined;
  /** Rejects if the task couldn't be restored. */
  onRestoreTask: (taskId: string) => Promise<void>;
}

/** The settings menu closes when the focus leaves it, which removing the focused checkbox would cause. */
function focusNextTask(row: HTMLElement): void {
  const menu = row.closest<HTMLElement>('[role="dialog"]');
  const checkboxes = [...(menu?.querySelectorAll<HTMLElement>('[role="checkbox"]') ?? [])];
  const index = checkboxes.findIndex((checkbox) => row.contains(checkbox));
  // Of three rows, the first hands the focus to the second, and the last, having no next one, also
  // to the second. A single row leaves it to the dialog itself.
  (checkboxes[index + 1] ?? checkboxes[index - 1] ?? menu)?.focus();
}

export function SettingsMenuDoneTasksTask({ task, listName, onRestoreTask }: SettingsMenuDoneTasksTaskProps) {
  const { formatMessage } = useI18n();
  const row = useRef<HTMLDivElement>(null);
  const [isRestoring, setIsRestoring] = useState(false);
  const restore = () => {
    // Ignores further clicks while a request is running, so a task isn't restored twice.
    if (isRestoring) return;
    setIsRestoring(true);
    // Moves the focus only if it is inside this row, so as not to take it from another element
    // such as the search field.
    if (row.current?.contains(document.activeElement)) focusNextTask(row.current);
    // After a success the flag stays set, so the row can't be used again before the list drops it.
    // A failure checks the box again and allows another attempt.
    onRestoreTask(task.id).catch(() => setIsRestoring(false));
  };
  return (
    <div ref={row} className="SettingsMenuDoneTasksTask">
      <TaskItemCheckbox
        type={TASK_ITEM_CHECKBOX_TYPE_RESTORE}
        aria-label={`${formatMessage('_.buttons.restore')}: ${task.title}`}
        checked={!isRestoring}
        onClick={restore}
      />
      <div className="SettingsMenuDoneTasksTask__text" data-private="lipsum">
        <div className="u-cut" dir="auto" title={task.title}>
          {task.title}
        </div>
        {listName && (
          <small className="u-cut" dir="auto">
            {listName}
          </small>
        )}
      </div>
    </div>
  );
}
