import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroup, TaskGroupCid, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';

/** Titles and tasks alike, in pixels: the value of --size-task-row. */
export const TASK_ROW_HEIGHT = 50;

export interface TaskRow {
  readonly group: TaskGroup;
  /** Of the task in its group; -1: the group's title. */
  readonly index: number;
  readonly task: TaskRecord | undefined;
}

interface Options {
  readonly hasTitles: boolean;
  readonly collapsed: ReadonlySet<TaskGroupCid>;
}

/** The same wherever the task goes, so that its row glides there. Only by labels does it stand in several groups. */
export function getRowKey({ group: [{ cid, filter }], task }: TaskRow): string {
  if (!task) return `title:${cid}`;
  return filter === TaskGroupsFilter.LABEL ? `${cid}:${task.id}` : task.id;
}

/** The groups of a view as one column of rows. Finds a row without listing thousands of them. */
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

  /** The first row of the task, in any group or in the named one; -1 when none shows it. */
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

/** Not a transform: a drag would start from where the row stands without it. */
export function getRowStyle(row: number): { insetBlockStart: number } {
  return { insetBlockStart: row * TASK_ROW_HEIGHT };
}
