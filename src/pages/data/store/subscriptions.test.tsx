/*
 * Tests how local edits and incoming data reach the hooks and atoms that read the store. Each test
 * creates its own store and mounts a hook under it. Records are then changed locally through
 * `page.sync` or from outside through `page.desktop`, and the test checks the results, the number
 * of calls or the emitted events. The changes run inside `act`, so that React has finished
 * re-rendering before the next assertion.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { useAtomValue } from 'jotai';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { changeRecord } from '../updates/changeRecord';
import { cacheTaxonomy } from './cacheTaxonomy';
import { useSyncContext } from './SyncContext';
import { useSyncQueryAll } from './useSyncQueryAll';
import { useSyncQueryModelById } from './useSyncQueryModelById';
import { SyncQueryModelFlag, useSyncQueryModelsByValue } from './useSyncQueryModelsByValue';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

afterEach(cleanup);

type Page = Awaited<ReturnType<typeof createStoreWrapper>>;

/**
 * Reads the record anew on each call, so that successive renames build on the latest version. The
 * ID must exist in the store, because the cast hides a missing record.
 */
const rename = (sync: Page['sync'], id: string, title: string) => {
  const task = sync.read().task.get(id) as TaskRecord;
  sync.update({ task: [changeRecord('task', task, { title }, 1)] });
};

test('a subscribed record reflects local edits, synced changes and its deletion', async () => {
  const page = await createStoreWrapper({
    task: [
      { id: 'a', title: 'Milk' },
      { id: 'b', title: 'Bread' },
    ],
  });
  let renders = 0;
  const { result } = renderHook(
    () => {
      renders++;
      return [useSyncQueryModelById('task', 'a')?.title, useAtomValue(cacheTaxonomy.task.byId('a'))?.title];
    },
    { wrapper: page.wrapper },
  );
  expect(result.current).toEqual(['Milk', 'Milk']);

  // Counted after mounting, so the comparison covers just the edit to `b`, which neither the hook
  // nor the atom for `a` may react to.
  const before = renders;
  act(() => rename(page.sync, 'b', 'Rye bread'));
  expect(renders).toBe(before);
  act(() =>
    page.desktop.receive({ task: [TaskRecord.create({ id: 'a', title: 'Soy milk' } as TaskRecord)] }),
  );
  expect(result.current).toEqual(['Soy milk', 'Soy milk']);
  act(() => rename(page.sync, 'a', 'Oat milk'));
  expect(result.current).toEqual(['Oat milk', 'Oat milk']);
  // The second argument lists removed IDs by kind. Both readers then have no record, so the
  // optional chaining yields undefined for each title.
  act(() => page.desktop.receive({}, { task: ['a'] }));
  expect(result.current).toEqual([undefined, undefined]);
});

test('a reset removes all old records from hooks and atoms', async () => {
  const page = await createStoreWrapper({
    task: [{ id: 'a' }, { id: 'b' }],
    label: [{ id: 'l', isDeleted: false }],
  });
  const { result } = renderHook(
    () => ({
      all: [...useSyncQueryAll('task').keys()],
      atom: useAtomValue(cacheTaxonomy.task.all).list.map(({ id }) => id),
      one: useAtomValue(cacheTaxonomy.task.byId('a')),
      labels: useSyncQueryModelsByValue('label', 'isDeleted', false).length,
    }),
    { wrapper: page.wrapper },
  );
  expect(result.current).toMatchObject({ all: ['a', 'b'], atom: ['a', 'b'], one: { id: 'a' }, labels: 1 });
  // The last argument makes this a reset. The payload names neither the old tasks nor any label,
  // so `a`, `b` and `l` can disappear only if the whole store is replaced and every reader is
  // invalidated.
  act(() => page.desktop.receive({ task: [TaskRecord.create({ id: 'c' } as TaskRecord)] }, {}, true));
  expect(result.current).toEqual({ all: ['c'], atom: ['c'], one: null, labels: 0 });
});

test('a selector computes once, then updates incrementally, and does no work on a re-render', async () => {
  const page = await createStoreWrapper({ task: [{ id: 'a', title: 'Milk' }] });
  const getValue = vi.fn((store) => store.task.size as number);
  const getUpdatedValue = vi.fn((_previous: number, { store }) => store.task.size as number);
  // Created outside the hook callback, so that each render passes the same selector object.
  const selector = { getValue, getUpdatedValue };
  const { rerender } = renderHook(() => useSyncStoreSubscription(selector), { wrapper: page.wrapper });
  act(() => rename(page.sync, 'a', 'Oat milk'));
  act(() => rename(page.sync, 'a', 'Soy milk'));
  rerender();
  // One initial computation and one update for each of the two renames. The call to `rerender`
  // adds nothing to either count.
  expect([getValue.mock.calls.length, getUpdatedValue.mock.calls.length]).toEqual([1, 2]);
});

test('an update event does not repeat earlier unsynced edits', async () => {
  const page = await createStoreWrapper({ task: [{ id: 'a' }, { id: 'b' }] });
  const { result } = renderHook(useSyncContext, { wrapper: page.wrapper });
  const emitted: string[] = [];
  result.current.onAnyUpdate(({ changes }) => emitted.push([...changes.task.keys()].join()));
  // The titles become `0`, `1` and `2`, so each rename is a real change, including the second one
  // of `a`. If events accumulated unsynced edits, the second entry would be `a,b` instead of `b`.
  for (const id of 'aba') act(() => rename(page.sync, id, `${emitted.length}`));
  expect(emitted).toEqual(['a', 'b', 'a']);
});

test('an archived record is removed from `all` but stays in `byId`', async () => {
  const page = await createStoreWrapper({ board: [{ id: 'a' }, { id: 'b' }] });
  const { result } = renderHook(
    () => ({ all: useAtomValue(cacheTaxonomy.board.all), one: useAtomValue(cacheTaxonomy.board.byId('a')) }),
    { wrapper: page.wrapper },
  );
  const board = result.current.one;
  if (!board) throw new Error('no board');
  // Archiving is an ordinary update to the status, so the record stays in the store and is only
  // filtered out of `all`.
  act(() => page.sync.update({ board: [changeRecord('board', board, { status: BoardStatus.ARCHIVED }, 1)] }));
  expect(result.current.all.list.map(({ id }) => id)).toEqual(['b']);
  expect([...result.current.all.dictionary.keys()]).toEqual(['b']);
  expect(result.current.one).toMatchObject({ id: 'a', status: BoardStatus.ARCHIVED });
});

test('useSyncQueryModelsByValue updates when the queried field changes', async () => {
  const page = await createStoreWrapper({
    task: [
      { id: 'a', title: 'Milk' },
      { id: 'b', title: 'Bread' },
    ],
  });
  // The three queries run in a fixed order on each render, as hooks require, and their results are
  // joined into one string of IDs per flag.
  const { result } = renderHook(
    () =>
      [SyncQueryModelFlag.EQUAL, SyncQueryModelFlag.NOT, SyncQueryModelFlag.EMPTY].map((flag) =>
        useSyncQueryModelsByValue('task', 'title', 'Milk', flag)
          .map(({ id }) => id)
          .join(),
      ),
    { wrapper: page.wrapper },
  );
  expect(result.current).toEqual(['a', 'b', '']);
  // Now both titles equal `Milk`, so `b` must move from the second result to the first.
  act(() => rename(page.sync, 'b', 'Milk'));
  expect(result.current).toEqual(['a,b', '', '']);
  // The opposite move: `a` stops matching and must leave the first result for the second, while
  // `b` stays.
  act(() => rename(page.sync, 'a', 'Butter'));
  expect(result.current).toEqual(['b', 'a', '']);
});
