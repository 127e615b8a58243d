/*
 * Loads the batch toolbar on demand and animates it in and out. Batch mode both asks for the
 * module and makes the layer visible, and the toolbar's dismissal ends batch mode, which starts
 * the way out.
 */
import { classNames } from '../../kit/fields/classNames';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { AnimatedInOut } from '../../kit/lists/AnimatedInOut';
import type { TasksView } from '../view/useTasksView';
import './TaskBatchToolbarLayer.css';

const toolbarModule = new LazyModule(() => import('./TaskBatchToolbar'));

/** Brings the batch toolbar up over the foot of a view while tasks are being selected. */
export function TaskBatchToolbarLayer({ tasksView }: { tasksView: TasksView }) {
  const { isBatchMode, setIsBatch } = tasksView;
  const toolbar = useLazyModule(toolbarModule, isBatchMode);
  // The layer stays hidden until the module is there, so it doesn't slide in empty. While it
  // leaves it is `inert`, so neither clicks nor focus reach a toolbar that is on its way out.
  return (
    <AnimatedInOut
      isVisible={isBatchMode && toolbar !== null}
      hasPreEntering
      render={({ props, isPreEntering, isEntering, isLeaving }) => (
        <div
          {...props}
          className={classNames(
            'TasksRoute__batchToolbar',
            isPreEntering && 'TasksRoute__batchToolbar--isPreEntering',
            isEntering && 'TasksRoute__batchToolbar--isEntering',
            isLeaving && 'TasksRoute__batchToolbar--isLeaving',
          )}
          inert={isLeaving}
        >
          {toolbar && <toolbar.TaskBatchToolbar {...tasksView} onDismiss={() => setIsBatch(false)} />}
        </div>
      )}
    />
  );
}
