import type { CSSProperties } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { useSyncLabelsIds } from '../../../data/labels/useSyncLabelsIds';
import { classNames } from '../../../kit/utils/classNames';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { TaskItemLables } from '../../../widgets/taskRow/TaskItemLables';
import './TaskItemDragLayerContent.css';

/** The largest number of cards stacked behind the dragged task. */
const MAX_COPIES = 5;

interface TaskItemDragLayerContentProps {
  task: TaskRecord;
  selectedCount: number;
  /** Shifts the preview down, so that the list or label under the pointer stays readable. */
  isShifted: boolean;
}

/** The drag preview: the dragged task, with the other selected tasks shown as a stack behind it. */
export function TaskItemDragLayerContent({ task, selectedCount, isShifted }: TaskItemDragLayerContentProps) {
  const labels = useSyncLabelsIds(task.labels);
  const copies = Array.from({ length: Math.min(selectedCount - 1, MAX_COPIES) }, (_, index) => index + 1);
  return (
    <div className={classNames('TaskItemDragLayerContent', isShifted && 'TaskItemDragLayerContent--isAside')}>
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
