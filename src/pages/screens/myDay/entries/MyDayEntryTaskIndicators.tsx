/*
 * Renders the strip of marks below a task's title: its reminder, attachments and sub-task
 * progress, with its labels shown as tags. The counts come from hooks keyed by the task's id, and
 * a count of zero leaves its mark out.
 */
import { ListTree, Paperclip } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncTaskAttachmentsCount } from '../../../data/attachments/useSyncTaskAttachmentsCount';
import { useSyncLabelsIds } from '../../../data/labels/useSyncLabelsIds';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useSyncTaskSubTasksCount } from '../../../widgets/subTasks/useSyncTaskSubTasksCount';
import { TaskItemIndicatorsReminder } from '../../../widgets/taskRow/TaskItemIndicatorsReminder';
import { MyDayEntryIndicator, MyDayEntryIndicators } from './MyDayEntryIndicators';

export function MyDayEntryTaskIndicators({ task }: { task: TaskRecord }) {
  const { formatMessage } = useI18n();
  const now = useNow2();
  const labels = useSyncLabelsIds(task.labels);
  const attachments = useSyncTaskAttachmentsCount(task.id);
  const { checked, unchecked } = useSyncTaskSubTasksCount(task.id);
  // The total includes finished sub-tasks: 2 checked and 3 unchecked give 5, shown as "2/5". The
  // mark stays when all are checked.
  const subTasks = checked + unchecked;
  // The task itself is passed as the reminder, and this mark is rendered without a condition here.
  return (
    <MyDayEntryIndicators tags={labels}>
      <TaskItemIndicatorsReminder reminder={task} now={now} theme="card" />
      {attachments > 0 && <MyDayEntryIndicator Icon={Paperclip} label={formatMessage('_.attachments')} />}
      {subTasks > 0 && (
        <MyDayEntryIndicator Icon={ListTree} label={formatMessage('_.tasks.subtasks')}>
          {`${checked}/${subTasks}`}
        </MyDayEntryIndicator>
      )}
    </MyDayEntryIndicators>
  );
}
