import { expect, onTestFinished, test, vi } from 'vitest';
import { RandomSyncRun } from './RandomSyncRun';

vi.mock('ws', () => import('./SimulatedSocket'));

vi.spyOn(console, 'info').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

/** Set `VELMO_STEPS=10000` for longer runs and `VELMO_SEEDS=200-999` for other seeds. */
const STEPS = Number(process.env.VELMO_STEPS ?? 2000);
const [FIRST_SEED = 1, LAST_SEED = FIRST_SEED] = (process.env.VELMO_SEEDS ?? '1-8').split('-').map(Number);
/** The clients must converge this often, because later edits would hide a difference. */
const STEPS_PER_ROUND = 250;

const seeds = Array.from({ length: LAST_SEED - FIRST_SEED + 1 }, (_, i) => FIRST_SEED + i);

test.each(seeds)(
  'clients on unreliable connections converge without losing edits (seed %i)',
  { timeout: STEPS * 60 },
  async (seed) => {
    const run = await RandomSyncRun.create(seed);
    onTestFinished(() => run.close());
    for (let step = 1; step <= STEPS; step++) {
      await run.step();
      const differences = step % STEPS_PER_ROUND === 0 || step === STEPS ? await run.settle() : [];
      expect([...run.problems, ...differences], `after step ${step}`).toEqual([]);
    }
  },
);
