import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroup, TaskGroupCid, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';

/** The height of title rows and task rows in pixels. Must equal --size-task-row. */
export const TASK_ROW_HEIGHT = 50;

export interface TaskRow {
  readonly group: TaskGroup;
  /** The index of the task in its group, or -1 for the group's title row. */
  readonly index: number;
  readonly task: TaskRecord | undefined;
}

interface Options {
  readonly hasTitles: boolean;
  readonly collapsed: ReadonlySet<TaskGroupCid>;
}

/**
 * A task keeps its key when it changes groups, so that its row can animate there. Only when grouped by label
 * can a task be in several groups, and then the key includes the group.
 */
export function getRowKey({ group: [{ cid, filter }], task }: TaskRow): string {
  if (!task) return `title:${cid}`;
  return filter === TaskGroupsFilter.LABEL ? `${cid}:${task.id}` : task.id;
}

/** Maps between row indexes and the titles and tasks of groups, without building an array of all rows. */
export class TaskRows {
  readonly count: number;
  /** The first row of each group. */
  private readonly _starts: readonly number[];

  constructor(
    readonly groups: TaskGroups,
    private readonly _options: Options,
  ) {
    const starts: number[] = [];
    let count = 0;
    for (const group of groups) {
      starts.push(count);
      count += this._titleRows + this._countTasks(group);
    }
    this._starts = starts;
    this.count = count;
  }

  at(row: number): TaskRow | undefined {
    if (row < 0 || row >= this.count) return undefined;
    const groupIndex = this._starts.findLastIndex((start) => start <= row);
    const group = this.groups[groupIndex];
    if (!group) return undefined;
    const index = row - (this._starts[groupIndex] ?? 0) - this._titleRows;
    return { group, index, task: group[1][index] };
  }

  /** Returns the task's first row, optionally within the group `cid`, or -1 if no row shows the task. */
  indexOf(taskId: string | undefined, cid?: TaskGroupCid): number {
    if (taskId === undefined) return -1;
    for (const [groupIndex, [meta, tasks]] of this.groups.entries()) {
      if ((cid !== undefined && meta.cid !== cid) || this._options.collapsed.has(meta.cid)) continue;
      const index = tasks.findIndex(({ id }) => id === taskId);
      if (index !== -1) return (this._starts[groupIndex] ?? 0) + this._titleRows + index;
    }
    return -1;
  }

  private get _titleRows(): number {
    return this._options.hasTitles ? 1 : 0;
  }

  private _countTasks([{ cid }, tasks]: TaskGroup): number {
    return this._options.collapsed.has(cid) ? 0 : tasks.length;
  }
}

/** Uses an inset, because dnd-kit ignores transforms when it measures a drag's origin. */
export function getRowStyle(row: number): { insetBlockStart: number } {
  return { insetBlockStart: row * TASK_ROW_HEIGHT };
}
