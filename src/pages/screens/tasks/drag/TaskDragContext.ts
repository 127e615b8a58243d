import { createContext, type RefObject } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import type { TaskPlace } from './TaskPlace';

export interface TaskDrag {
  readonly task: TaskRecord;
  readonly sourceGroupCid: TaskGroupCid;
  /** The selected tasks go along. */
  readonly isBatch: boolean;
  /** Where the task would land; none while it hangs over nothing or outside the task views. */
  readonly place: TaskPlace | undefined;
}

/** A column of groups that tasks can be dropped on. */
export interface TaskDragColumn {
  readonly element: Element;
  /** The place of a task dropped at that height of the window. */
  readonly findPlace: (clientY: number, drag: TaskDrag) => TaskPlace | undefined;
  readonly onDrop: (place: TaskPlace) => void;
}

/** A task that keys have sent to a group: the focus follows when it gets there. */
export interface FollowedTask {
  readonly taskId: string;
  readonly groupCid: TaskGroupCid;
}

interface TaskDragContextValue {
  readonly followed: RefObject<FollowedTask | undefined>;
  readonly drag: TaskDrag | null;
  /** Returns what lets the column go again. */
  readonly registerColumn: (column: TaskDragColumn) => () => void;
}

export const TaskDragContext = createContext<TaskDragContextValue>({
  followed: { current: undefined },
  drag: null,
  registerColumn: () => () => {},
});
