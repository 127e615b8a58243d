/*
 * Times how the store takes in sync responses, without a server or a browser. Each response passes
 * through processing and then the commit into the store. One measurement fills an empty store, the
 * other sends a single changed task to a store that already holds 100,000.
 */
import { commitSyncFetchEvent } from '../src/model/store/merge/commitSyncFetchEvent';
import { processSyncResponseDtos } from '../src/model/store/merge/processSyncResponseDtos';
import type { SyncResponseDto } from '../src/model/store/merge/SyncResponseDto';
import { SyncStore } from '../src/model/store/SyncStore';
import { createSyncResponse } from '../test/sync/createSyncResponse';
import type { Bench } from './Bench';
import { createCategoryItems, createTaskItems } from './createTaskItems';

/**
 * Processing reads the same store that the commit then changes, so both need the same `store` and
 * response.
 */
function receive(store: SyncStore, syncResponseDtos: SyncResponseDto): void {
  const processedSyncResponse = processSyncResponseDtos({ store, syncResponseDtos, isRecoverySync: false });
  commitSyncFetchEvent({ processedSyncResponse, serverSyncId: syncResponseDtos.syncId, store });
}

export default async function (bench: Bench): Promise<void> {
  const task = createTaskItems(20_000);
  const first = createSyncResponse({ category: createCategoryItems(), task });
  // Each run gets a new store, because a reused one would already hold the tasks.
  await bench.measure('store: first response with 20,000 tasks', 'under 250 ms', () =>
    receive(new SyncStore(), first),
  );

  const store = new SyncStore();
  const all = createTaskItems(100_000);
  receive(store, createSyncResponse({ category: createCategoryItems(), task: all }));
  // Counting up gives each response a title that no earlier one had, warm-ups included.
  let edits = 0;
  await bench.measure(
    'store: a response with one changed task among 100,000',
    'under 1 ms',
    () => receive(store, createSyncResponse({ task: [{ ...all[500], title: `Title ${++edits}` }] })),
    { runs: 201, warmUps: 20 },
  );
}
