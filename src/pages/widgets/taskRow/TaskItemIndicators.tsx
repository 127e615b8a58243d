/*
 * Shows the details below an unchecked task's title in two groups. The first holds the labels and
 * list name, the second the reminder and the sub-task and attachment counts. Each detail is read
 * from the store by the task's ids and left out when empty, but the groups themselves are always
 * rendered. The `theme` decides between dots and chips for labels and whether the attachment count
 * is written out.
 */
import { ListTree, Paperclip } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncTaskAttachmentsCount } from '../../data/attachments/useSyncTaskAttachmentsCount';
import { useSyncCategoryName } from '../../data/categories/useSyncCategoryName';
import { useSyncLabelsIds } from '../../data/labels/useSyncLabelsIds';
import { isAlarmOn } from '../../data/reminders/TaskReminder';
import { classNames } from '../../kit/utils/classNames';
import { useSyncTaskSubTasksCount } from '../subTasks/useSyncTaskSubTasksCount';
import { TaskItemIndicatorsReminder } from './TaskItemIndicatorsReminder';
import { TaskItemLables } from './TaskItemLables';
import './TaskItemIndicators.css';

interface TaskItemIndicatorsProps {
  /**
   * The row's title refers to this id as its description.
   */
  id?: string | undefined;
  task: TaskRecord;
  now: number;
  theme: 'default' | 'card';
  isCategoryNameVisible: boolean;
}

/** The labels, list name, reminder, and sub-task and attachment counts of an unchecked task. */
export function TaskItemIndicators({ id, task, now, theme, isCategoryNameVisible }: TaskItemIndicatorsProps) {
  const { formatMessage } = useI18n();
  // Resolves ids to label records. Deleted and unknown labels drop out, so the result can be empty
  // even if `task.labels` is not.
  const labels = useSyncLabelsIds(task.labels);
  // Hooks must run on every render, so a hidden list name is requested as `null` instead of
  // skipping the call.
  const categoryName = useSyncCategoryName(isCategoryNameVisible ? task.categoryId : null);
  const { checked, unchecked } = useSyncTaskSubTasksCount(task.id);
  // The total, shown after the completed count: 2 checked and 3 unchecked sub-tasks read "2/5". A
  // total of 0 hides the indicator, whereas "0/3" is shown.
  const subTasks = checked + unchecked;
  const attachments = useSyncTaskAttachmentsCount(task.id);
  // A card shows only the paperclip for attachments, while a row puts the number before it.
  const isCard = theme === 'card';
  return (
    <div id={id} className={classNames('TaskItemIndicators', isCard && 'TaskItemIndicators--themeCard')}>
      <span className="TaskItemIndicators__group">
        {labels.length > 0 && <TaskItemLables labels={labels} theme={theme} />}
        {categoryName && (
          <span className="TaskItemIndicators__category u-cut" data-private="lipsum">
            {categoryName}
          </span>
        )}
      </span>
      <span className="TaskItemIndicators__group TaskItemIndicators__group--keepsFirst">
        {isAlarmOn(task) && <TaskItemIndicatorsReminder reminder={task} now={now} theme={theme} />}
        {subTasks > 0 && (
          <span className="TaskItemIndicators__extra" title={formatMessage('_.tasks.subtasks')}>
            <ListTree className="u-small-icon" role="img" aria-label={formatMessage('_.tasks.subtasks')} />
            {`${checked}/${subTasks}`}
          </span>
        )}
        {attachments > 0 && (
          <span className="TaskItemIndicators__extra" title={formatMessage('_.attachments')}>
            {!isCard && attachments}
            <Paperclip className="u-small-icon" role="img" aria-label={formatMessage('_.attachments')} />
          </span>
        )}
      </span>
    </div>
  );
}
