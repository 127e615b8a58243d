import type { CSSProperties } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncLabelsIds } from '../../../data/labels/useSyncLabelsIds';
import { TaskItemCheckbox } from '../../../kit/toggles/TaskItemCheckbox';
import { classNames } from '../../../kit/utils/classNames';
import { TaskItemLables } from '../../../widgets/taskRow/TaskItemLables';
import './TaskItemDragLayerContent.css';

/** Cards behind the first one. */
const MOST_COPIES = 5;

interface TaskItemDragLayerContentProps {
  task: TaskRecord;
  selectedCount: number;
  /** Steps down, so that the list or label under the pointer can be read. */
  isAside: boolean;
}

/** What hangs on the pointer: the task, with the others of its selection as a stack behind it. */
export function TaskItemDragLayerContent({ task, selectedCount, isAside }: TaskItemDragLayerContentProps) {
  const labels = useSyncLabelsIds(task.labels);
  const copies = Array.from({ length: Math.min(selectedCount - 1, MOST_COPIES) }, (_, index) => index + 1);
  return (
    <div className={classNames('TaskItemDragLayerContent', isAside && 'TaskItemDragLayerContent--isAside')}>
      {copies.toReversed().map((copy) => (
        <div
          key={copy}
          className="TaskItemDragLayerContent__copy"
          style={{ '--copy': copy } as CSSProperties}
        />
      ))}
      <div className="TaskItemDragLayerContent__item">
        <TaskItemCheckbox theme="secondary" checked={false} />
        <span className="TaskItemDragLayerContent__title u-cut" dir="auto" data-private="lipsum">
          {task.title}
        </span>
        <TaskItemLables labels={labels} />
      </div>
    </div>
  );
}
