/*
 * Puts a compact card's breadcrumbs, reminder, icons and label dots on one line. The breadcrumbs
 * and reminder come first, outside the `IndicatorTray`, and the tray holds the rest as separate
 * items with icons before labels. Sub-tasks and attachments appear without numbers, and their
 * names are in tooltips.
 */
import { ListTree, Paperclip } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncTaskAttachmentsCount } from '../../data/attachments/useSyncTaskAttachmentsCount';
import { useSyncLabelsIds } from '../../data/labels/useSyncLabelsIds';
import { isAlarmOn } from '../../data/reminders/TaskReminder';
import { IndicatorTray } from '../../kit/indicators/IndicatorTray';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { useSyncTaskSubTasksCount } from '../subTasks/useSyncTaskSubTasksCount';
import { TaskItemIndicatorsReminder } from './TaskItemIndicatorsReminder';
import { TaskItemLables } from './TaskItemLables';
import './TaskItemIndicatorsCompact.css';

/**
 * Passed as the tray item's `width` for labels. The icons do not set a width of their own.
 */
const LABEL_WIDTH = 20;

interface TaskItemIndicatorsCompactProps {
  id?: string | undefined;
  task: TaskRecord;
  now: number;
  /**
   * Built by the row and placed here as is. It may be empty.
   */
  breadcrumbs: ReactNode;
}

/** The indicators of a compact card, on a single line. */
export function TaskItemIndicatorsCompact({ id, task, now, breadcrumbs }: TaskItemIndicatorsCompactProps) {
  const { formatMessage } = useI18n();
  // Every label becomes its own tray item with a one-element list, so the limit of five dots in
  // `TaskItemLables` does not apply: six labels give six items. `hasTitles` is off because the
  // tooltip already shows the name.
  const labels = useSyncLabelsIds(task.labels);
  // Only whether the sum is above 0 matters here, so a task whose sub-tasks are all completed
  // keeps its icon.
  const { checked, unchecked } = useSyncTaskSubTasksCount(task.id);
  const attachments = useSyncTaskAttachmentsCount(task.id);
  // The name serves as tooltip, accessible label and React key, so the entries need different
  // names. An absent indicator adds nothing to the array, and the tray is left out if there are no
  // labels either.
  const icons = [
    ...(checked + unchecked > 0 ? [{ Icon: ListTree, name: formatMessage('_.tasks.subtasks') }] : []),
    ...(attachments > 0 ? [{ Icon: Paperclip, name: formatMessage('_.attachments') }] : []),
  ];
  return (
    <div id={id} className="TaskItemIndicatorsCompact">
      {breadcrumbs}
      {isAlarmOn(task) && <TaskItemIndicatorsReminder reminder={task} now={now} theme="card" />}
      {icons.length + labels.length > 0 && (
        <IndicatorTray>
          {icons.map(({ Icon, name }) => (
            <IndicatorTray.Item key={name}>
              <TooltipSmallInfo text={name} className="TaskItemIndicatorsCompact__item">
                <Icon className="u-small-icon" role="img" aria-label={name} />
              </TooltipSmallInfo>
            </IndicatorTray.Item>
          ))}
          {labels.map((label) => (
            <IndicatorTray.Item key={label.id} width={LABEL_WIDTH}>
              <TooltipSmallInfo text={label.name} className="TaskItemIndicatorsCompact__item">
                <TaskItemLables labels={[label]} hasTitles={false} />
              </TooltipSmallInfo>
            </IndicatorTray.Item>
          ))}
        </IndicatorTray>
      )}
    </div>
  );
}
