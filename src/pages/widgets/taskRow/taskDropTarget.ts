import type { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../data/taskGroups/TaskGroup';

const ATTRIBUTE = 'data-task-drop-target';

/** A drop target outside the task views, such as a list or a label in the sidebar. */
export type OutsideTaskTarget =
  | { readonly type: 'CATEGORY'; readonly categoryId: string }
  | { readonly type: 'LABEL'; readonly labelId: string };

/** The move requested by a drop or by its keyboard equivalent. */
export type TaskDragEndEvent = { readonly sourceTask: TaskRecord } & (
  | OutsideTaskTarget
  | {
      readonly type: 'TASK_REPOSITION';
      readonly sourceGroupCid: TaskGroupCid;
      readonly targetGroupCid: TaskGroupCid;
      /** The task's index in the target group after the move. */
      readonly sourceIndexInTarget: number;
    }
);

/**
 * Spread the result on an element to make it a drop target for tasks. While a task is dragged over the
 * element, it has `data-is-dnd-over="true"`. Targets are found by attribute, so they also work inside other
 * drag-and-drop contexts.
 */
export function getTaskDropTargetProps(target: OutsideTaskTarget): { readonly [ATTRIBUTE]: string } {
  return { [ATTRIBUTE]: JSON.stringify(target) };
}

export function findTaskDropTarget(
  element: Element | null,
): { element: Element; target: OutsideTaskTarget } | undefined {
  const found = element?.closest(`[${ATTRIBUTE}]`);
  const text = found?.getAttribute(ATTRIBUTE);
  return found && text ? { element: found, target: JSON.parse(text) as OutsideTaskTarget } : undefined;
}

export type TaskStatusChange = (taskId: string, status: TaskStatus) => void;
