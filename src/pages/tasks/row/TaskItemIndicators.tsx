/*
 * Draws a row's marks from the task itself and from values that hooks look up by its IDs, such as
 * the category's name and the numbers of subtasks and attachments. Each mark has its own condition
 * and is left out when it has nothing to show, so a plain task gives an empty `div`.
 */
import { ListTree, Paperclip } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncCategoryName } from '../../data/hooks/useSyncCategoryName';
import { useSyncTaskAttachmentsCount } from '../../data/hooks/useSyncTaskAttachmentsCount';
import { isAlarmOn } from '../../data/reminders/TaskReminder';
import { useSyncTaskSubTasksCount } from '../subTasks/useSyncTaskSubTasksCount';
import { TaskItemIndicatorsReminder } from './TaskItemIndicatorsReminder';
import { TaskItemLables } from './TaskItemLables';
import { useTaskLabels } from './useTaskLabels';
import './TaskItemIndicators.css';

interface TaskItemIndicatorsProps {
  task: TaskRecord;
  now: number;
  isCategoryNameVisible: boolean;
}

/** The small marks at the end of an open task's row. */
export function TaskItemIndicators({ task, now, isCategoryNameVisible }: TaskItemIndicatorsProps) {
  const { formatMessage } = useI18n();
  const labels = useTaskLabels(task.labels);
  // Hooks must run on every render, so the flag picks the argument here instead of skipping the
  // call.
  const categoryName = useSyncCategoryName(isCategoryNameVisible ? task.categoryId : null);
  const { checked, unchecked } = useSyncTaskSubTasksCount(task.id);
  // With 2 checked and 3 unchecked this is 5, and the mark reads 2/5. The `> 0` tests below keep
  // React from drawing a bare 0, which `subTasks && ...` would do.
  const subTasks = checked + unchecked;
  const attachments = useSyncTaskAttachmentsCount(task.id);
  return (
    <div className="TaskItemIndicators">
      {labels.length > 0 && <TaskItemLables labels={labels} />}
      {categoryName && (
        <span className="TaskItemIndicators__category u-cut" data-private="lipsum">
          {categoryName}
        </span>
      )}
      {isAlarmOn(task) && <TaskItemIndicatorsReminder reminder={task} now={now} />}
      {subTasks > 0 && (
        <span className="TaskItemIndicators__extra">
          <ListTree className="u-small-icon" role="img" aria-label={formatMessage('_.tasks.subtasks')} />
          {checked}/{subTasks}
        </span>
      )}
      {attachments > 0 && (
        <span className="TaskItemIndicators__extra">
          {attachments}
          <Paperclip className="u-small-icon" role="img" aria-label={formatMessage('_.attachments')} />
        </span>
      )}
    </div>
  );
}
