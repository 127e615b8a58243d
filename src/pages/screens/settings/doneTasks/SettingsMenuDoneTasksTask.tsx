import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { TASK_ITEM_CHECKBOX_TYPE_RESTORE, TaskItemCheckbox } from '../../../kit/toggles/TaskItemCheckbox';
import './SettingsMenuDoneTasksTask.css';

interface SettingsMenuDoneTasksTaskProps {
  task: TaskRecord;
  /** Undefined if the task's list no longer exists. */
  listName: string | undefined;
  /** Rejects if the task couldn't be restored. */
  onRestoreTask: (taskId: string) => Promise<void>;
}

export function SettingsMenuDoneTasksTask({ task, listName, onRestoreTask }: SettingsMenuDoneTasksTaskProps) {
  const { formatMessage } = useI18n();
  const [isRestoring, setIsRestoring] = useState(false);
  const restore = () => {
    setIsRestoring(true);
    onRestoreTask(task.id).catch(() => setIsRestoring(false));
  };
  return (
    <div className="SettingsMenuDoneTasksTask">
      <TaskItemCheckbox
        type={TASK_ITEM_CHECKBOX_TYPE_RESTORE}
        aria-label={`${formatMessage('_.buttons.restore')}: ${task.title}`}
        checked={!isRestoring}
        disabled={isRestoring}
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
