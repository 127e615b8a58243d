import { randomUUID } from 'node:crypto';

interface Task {
  readonly user: string;
  readonly endsAt: number;
  readonly work: () => unknown;
}

/** Work whose result is fetched later. It is done when somebody asks, so nothing waits in memory. */
export class BackgroundTasks {
  private readonly _tasks = new Map<string, Task>();

  /** Answers the id under which the user can ask for the result, for so many seconds. */
  start(user: string, lifetime: number, work: () => unknown, id: string = randomUUID()): string {
    const now = Date.now();
    for (const [old, { endsAt }] of this._tasks) if (endsAt < now) this._tasks.delete(old);
    this._tasks.set(id, { user, endsAt: now + lifetime * 1000, work });
    return id;
  }

  /** Undefined when there is no such task, or no result yet. */
  getResult(user: string, id: string): unknown {
    const task = this._tasks.get(id);
    return task?.user === user ? task.work() : undefined;
  }
}
