/*
 * Runs the service and three clients as real processes, kills or restarts them at random during
 * 600 edits, and checks that all edits survive. Clients reach the service through a proxy of their
 * own, whose connections the test can cut. The test keeps its own record of what was written, and
 * at the end compares it with the clients' cards and with those a separate device pulls directly
 * from the service.
 */
import { mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { beforeAll, expect, onTestFinished, test } from 'vitest';
import type { RecordData } from '../../../src/service/kinds/RecordKind';
import { TestDevice } from '../../../src/service/testing/TestDevice';
import { createRandom } from '../../createRandom';
import { seedAccounts } from '../seedAccounts';
import { SyncProcess } from './SyncProcess';
import { TcpProxy } from './TcpProxy';

const STEPS = 600;
/**
 * Listing the client kill twice gives it half of the picks.
 */
const SHUTDOWNS = ['kill a client', 'kill a client', 'quit a client', 'kill the service'] as const;
/** Each client edits a different field of the same cards, so no edit can be lost to a legitimate conflict. */
const WRITERS = [
  { email: 'anna@example.com', field: 'name', isWebSocketDisabled: false },
  { email: 'anna@example.com', field: 'note', isWebSocketDisabled: true },
  { email: 'bob@example.com', field: 'description', isWebSocketDisabled: false },
];

beforeAll(() => SyncProcess.build());

async function startAll() {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-killed-'));
  // Vitest runs these callbacks in reverse order, so the folder goes last, when the processes that
  // use it have ended.
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const service = new SyncProcess({ dataFolder: join(folder, 'service') });
  const origin = (await service.start()) as string;
  onTestFinished(() => service.kill());
  const anna = await TestDevice.signIn(origin, 'anna@example.com');
  await seedAccounts(anna, await TestDevice.signIn(origin, 'bob@example.com'));

  const clients = WRITERS.map(async ({ email, field, isWebSocketDisabled }) => {
    const { token } = await TestDevice.signIn(origin, email);
    const proxy = await TcpProxy.start(origin);
    onTestFinished(() => proxy.close());
    const dataFolder = join(folder, field);
    mkdirSync(dataFolder);
    // The data folder belongs to one client and stays the same across restarts, so a killed client
    // finds its earlier data again.
    const process = new SyncProcess({ dataFolder, token, serviceOrigin: proxy.origin, isWebSocketDisabled });
    await process.start();
    onTestFinished(() => process.kill());
    return { field, proxy, process };
  });
  return { service, anna, clients: await Promise.all(clients) };
}

const byId = (records: unknown) =>
  Object.fromEntries((records as RecordData[]).map((record) => [record.id, record]));

/** The seed determines the actions but not their timing. Set `VELMO_SEEDS=2-20` to run other seeds. */
const [first = 1, last = 1] = process.env.VELMO_SEEDS?.split('-').map(Number) ?? [];

// "2-20" gives 19 cases, seeds 2 to 20. Without the variable, only seed 1 runs.
test.each(Array.from({ length: last - first + 1 }, (_, i) => first + i))(
  'no edit is lost when real processes are killed and connections are dropped (seed %i)',
  async (seed) => {
    const random = createRandom(seed);
    const { service, anna, clients } = await startAll();
    const cardIds = anna.all('card').map(({ id }) => id as string);
    const expected: Record<string, object> = Object.fromEntries(cardIds.map((id) => [id, {}]));

    for (let step = 1; step <= STEPS; step++) {
      const { field, proxy, process } = random.pick(clients);
      const isNew = random.chance(0.1);
      // New ids are not added to `cardIds`, so a card such as `new-40` is written only once, by
      // the client that created it.
      const id = isNew ? `new-${step}` : random.pick(cardIds);
      const changes = { [field]: `Step ${step}`, ...(isNew && { sectionId: 'section-a' }) };
      await process.command({ write: { kind: 'card', id, changes } });
      // Recorded once the client has answered, so from here on the edit must survive any kill.
      expected[id] = { ...expected[id], ...changes };
      if (random.chance(0.1)) proxy.setState(random.pick(['up', 'up', 'down', 'dropResponses'] as const));
      if (random.chance(0.1)) await process.command({ sync: true });
      // Wait about as long as the push delay, so that kills happen both before and after a push.
      await wait(random.below(10));
      // A shutdown every 30 steps makes 20 per seed. A client shutdown hits the one that has just
      // written, when its edit may still be unsent.
      if (step % 30 !== 0) continue;
      const shutdown = random.pick(SHUTDOWNS);
      const ended = shutdown === 'kill the service' ? service : process;
      await (shutdown === 'quit a client' ? ended.quit() : ended.kill());
      await ended.start();
    }

    // A proxy keeps its last state, so one left down would stop its client from ever catching up.
    for (const { proxy } of clients) proxy.setState('up');
    // Clients must also have nothing left to send: `{ name: 'Step 3' }` is expected as `{ name:
    // 'Step 3', dirty: 0 }`.
    const clean = Object.fromEntries(
      Object.entries(expected).map(([id, card]) => [id, { ...card, dirty: 0 }]),
    );
    const readAll = () =>
      Promise.all(
        clients.map(async ({ process }) => {
          await process.command({ sync: true });
          return byId(await process.command({ read: ['card'] }));
        }),
      );
    await expect.poll(readAll, { timeout: 60_000 }).toMatchObject([clean, clean, clean]);
    await anna.pull();
    expect(byId(anna.all('card'))).toMatchObject(expected);
    // Catches surplus and duplicate cards, which the check above misses: `byId` merges equal ids
    // and `toMatchObject` ignores extra keys.
    expect(anna.all('card')).toHaveLength(Object.keys(expected).length);
  },
  180_000,
);
