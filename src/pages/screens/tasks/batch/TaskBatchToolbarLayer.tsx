/*
 * Loads the toolbar's module when batch mode needs it and animates the toolbar in and out as the
 * mode changes. It also looks after the keyboard focus, which moves to the current row if starting
 * the mode loses it and is handed back when the mode ends.
 */
import { useEffect, useRef } from 'react';
import { AnimatedInOut } from '../../../kit/animation/AnimatedInOut';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../../../kit/focus/useReturnFocus';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { classNames } from '../../../kit/utils/classNames';
import type { TasksView } from '../view/useTasksView';
import './TaskBatchToolbarLayer.css';

/**
 * Created once for the module, so all mounts of the layer share one load.
 */
const toolbarModule = new LazyModule(() => import('./TaskBatchToolbar'));
/**
 * Skips rows taken out of the tab order, leaving the row that Tab would reach.
 */
const findCurrentRow = () => document.querySelector<HTMLElement>('[data-row-focus]:not([tabindex="-1"])');

/** Brings the batch toolbar up over the foot of a view while tasks are being selected. */
export function TaskBatchToolbarLayer({ tasksView }: { tasksView: TasksView }) {
  const { isBatchMode, setIsBatch } = tasksView;
  const toolbar = useLazyModule(toolbarModule, isBatchMode);
  const layer = useRef<HTMLDivElement>(null);
  useReturnFocus(layer, isBatchMode, findCurrentRow);
  // The menu that starts the mode can't give the focus back: the mode disables its button.
  useEffect(() => {
    const isLost = document.activeElement?.matches(`body, :disabled, [${CLOSING_ATTRIBUTE}] *`);
    if (isBatchMode && isLost) findCurrentRow()?.focus({ preventScroll: true });
  }, [isBatchMode]);
  // Appears only after the module has loaded. While it animates out it is inert, so it takes no
  // more clicks or focus.
  return (
    <AnimatedInOut
      isVisible={isBatchMode && toolbar !== null}
      hasPreEntering
      render={({ props, isPreEntering, isEntering, isLeaving }) => (
        <div
          {...props}
          ref={layer}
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
