import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { HttpContext } from '../http/createHttpApp';
import { unknownObject } from '../http/ServiceError';
import { assertConnected } from '../http/ServiceRoutes';
import type { Service } from '../Service';
import { spoilSyncAnswer } from '../testing/SyncFaults';
import { encodeSyncAnswer, type SyncAnswer, SyncRequest } from './SyncExchange';

const Since = z.object({ updatedSince: z.coerce.number().nonnegative() });
const Push = SyncRequest.extend(Since.shape);

/** What a background job will answer, once it is asked for. */
interface SyncJob {
  readonly user: string;
  readonly since: number;
  readonly endsAt: number;
}

export function addSyncRoutes({ routes, exchange, settings, syncFaults }: Service): void {
  const jobs = new Map<string, SyncJob>();

  function respond(context: HttpContext, answer: SyncAnswer): Response | Promise<never> {
    const fault = syncFaults.take();
    // Left open until the client gives up.
    if (fault?.silent) return new Promise<never>(() => {});
    return context.body(spoilSyncAnswer(encodeSyncAnswer(answer), fault), 200, {
      'Content-Type': 'application/json',
    });
  }

  routes.open('POST', '/sync', Push, async ({ updatedSince, ...request }, context) => {
    const caller = routes.callerOf(context);
    await assertConnected(context);
    return respond(context, exchange.push(caller, request, updatedSince));
  });

  routes.open('GET', '/sync/job', Since, ({ updatedSince }, context) => {
    const { user } = routes.callerOf(context);
    for (const [id, { endsAt }] of jobs) if (endsAt < Date.now()) jobs.delete(id);
    const { task_id = randomUUID(), polling_interval, total_timeout } = settings.job;
    jobs.set(task_id, { user, since: updatedSince, endsAt: Date.now() + total_timeout * 1000 });
    return { task_id, polling_interval, total_timeout };
  });

  routes.open('GET', '/sync/job/result/:id', z.object({ id: z.string() }), ({ id }, context) => {
    const { user } = routes.callerOf(context);
    const job = jobs.get(id);
    if (job?.user !== user || syncFaults.isJobStuck()) throw unknownObject('result yet');
    return respond(context, exchange.pull(user, job.since));
  });
}
