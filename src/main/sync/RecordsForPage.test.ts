/*
 * Prepares a store's tasks in advance, then changes, removes or leaves one of them, and checks
 * that the page decodes the current list either way and gets the prepared encoding only if nothing
 * changed.
 */
import { expect, test } from 'vitest';
import { EncodedData } from '../../base/EncodedData';
import { decodePlainData } from '../../base/plainData';
import { readSyncStore } from '../../bridge/readSyncStore';
import { SyncStore } from '../../model/store/SyncStore';
import { RecordsForPage } from './RecordsForPage';

/**
 * Must be at least the slice size of 1000, or `prepare` skips the kind. 2500 gives slices of 1000,
 * 1000 and 500, so joining several parts, the last one shorter, is covered too.
 */
const TASK_COUNT = 2500;

function createStore(): SyncStore {
  const store = new SyncStore();
  for (let i = 0; i < TASK_COUNT; i++)
    store.set('task', { id: `task-${i}`, categoryId: 'list', title: `Task ${i}` });
  return store;
}

test.each([
  ['unchanged', () => {}],
  [
    'changed',
    (store: SyncStore) => store.set('task', { id: 'task-7', categoryId: 'list', title: 'Renamed' }),
  ],
  ['removed', (store: SyncStore) => store.delete('task', 'task-7')],
])('a page gets the current records when one was %s after the preparation', async (_, change) => {
  const store = createStore();
  const records = new RecordsForPage();
  await records.prepare(readSyncStore(store, 0));
  change(store);
  const taken = records.take('task', readSyncStore(store, 0));
  const received = decodePlainData(EncodedData.of(taken).toText());
  expect(received).toEqual([...store.task.values()].map((task) => ({ ...task })));
  // The title is still "Task 7" only in the unchanged case. It is "Renamed" after the edit and
  // undefined after the removal, and both must yield the plain records.
  expect(taken instanceof EncodedData).toBe(store.task.get('task-7')?.title === 'Task 7');
});
