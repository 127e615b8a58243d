import { z } from 'zod';
import { createAccount } from '../accounts/createAccount';
import { findUser } from '../accounts/findUser';
import { notFound } from '../http/ServiceError';
import { addPushTestRoutes } from '../push/pushTestRoutes';
import type { Service } from '../Service';
import { UpdateOffer, VoiceTask } from '../ServiceSettings';
import { fillDemoAccount } from '../seeds/fillDemoAccount';
import { HttpFault, type HttpFaults } from './HttpFaults';
import { SyncFault } from './SyncFaults';

const NoInput = z.object({});

const Config = z.object({
  maxMembers: z.number().optional(),
  maxSharedBoards: z.number().optional(),
  useCaptcha: z.boolean().optional(),
  experiments: z
    .array(z.object({ name: z.string(), group: z.string(), properties: z.record(z.string(), z.unknown()) }))
    .optional(),
  remoteConfig: z.record(z.string(), z.string()).optional(),
  job: z
    .object({ task_id: z.string().optional(), polling_interval: z.number(), total_timeout: z.number() })
    .optional(),
  socketAnswerLimit: z.number().optional(),
  /** Sets the service's clock, which keeps running from this time. */
  now: z.number().optional(),
});

/**
 * Routes that let tests set up and inspect the service. They exist only with the `hasTestControls` option.
 */
export function addTestRoutes(service: Service, httpFaults: HttpFaults): void {
  const { routes, database, records, sessions, sockets, mailbox, settings, syncFaults, timers } = service;

  routes.open('POST', '/__test/reset', NoInput, () => service.reset());

  const NewSession = z.object({
    email: z.email(),
    name: z.string().optional(),
    seed: z.enum(['empty', 'demo']).default('empty'),
  });
  routes.open('POST', '/__test/session', NewSession, ({ email, seed, name = nameFor(email, seed) }) => {
    const existing = findUser(database, email);
    const user =
      existing ?? records.write(null, (changes) => createAccount(service, changes, { email, name }));
    if (!existing && seed === 'demo') fillDemoAccount(service, user);
    return { auth_token: sessions.start(user), new_user: existing === null, experiments: [], client_id: '' };
  });

  routes.open('GET', '/__test/mail', z.object({ to: z.string() }), ({ to }) => mailbox.listSentTo(to));

  routes.open('GET', '/__test/requests', z.object({ path: z.string().optional() }), ({ path }) =>
    httpFaults.requestsTo(path),
  );

  routes.open('POST', '/__test/config', Config, ({ now, ...changed }) => {
    Object.assign(settings, changed);
    if (now === undefined) return;
    records.clock.moveTo(now);
    timers.runNow();
  });

  routes.open('POST', '/__test/faults', HttpFault, (fault) => httpFaults.add(fault));

  routes.open('POST', '/__test/update', UpdateOffer, (offer) => {
    settings.update = offer;
  });
  addPushTestRoutes(service);

  routes.open('POST', '/__test/voice', z.object({ tasks: z.array(VoiceTask) }), ({ tasks }) => {
    settings.voiceTasks.push(tasks);
  });

  routes.open('POST', '/__test/sync', SyncFault, (fault) => syncFaults.set(fault));

  routes.open(
    'POST',
    '/__test/socket',
    z.object({
      email: z.string(),
      send: z.string().optional(),
      binary: z.boolean().optional(),
      close: z.number().optional(),
    }),
    ({ email, send, binary = false, close }) => {
      const user = findUser(database, email);
      if (!user) throw notFound('user');
      for (const socket of sockets.socketsOf(user)) {
        if (send !== undefined) socket.send(binary ? Buffer.from(send) : send);
        // Code 1006 can't be sent in a close frame; it is what the client sees when the connection drops.
        if (close === 1006) socket.terminate();
        else if (close !== undefined) socket.close(close);
      }
    },
  );
}

function nameFor(email: string, seed: string): string {
  return seed === 'demo' ? 'Nora Lindqvist' : email.replace(/@.*/, '');
}
