import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { UserSearchCategory } from '../../data/search/UserSearchDocument';
import { useSearchHighlight } from '../../data/search/useSearchHighlight';
import { BaseCard, type BaseCardHandle } from '../../kit/layout/BaseCard';
import { ScrollView } from '../../kit/scroll/ScrollView';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../kit/utils/dragDefaults';
import type { ChangeTaskStatus } from '../subTasks/useChangeTaskStatus';
import { TaskEditPaneDetails } from './TaskEditPaneDetails';
import { TaskEditPaneHeader } from './TaskEditPaneHeader';
import './TaskEditPane.css';

export interface TaskEditPaneProps {
  task: TaskRecord;
  onTaskStatusChange: ChangeTaskStatus;
  /** If set, the pane shows a close button. */
  onClose?: (() => void) | undefined;
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
}

/** Shows and edits all details of a task. The pane fills its container. */
export function TaskEditPane({ task, onTaskStatusChange, onClose, ...cardProps }: TaskEditPaneProps) {
  const { formatMessage } = useI18n();
  const card = useRef<BaseCardHandle>(null);
  useSearchHighlight(UserSearchCategory.TASK, task.id, () => card.current?.blip());
  return (
    <section className="TaskEditPane" aria-label={formatMessage('TaskEditPaneHeader.tabDetails')}>
      <BaseCard ref={card} {...cardProps}>
        <ScrollView
          key={task.id}
          containerClassName={`TaskEditPane__scroller ${SCROLLABLE_CONTAINER_CLASSNAME}`}
        >
          <TaskEditPaneHeader task={task} onTaskStatusChange={onTaskStatusChange} onClose={onClose} />
          <TaskEditPaneDetails task={task} />
        </ScrollView>
      </BaseCard>
    </section>
  );
}
