import { logError } from '../base/logError';

/** Runs the service's periodic tasks. */
export class Timers {
  private readonly _tasks: (() => void)[] = [];
  private readonly _intervals: NodeJS.Timeout[] = [];

  every(milliseconds: number, task: () => void): void {
    this._tasks.push(task);
    const runGuarded = () => {
      try {
        task();
      } catch (error) {
        // For example, a full disk. The next run repeats the work, but an uncaught error would end the process.
        logError(error, 'Timers#every()');
      }
    };
    // The interval must not keep the process alive.
    this._intervals.push(setInterval(runGuarded, milliseconds).unref());
  }

  /** Runs every task immediately. Called after a test has moved the clock. */
  runNow(): void {
    for (const task of this._tasks) task();
  }

  destroy(): void {
    for (const interval of this._intervals) clearInterval(interval);
  }
}
