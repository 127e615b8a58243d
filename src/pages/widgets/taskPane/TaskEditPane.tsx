/*
 * Puts a task's header and details into a scrollable card, with AI suggestions for sub-tasks
 * beside them when those are active. The scroll view is keyed by the task's ID, so switching tasks
 * remounts the header and the details, which the details rely on. The status callback goes
 * straight to the header, while the details save their fields themselves.
 */
import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { UserSearchCategory } from '../../data/search/UserSearchDocument';
import { useSearchHighlight } from '../../data/search/useSearchHighlight';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../kit/drag/scrollNearEdges';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { BaseCard, type BaseCardHandle } from '../../kit/layout/BaseCard';
import { ScrollView } from '../../kit/scroll/ScrollView';
import { classNames } from '../../kit/utils/classNames';
import { useSubtasksSuggestions } from '../ai/useSubtasksSuggestions';
import { TaskEditPaneDetails } from './TaskEditPaneDetails';
import { TaskEditPaneHeader, type TaskEditPaneHeaderProps } from './TaskEditPaneHeader';
import './TaskEditPane.css';

const suggestionsModule = new LazyModule(() => import('./SubtasksSuggestionsDrawer'));

/**
 * The two animation props are not read by the pane: they reach the card with the remaining props.
 */
export interface TaskEditPaneProps extends TaskEditPaneHeaderProps {
  animationEnterIndex?: number | undefined;
  onEnterAnimationEnd?: (() => void) | undefined;
  /** By default, sub-task suggestions are shown beside the task while they are open. */
  showSuggestions?: boolean | undefined;
}

/** Shows and edits all details of a task. The pane fills its container. */
export function TaskEditPane({
  task,
  onTaskStatusChange,
  onClose,
  showSuggestions,
  ...cardProps
}: TaskEditPaneProps) {
  const { formatMessage } = useI18n();
  const card = useRef<BaseCardHandle>(null);
  const { active, dismiss } = useSubtasksSuggestions({ taskId: task.id });
  // A given showSuggestions overrides the hook, even when it is false. A task that is not
  // unchecked gets no suggestions in either case.
  const hasSuggestions = (showSuggestions ?? active) && task.status === TaskStatus.UNCHECKED;
  // The side pane and its class follow hasSuggestions rather than the loaded module, so the layout
  // does not shift again when the drawer arrives.
  const suggestions = useLazyModule(suggestionsModule, hasSuggestions);
  // The card is looked up when the callback runs, because the ref is still empty during the first
  // render.
  useSearchHighlight(UserSearchCategory.TASK, task.id, () => card.current?.blip());
  return (
    <section
      className={classNames('TaskEditPane', hasSuggestions && 'TaskEditPane--rightPaneOpen')}
      aria-label={formatMessage('TaskEditPaneHeader.tabDetails')}
      data-focus-scope
    >
      <BaseCard ref={card} {...cardProps}>
        <div className="TaskEditPane__split">
          <ScrollView
            key={task.id}
            containerClassName={`TaskEditPane__scroller ${SCROLLABLE_CONTAINER_CLASSNAME}`}
          >
            <TaskEditPaneHeader task={task} onTaskStatusChange={onTaskStatusChange} onClose={onClose} />
            <TaskEditPaneDetails task={task} />
          </ScrollView>
          {hasSuggestions && (
            <div className="TaskEditPane__rightPane">
              {suggestions && <suggestions.SubtasksSuggestionsDrawer taskId={task.id} close={dismiss} />}
            </div>
          )}
        </div>
      </BaseCard>
    </section>
  );
}
