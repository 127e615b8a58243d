import { expect, test, vi } from 'vitest';
import { SyncRun } from './SyncRun';

vi.mock('ws', () => import('./SimulatedSocket'));

vi.spyOn(console, 'info').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

const [first = 1, last = 10] = process.env.VELMO_SEEDS?.split('-').map(Number) ?? [];
const seeds = Array.from({ length: last - first + 1 }, (_, i) => first + i);

test.each(seeds)(
  'clients on bad lines agree in the end, and no edit is lost (seed %i)',
  async (seed) => {
    const run = await SyncRun.create(seed);
    for (let i = 0; i < 1000; i++) await run.step();

    expect(await run.settle()).toEqual([]);
    expect(run.findLosses()).toEqual([]);
    run.close();
  },
  30_000,
);
