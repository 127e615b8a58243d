/*
 * Adds the HTTP routes for sync. A push is answered directly, while a pull runs as a job whose
 * result is fetched later with the returned `task_id`. Both responses go through `respond`, which
 * encodes them and applies a test fault if there is one.
 */
import { z } from 'zod';
import type { HttpContext } from '../http/createHttpApp';
import { notFound } from '../http/ServiceError';
import { assertConnected } from '../http/ServiceRoutes';
import { KIND_NAMES } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { applySyncFault } from '../testing/SyncFaults';
import { encodeSyncResponse, SyncRequest, type SyncResponse } from './SyncExchange';

/**
 * Query values arrive as strings, so `0` is converted to a number first. Text such as `abc`
 * becomes NaN and is rejected, as is a negative number.
 */
const Since = z.object({ updatedSince: z.coerce.number().nonnegative() });
const Push = SyncRequest.extend(Since.shape);

export function addSyncRoutes(service: Service): void {
  const { routes, records, exchange, refusedTexts, settings, syncFaults, tasks } = service;
  for (const kind of KIND_NAMES) {
    records.onChange(kind, (_, record, before) => refusedTexts.rememberReplaced(record, before));
  }

  function respond(context: HttpContext, response: SyncResponse): Response | Promise<never> {
    const fault = syncFaults.take();
    // Never respond, so that the client times out.
    if (fault?.silent) return new Promise<never>(() => {});
    return context.body(applySyncFault(encodeSyncResponse(response), fault), 200, {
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
    // `task_id` is split off because spreading it with the times would overwrite the ID returned
    // by `start`.
    const { task_id, ...times } = settings.job;
    const work = () => exchange.pull(user, updatedSince);
    return { task_id: tasks.start(user, times.total_timeout, work, task_id), ...times };
  });

  routes.open('GET', '/sync/job/result/:id', z.object({ id: z.string() }), ({ id }, context) => {
    const { user } = routes.callerOf(context);
    // A job that is simulated as stuck gets the same 404 as one without a result for this user.
    const response = syncFaults.isJobStuck() ? undefined : tasks.getResult(user, id);
    if (!response) throw notFound('job result');
    return respond(context, response as SyncResponse);
  });
}
