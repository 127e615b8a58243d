import { memo, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { afterPaint } from '../../../kit/utils/afterPaint';
import { useSubtasksSuggestions } from '../../../widgets/ai/useSubtasksSuggestions';
import { OpenedTaskModal } from '../../../widgets/taskPane/OpenedTaskModal';
import type { TaskEditPaneProps } from '../../../widgets/taskPane/TaskEditPane';
import './TasksRoutePane.css';

const paneModule = new LazyModule(() => import('../../../widgets/taskPane/TaskEditPane'), {
  isOnFirstScreen: true,
});

interface TasksRoutePaneProps extends Pick<TaskEditPaneProps, 'onTaskStatusChange'> {
  taskId: string;
}

/** The task pane beside the list. It switches tasks one frame late, so that it never delays the rows. */
export function TasksRoutePane({ taskId, onTaskStatusChange }: TasksRoutePaneProps) {
  const [shownId, setShownId] = useState<string>();
  useEffect(() => {
    if (taskId === shownId) return;
    const show = () => setShownId(taskId);
    const cancel = afterPaint(show);
    // A shortcut or Tab that comes before the next frame would still reach the previous task's fields.
    const handleKeyDown = ({ altKey, ctrlKey, metaKey, key }: KeyboardEvent) => {
      if (altKey || ctrlKey || metaKey || key === 'Tab') flushSync(show);
    };
    window.addEventListener('keydown', handleKeyDown, true);
    return () => {
      cancel();
      window.removeEventListener('keydown', handleKeyDown, true);
    };
  }, [taskId, shownId]);
  return (
    <div className="TasksRoutePane">
      {shownId && <Pane taskId={shownId} onTaskStatusChange={onTaskStatusChange} />}
    </div>
  );
}

const Pane = memo(function Pane({ taskId, onTaskStatusChange }: TasksRoutePaneProps) {
  const pane = useLazyModule(paneModule, true);
  const stored = useSyncQueryModelById('task', taskId);
  // Keeps showing a task that was removed from the store until `taskId` changes, one frame later.
  const [task, setTask] = useState(stored);
  if (stored && stored !== task) setTask(stored);
  const { active, dismiss } = useSubtasksSuggestions({ taskId });
  if (!pane || !task) return null;
  return (
    <>
      <pane.TaskEditPane
        task={task}
        onTaskStatusChange={onTaskStatusChange}
        animationEnterIndex={0}
        showSuggestions={false}
      />
      {/* There is no room for suggestions beside the list. */}
      <OpenedTaskModal
        task={active ? task : null}
        onTaskStatusChange={onTaskStatusChange}
        onClose={dismiss}
      />
    </>
  );
});
