/*
 * Takes a device through registration, with each step relying on a record that an earlier one left
 * in `push.store`. Check-in yields an ID and a security token, which together authorize a device
 * token. An installation token then authorizes storing the encryption keys for an endpoint that
 * contains the device token. The registration token returned at the end is what `PushService.send`
 * looks up in a user's settings.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import { encryptPayload } from './PushService';
import type { PushRegistration } from './PushStore';

const BASE = '/outside/push';

/** The requests with which a device registers for push messages and finds the channel. */
export function addPushRoutes({ routes, push }: Service): void {
  const { store } = push;

  routes.protobuf(`${BASE}/checkin`, async (bytes) => {
    const { decodeCheckIn, encodeCheckInResponse } = await import('./wireMessages');
    const { id, securityToken } = orBadRequest('check-in', () => decodeCheckIn(bytes));
    // An ID that comes with the wrong security token leads to a 401, not to a new device.
    const device = id === undefined ? store.createDevice() : store.findDevice(id, securityToken);
    if (!device) throw new ServiceError(401, 'The device is unknown');
    return encodeCheckInResponse(device);
  });

  routes.form(`${BASE}/c2dm/register3`, z.object({}), (_, context) => {
    const [, id = '', secret] =
      /^AidLogin (\d+):(\d+)$/.exec(context.req.header('Authorization') ?? '') ?? [];
    // Failure is reported in the text of the answer here, not with a ServiceError as in the other
    // routes.
    if (!store.findDevice(id, secret)) return context.text('Error=AUTHENTICATION_FAILED');
    const token = randomUUID();
    store.deviceTokens.save(id, token, {});
    return context.text(`token=${token}`);
  });

  const Installation = z.object({ project: z.string(), fid: z.string() });
  const installationsPath = `${BASE}/installations/v1/projects/:project/installations`;
  routes.open('POST', installationsPath, Installation, ({ project, fid }, { req }) => {
    if (!req.header('x-goog-api-key')) throw new ServiceError(400, 'The API key is missing');
    const token = randomUUID();
    store.installationTokens.save(fid, token, {});
    return {
      name: `projects/${project}/installations/${fid}`,
      fid,
      refreshToken: randomUUID(),
      authToken: { token, expiresIn: '604800s' },
    };
  });

  const Registration = z.object({
    web: z.object({ endpoint: z.string(), p256dh: z.string(), auth: z.string() }),
  });
  const registrationsPath = `${BASE}/registrations/projects/:project/registrations`;
  routes.open('POST', registrationsPath, Registration, ({ web: { endpoint, p256dh, auth } }, { req }) => {
    if (!store.installationTokens.find(req.header('x-goog-firebase-installations-auth') ?? '')) {
      throw new ServiceError(401, 'The installation is unknown');
    }
    // The device token is what follows `/send/`: an endpoint ending in `/outside/push/send/abc`
    // gives `abc`.
    const device = store.deviceTokens.find(endpoint.split(`${BASE}/send/`)[1] ?? '');
    if (!device) throw new ServiceError(400, 'The endpoint is unknown');
    const keys: PushRegistration = { p256dh, auth };
    // Invalid keys would later fail the request of anyone who mentions this user.
    orBadRequest('key', () => encryptPayload({}, keys));
    const token = randomUUID();
    // The owner is the device's Android ID, under which messages are later stored and delivered.
    store.registrations.save(device.owner, token, keys);
    return { token };
  });

  routes.open('GET', `${BASE}/channel`, z.object({}), async () => (await push.getChannel()).address);
}

/**
 * Turns whatever `work` throws into a 400, so wrap only the handling of client input in it. `work`
 * must be synchronous, because a promise that rejects later would escape the `catch`.
 */
function orBadRequest<Result>(subject: string, work: () => Result): Result {
  try {
    return work();
  } catch {
    throw new ServiceError(400, `The ${subject} is invalid`);
  }
}
