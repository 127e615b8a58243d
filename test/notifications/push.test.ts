import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { createServer } from 'node:tls';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { Client } from '../../src/main/push/Client';
import { DesktopFcmPushReceiver } from '../../src/main/push/DesktopFcmPushReceiver';
import { getPushSettings } from '../../src/main/push/PushSettings';
import { createKeys } from '../../src/main/push/pushEncryption';
import { gcmCheckIn } from '../../src/main/push/pushRequests';
import { CREDENTIALS_LS_KEY } from '../../src/main/storage/storeKeys';
import type { ScheduledNotification } from '../../src/model/ipc/ScheduledNotification';
import type { ShellWindow } from '../../src/platform/DesktopShell';
import { type RunningService, startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createTemporaryFolder, removeFolder } from '../app/launchApplication';

// A reconnection takes real seconds.
vi.setConfig({ testTimeout: 60_000 });

let dataFolder: string;
let service: RunningService;
let anna: TestDevice;
let stored: Map<string, string>;
let shown: ScheduledNotification[];
let log: string[];

beforeEach(async () => {
  dataFolder = createTemporaryFolder();
  service = await startService({ dataFolder, hasTestControls: true });
  anna = await TestDevice.signIn(service.origin);
  stored = new Map();
  shown = [];
  log = [];
  for (const level of ['warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation((text) => log.push(String(text)));
});

afterEach(async () => {
  await service.close();
  removeFolder(dataFolder);
  vi.restoreAllMocks();
});

function startReceiver(serviceOrigin = service.origin) {
  let handler: (sender: ShellWindow) => unknown;
  const receiver = DesktopFcmPushReceiver.create({
    serviceOrigin,
    manager: { show: (notification) => shown.push(notification) },
    messages: {
      onRequest(_, handle) {
        handler = handle;
        return () => {};
      },
    },
    storage: {
      getItem: (key) => stored.get(key) ?? null,
      setItem: (key, value) => stored.set(key, String(value)),
      removeItem: (key) => stored.delete(key),
    },
  });
  onTestFinished(() => receiver.destroy());
  return { receiver, register: () => handler({} as ShellWindow) as Promise<{ token: string }> };
}

const send = (title: string, options = {}) =>
  anna.post('/__test/push', { email: 'anna@example.com', payload: { notification: { title } }, ...options });

/** Messages arrive in order, so everything sent earlier has been handled once the last title is shown. */
const expectShown = (...titles: string[]) =>
  expect.poll(() => shown.map(({ title }) => title), { timeout: 90_000 }).toEqual(titles);

async function countRequests(pathEnd: string): Promise<number> {
  const { body } = await anna.request('GET', '/__test/requests');
  return body.filter(({ path }: { path: string }) => path.endsWith(pathEnd)).length;
}

/** Registers a receiver for Anna and waits until the message "First" has arrived. */
async function connect() {
  const { receiver, register } = startReceiver();
  const { token } = await register();
  await anna.request('PUT', '/me', { webConfig: { fcmTokens: ['of another device', token] } });
  await send('First');
  await expectShown('First');
  return receiver;
}

test('a registration is shared by concurrent requests, continues after a failure and is then stored', async () => {
  stored.set(CREDENTIALS_LS_KEY, '{"gcm":7}');
  const path = '/outside/push/installations/v1/projects/velmo-local/installations';
  await anna.post('/__test/faults', { path, times: 1, status: 503 });
  const { register } = startReceiver();
  await expect(register()).rejects.toThrow('failed with 503 code');
  const [first, second] = await Promise.all([register(), register()]);
  expect(first).toEqual({ token: expect.any(String) });
  expect([second, await startReceiver().register()]).toEqual([first, first]);
  expect(await Promise.all(['register3', 'installations', 'registrations'].map(countRequests))).toEqual([
    1, 2, 1,
  ]);
});

test('with another service and no push settings, the registration fails', async () => {
  await expect(startReceiver('https://api.example.com').register()).rejects.toThrow('VELMO_PUSH_CONFIG');
});

test('a duplicate and a corrupt message are dropped, and invalid custom data is ignored', async () => {
  await connect();
  await send('Twice', { persistentId: 'same' });
  await send('Twice', { persistentId: 'same' });
  await send('Corrupt', { corrupt: true });
  await send('', { ttl: 0, payload: { notification: { title: 'Last' }, data: { customData: '{' } } });
  await expectShown('First', 'Twice', 'Last');
  expect(log).toEqual([expect.stringContaining('Message dropped as it could not be decrypted')]);
});

test.each([
  ['a cut', { close: true }, []],
  ['an unknown frame', { send: Buffer.of(99, 0).toString('base64') }, ['Unknown tag']],
  ['a wrong version', { close: true, version: 12 }, ['Got wrong version: 12']],
  ['a wrong certificate', { close: true, untrusted: true }, ['certificate']],
])('after %s, the receiver reconnects and shows each message once', async (_, fault, errors) => {
  await connect();
  await anna.post('/__test/push/channel', fault);
  await send('Second');
  await expectShown('First', 'Second');
  expect(log).toEqual(errors.map((text) => expect.stringContaining(text)));
});

test('after a restart of both sides, only the messages that are new and unexpired arrive', async () => {
  (await connect()).destroy();
  await send('Waiting');
  await send('Expiring', { ttl: 60 });
  await service.close();
  service = await startService({ dataFolder, hasTestControls: true });
  // The first request may use a connection that the stopped service has just closed.
  await vi.waitFor(() => anna.pull(), { timeout: 90_000 });
  await anna.post('/__test/config', { now: Date.now() + 61_000 });
  await send('Last');
  startReceiver();
  await expectShown('First', 'Waiting', 'Last');
});

test("the service refuses a check-in and a login with another device's secret", async () => {
  (await connect()).destroy();
  const { gcm, keys } = JSON.parse(stored.get(CREDENTIALS_LS_KEY) ?? '');
  const settings = getPushSettings(service.origin, undefined);
  const identity = { androidId: gcm.androidId, securityToken: (await gcmCheckIn(settings)).securityToken };
  await expect(gcmCheckIn(settings, identity)).rejects.toThrow('gcmCheckIn failed with 401 code');

  // Let the check-ins pass with a response that only says "OK", so that the client gets to the login.
  await anna.post('/__test/faults', { path: '/outside/push/checkin', times: 99, body: '\x08\x01' });
  const onMessage = vi.fn();
  const client = Client.create({ settings, identity, keys, persistentIds: [], onMessage });
  onTestFinished(() => client.destroy());
  await expect.poll(() => countRequests('channel'), { timeout: 90_000 }).toBeGreaterThan(2);
  expect(onMessage).not.toHaveBeenCalled();
});

test('the handshake names the host, so that a server with several certificates can pick one', async () => {
  const SNICallback = vi.fn((_host: string, done: (error: Error) => void) => done(new Error('Refused')));
  const server = createServer({ SNICallback });
  await once(server.listen(0, 'localhost'), 'listening');
  onTestFinished(() => void server.close());
  const { port } = server.address() as AddressInfo;
  const settings = { ...getPushSettings(service.origin, undefined), server: { host: 'localhost', port } };
  const identity = await gcmCheckIn(settings);
  const client = Client.create({
    settings,
    identity,
    keys: createKeys(),
    persistentIds: [],
    onMessage() {},
  });
  onTestFinished(() => client.destroy());
  await expect.poll(() => SNICallback.mock.calls[0]?.[0], { timeout: 90_000 }).toBe('localhost');
});
