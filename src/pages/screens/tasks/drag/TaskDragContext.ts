import { createContext, type RefObject } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import type { TaskPlace } from './TaskPlace';

export interface TaskDrag {
  readonly task: TaskRecord;
  readonly sourceGroupCid: TaskGroupCid;
  /** Whether the whole batch selection is being dragged. */
  readonly isBatch: boolean;
  /** Where the task would be dropped. Undefined while the pointer is not over a valid place in a column. */
  readonly place: TaskPlace | undefined;
}

/** A column of groups that tasks can be dropped on. */
export interface TaskDragColumn {
  readonly element: Element;
  /** Returns the drop position for a vertical viewport coordinate. */
  readonly findPlace: (clientY: number, drag: TaskDrag) => TaskPlace | undefined;
  readonly onDrop: (place: TaskPlace) => void;
}

/** A task that was moved with the keyboard. It gets the focus once it is rendered in its target group. */
export interface MovedTask {
  readonly taskId: string;
  readonly groupCid: TaskGroupCid;
}

interface TaskDragContextValue {
  readonly movedTask: RefObject<MovedTask | undefined>;
  readonly drag: TaskDrag | null;
  /** Returns a function that unregisters the column. */
  readonly registerColumn: (column: TaskDragColumn) => () => void;
}

export const TaskDragContext = createContext<TaskDragContextValue>({
  movedTask: { current: undefined },
  drag: null,
  registerColumn: () => () => {},
});
