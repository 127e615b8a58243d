/** What the service does by itself from time to time. */
export class Timers {
  private readonly _tasks: (() => void)[] = [];
  private readonly _intervals: NodeJS.Timeout[] = [];

  every(milliseconds: number, task: () => void): void {
    this._tasks.push(task);
    // Nothing is left to do for a process that has nothing else to do.
    this._intervals.push(setInterval(task, milliseconds).unref());
  }

  /** For a clock that was moved. */
  runNow(): void {
    for (const task of this._tasks) task();
  }

  destroy(): void {
    for (const interval of this._intervals) clearInterval(interval);
  }
}
