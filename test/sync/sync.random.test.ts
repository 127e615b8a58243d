import { expect, onTestFinished, test, vi } from 'vitest';
import { RandomSyncRun } from './RandomSyncRun';

vi.mock('ws', () => import('./SimulatedSocket'));

vi.spyOn(console, 'info').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

const STEPS = 1000;

/** Seeds that once failed, each with the scenario that it exposed. */
const FAILED_SEEDS: [number, string][] = [
  [3, 'a window writes on a card that an answer has just removed'],
  [8, 'a new checklist moves to a removed card'],
  [9, 'a checklist comes back without the item that was added meanwhile'],
  [25, 'a window renames a label that it has not yet seen renamed'],
  [26, 'a sign-in anew makes an earlier change of the same device look foreign'],
  [34, 'a window writes twice on one old copy'],
  [37, 'a sign-in anew loses the second change of a removed record'],
  [41, 'a late request empties a note'],
  [50, 'late news bring back an item whose checklist is gone'],
  [102, 'a push on the socket overtakes one over HTTP'],
  [106, 'a recovery takes back what a window has just written'],
  [115, 'a late request brings an old note back'],
  [137, 'a window writes on a copy that is more than a minute old'],
  [317, 'a refused value rides along with the next write of a window'],
];

/** Set `VELMO_SEEDS=200-999` to run additional seeds. */
const [first = 1, last = 0] = process.env.VELMO_SEEDS?.split('-').map(Number) ?? [];
const seeds = Array.from({ length: last - first + 1 }, (_, i): [number, string] => [first + i, 'any']);

test.each([...FAILED_SEEDS, ...seeds])(
  'clients on unreliable connections converge without losing edits (seed %i: %s)',
  async (seed) => {
    const run = await RandomSyncRun.create(seed);
    onTestFinished(() => run.close());
    for (let i = 0; i < STEPS; i++) await run.step();

    expect(await run.settle()).toEqual([]);
    expect(run.findLosses()).toEqual([]);
  },
);
