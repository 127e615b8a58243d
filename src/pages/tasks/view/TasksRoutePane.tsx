import type { TaskEditPaneProps } from '../../detail/TaskEditPane';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import './TasksRoutePane.css';

const paneModule = new LazyModule(() => import('../../detail/TaskEditPane'));

/** The pane beside the tasks. Its room is kept while its code comes, so the rows show first and don't move. */
export function TasksRoutePane(props: Pick<TaskEditPaneProps, 'task' | 'onTaskStatusChange'>) {
  const pane = useLazyModule(paneModule, true);
  return (
    <div className="TasksRoutePane">{pane && <pane.TaskEditPane {...props} animationEnterIndex={0} />}</div>
  );
}
