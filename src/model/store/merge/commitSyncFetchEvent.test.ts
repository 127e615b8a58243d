/*
 * Feeds items through `processSyncResponseDtos` and `commitSyncFetchEvent` into a small real store
 * and checks what is left there. The tests cover the repair of incoming tasks, the removal of
 * orphans, responses that arrive out of order, and records that one response both deletes and
 * updates. Every test starts from the same two lists and a client counter of 8, so a repaired
 * field is recognised by its stamp of 8.
 */
import { expect, test, vi } from 'vitest';
import { createSyncResponse } from '../../../../test/sync/createSyncResponse';
import { BoardStatus } from '../../enums/BoardStatus';
import { TaskStatus } from '../../enums/TaskStatus';
import { SyncStore } from '../SyncStore';
import { commitSyncFetchEvent } from './commitSyncFetchEvent';
import { processSyncResponseDtos } from './processSyncResponseDtos';

function commit(store: SyncStore, items: object, options: { syncId?: number; lastUpdateDate?: number } = {}) {
  const syncResponseDtos = createSyncResponse(items, options);
  const processedSyncResponse = processSyncResponseDtos({ store, syncResponseDtos, isRecoverySync: false });
  return commitSyncFetchEvent({ processedSyncResponse, serverSyncId: options.syncId, store });
}

function createStore(): SyncStore {
  const store = new SyncStore();
  store.clientSyncCounter = 8;
  store.set('category', { id: 'home', isDefault: true });
  // With two default lists, the repaired tasks below must still land in `home`, the one added
  // first.
  store.set('category', { id: 'also default', isDefault: true });
  return store;
}

// In the third case both repairs hit one task. The list repair must start from the stored record,
// not from the incoming one, or it would undo the cleared position.
test.each([
  [
    'a list that does not exist',
    { status: 'CHECKED', categoryId: 'gone' },
    { categoryId: 'home', categoryIdSyncCounter: 8, dirty: 1 },
  ],
  [
    'a status in its position field',
    { status: 'CHECKED', categoryId: 'home', position: 'UNCHECKED' },
    { status: TaskStatus.UNCHECKED, statusSyncCounter: 8, position: null, positionSyncCounter: 8, dirty: 1 },
  ],
  [
    'both a missing list and an invalid position',
    { status: 'UNCHECKED', categoryId: 'gone', position: 'UNCHECKED' },
    { position: null, categoryId: 'home', positionSyncCounter: 8, categoryIdSyncCounter: 8, dirty: 1 },
  ],
  [
    'a missing list but a parent task',
    { status: 'UNCHECKED', categoryId: 'gone', parentGlobalTaskId: 'trip' },
    { categoryId: 'gone', dirty: 0 },
  ],
])('commits an incoming task with %s', (_name, item, expected) => {
  const store = createStore();
  commit(store, { task: [{ id: 'milk', ...item }] });
  expect(store.task.get('milk')).toMatchObject(expected);
});

// `new` lacks its list and `sub` lacks only its parent. `clean` also lacks its list but stays,
// because only dirty tasks are examined.
test('removes dirty tasks whose list or parent is missing and returns their IDs', () => {
  const store = createStore();
  store.set('task', { id: 'new', categoryId: 'gone', dirty: 1 });
  store.set('task', { id: 'sub', categoryId: 'home', parentGlobalTaskId: 'gone', dirty: 1 });
  store.set('task', { id: 'clean', categoryId: 'gone' });
  store.set('task', { id: 'placed', categoryId: 'home', dirty: 1 });

  expect([...commit(store, {})]).toEqual(['new', 'sub']);
  expect([...store.task.keys()]).toEqual(['clean', 'placed']);
});

test('applies an out-of-order response and logs an error', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const store = createStore();
  commit(store, {}, { syncId: 9, lastUpdateDate: 2000 });
  // Repeating the same ID and date must not log, because only strictly smaller values count as out
  // of order.
  commit(store, {}, { syncId: 9, lastUpdateDate: 2000 });
  expect(log).not.toHaveBeenCalled();

  // Both values go back, 9 to 7 and 2000 to 1500, so both messages are logged, yet the store takes
  // over the older values.
  commit(store, {}, { syncId: 7, lastUpdateDate: 1500 });

  expect(store).toMatchObject({ lastServerSyncId: 7, lastUpdateDate: 1500 });
  expect(log.mock.calls.flat().join()).toMatch(/previous lastUpdateDate.*Received syncId \(7\)/s);
  log.mockRestore();
});

test('keeps a record that a response both deletes and updates', () => {
  const store = createStore();
  store.set('board', { id: 'board' });
  store.set('section', { id: 'section', boardId: 'board' });
  // Archiving the board also marks its section for deletion. The section survives because the
  // commit deletes first and then writes the updates.
  commit(store, {
    board: [{ id: 'board', status: BoardStatus.ARCHIVED }],
    section: [{ id: 'section', boardId: 'board', name: 'Doing' }],
  });
  expect([store.board.size, store.section.get('section')?.name]).toEqual([0, 'Doing']);
});
