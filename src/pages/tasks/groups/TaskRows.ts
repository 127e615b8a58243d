import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskGroup, TaskGroupCid, TaskGroups } from '../../data/tasks/TaskGroup';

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

  /** -1 when no row shows the task. */
  indexOf(cid: TaskGroupCid, taskId: string): number {
    const groupIndex = this.groups.findIndex(([meta]) => meta.cid === cid);
    const group = this.groups[groupIndex];
    if (!group || this._options.collapsed.has(cid)) return -1;
    const index = group[1].findIndex(({ id }) => id === taskId);
    return index === -1 ? -1 : (this._starts[groupIndex] ?? 0) + this._titleRows + index;
  }

  isCollapsed(cid: TaskGroupCid): boolean {
    return this._options.collapsed.has(cid);
  }

  private get _titleRows(): number {
    return this._options.hasTitles ? 1 : 0;
  }

  private _countTasks([{ cid }, tasks]: TaskGroup): number {
    return this._options.collapsed.has(cid) ? 0 : tasks.length;
  }
}
