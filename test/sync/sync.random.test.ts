import { expect, onTestFinished, test, vi } from 'vitest';
import { RandomSyncRun } from './RandomSyncRun';

vi.mock('ws', () => import('./SimulatedSocket'));

vi.spyOn(console, 'info').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

const STEPS = 1000;

/** Seeds that once failed, each with the scenario that it exposed. */
const FAILED_SEEDS: [number, string][] = [
  [3, 'a window edits a card that a response has just removed'],
  [8, 'a new checklist moves to a removed card'],
  [9, 'a checklist is restored without an item added while it was deleted'],
  [25, 'a window renames a label before receiving an earlier rename'],
  [26, 'signing in again makes an earlier edit look like a remote change'],
  [34, 'a window writes twice based on the same stale copy'],
  [37, 'signing in again loses the second change of a removed record'],
  [41, 'a late request empties a note'],
  [50, 'a late server push restores an item of a deleted checklist'],
  [102, 'a push on the socket overtakes one over HTTP'],
  [106, 'a recovery sync undoes what a window has just written'],
  [115, 'a late request restores an old note'],
  [137, 'a window edits a copy that is more than a minute old'],
  [317, 'a rejected value is sent again with the next write of a window'],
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
