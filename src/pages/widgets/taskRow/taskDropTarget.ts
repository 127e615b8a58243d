import type { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../data/taskGroups/TaskGroup';

const ATTRIBUTE = 'data-task-drop-target';

/** A list or a label outside the task views. */
export type OutsideTaskTarget =
  | { readonly type: 'CATEGORY'; readonly categoryId: string }
  | { readonly type: 'LABEL'; readonly labelId: string };

/** What a drag, or the keys that stand for one, ask for. */
export type TaskDragEndEvent = { readonly sourceTask: TaskRecord } & (
  | OutsideTaskTarget
  | {
      readonly type: 'TASK_REPOSITION';
      readonly sourceGroupCid: TaskGroupCid;
      readonly targetGroupCid: TaskGroupCid;
      /** Where the task is to stand in the target group once it has moved. */
      readonly sourceIndexInTarget: number;
    }
);

/**
 * Spread the result on an element to let tasks be dropped on it. While one hangs over it, the element carries
 * `data-is-dnd-over="true"`. The page finds it by its attribute, through whatever other drag areas lie around it.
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
