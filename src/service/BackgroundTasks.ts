import { randomUUID } from 'node:crypto';

interface Task {
  readonly user: string;
  readonly endsAt: number;
  readonly work: () => unknown;
}

/** Jobs that clients poll. A job runs when its result is requested, so no result is held in memory. */
export class BackgroundTasks {
  private readonly _tasks = new Map<string, Task>();

  /** Returns the ID that the user polls with. The job expires after `lifetimeSeconds`. */
  start(user: string, lifetimeSeconds: number, work: () => unknown, id: string = randomUUID()): string {
    const now = Date.now();
    for (const [old, { endsAt }] of this._tasks) if (endsAt < now) this._tasks.delete(old);
    this._tasks.set(id, { user, endsAt: now + lifetimeSeconds * 1000, work });
    return id;
  }

  /** Runs the job and returns its result, or undefined if the user has no unexpired job with this ID. */
  getResult(user: string, id: string): unknown {
    const task = this._tasks.get(id);
    return task?.user === user && task.endsAt >= Date.now() ? task.work() : undefined;
  }
}
