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

type Frame = Awaited<ReturnType<typeof createStoreWrapper>>;

const rename = (sync: Frame['sync'], id: string, title: string) => {
  const task = sync.read().task.get(id) as TaskRecord;
  sync.update({ task: [changeRecord('task', task, { title }, 1)] });
};

test('a record is followed through edits, answers and its end', async () => {
  const frame = await createStoreWrapper({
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
    { wrapper: frame.wrapper },
  );
  expect(result.current).toEqual(['Milk', 'Milk']);

  const before = renders;
  act(() => rename(frame.sync, 'b', 'Rye bread'));
  expect(renders).toBe(before);
  act(() =>
    frame.desktop.receive({ task: [TaskRecord.create({ id: 'a', title: 'Soy milk' } as TaskRecord)] }),
  );
  expect(result.current).toEqual(['Soy milk', 'Soy milk']);
  act(() => rename(frame.sync, 'a', 'Oat milk'));
  expect(result.current).toEqual(['Oat milk', 'Oat milk']);
  act(() => frame.desktop.receive({}, { task: ['a'] }));
  expect(result.current).toEqual([undefined, undefined]);
});

test('after a reset nothing of the old records is left', async () => {
  const frame = await createStoreWrapper({
    task: [{ id: 'a' }, { id: 'b' }],
    label: [{ id: 'l', isDeleted: false }],
  });
  const { result } = renderHook(
    () => ({
      all: [...useSyncQueryAll('task').keys()],
      cell: useAtomValue(cacheTaxonomy.task.all).list.map(({ id }) => id),
      one: useAtomValue(cacheTaxonomy.task.byId('a')),
      labels: useSyncQueryModelsByValue('label', 'isDeleted', false).length,
    }),
    { wrapper: frame.wrapper },
  );
  expect(result.current).toMatchObject({ all: ['a', 'b'], cell: ['a', 'b'], one: { id: 'a' }, labels: 1 });
  act(() => frame.desktop.receive({ task: [TaskRecord.create({ id: 'c' } as TaskRecord)] }, {}, true));
  expect(result.current).toEqual({ all: ['c'], cell: ['c'], one: null, labels: 0 });
});

test('a selector computes once, then follows, and does nothing when it is drawn again', async () => {
  const frame = await createStoreWrapper({ task: [{ id: 'a', title: 'Milk' }] });
  const getValue = vi.fn((store) => store.task.size as number);
  const getUpdatedValue = vi.fn((_previous: number, { store }) => store.task.size as number);
  const selector = { getValue, getUpdatedValue };
  const { rerender } = renderHook(() => useSyncStoreSubscription(selector), { wrapper: frame.wrapper });
  act(() => rename(frame.sync, 'a', 'Oat milk'));
  act(() => rename(frame.sync, 'a', 'Soy milk'));
  rerender();
  expect([getValue.mock.calls.length, getUpdatedValue.mock.calls.length]).toEqual([1, 2]);
});

test('edits that still wait to be sent are not told of again', async () => {
  const frame = await createStoreWrapper({ task: [{ id: 'a' }, { id: 'b' }] });
  const { result } = renderHook(useSyncContext, { wrapper: frame.wrapper });
  const heard: string[] = [];
  result.current.onAnyUpdate(({ changes }) => heard.push([...changes.task.keys()].join()));
  for (const id of 'aba') act(() => rename(frame.sync, id, `${heard.length}`));
  expect(heard).toEqual(['a', 'b', 'a']);
});

test('archived records leave the lists, but not their own cell', async () => {
  const frame = await createStoreWrapper({ board: [{ id: 'a' }, { id: 'b' }] });
  const { result } = renderHook(
    () => ({ all: useAtomValue(cacheTaxonomy.board.all), one: useAtomValue(cacheTaxonomy.board.byId('a')) }),
    { wrapper: frame.wrapper },
  );
  const board = result.current.one;
  if (!board) throw new Error('no board');
  act(() =>
    frame.sync.update({ board: [changeRecord('board', board, { status: BoardStatus.ARCHIVED }, 1)] }),
  );
  expect(result.current.all.list.map(({ id }) => id)).toEqual(['b']);
  expect([...result.current.all.dictionary.keys()]).toEqual(['b']);
  expect(result.current.one).toMatchObject({ id: 'a', status: BoardStatus.ARCHIVED });
});

test('records are found by a field as it changes', async () => {
  const frame = await createStoreWrapper({
    task: [
      { id: 'a', title: 'Milk' },
      { id: 'b', title: 'Bread' },
    ],
  });
  const { result } = renderHook(
    () =>
      [SyncQueryModelFlag.EQUAL, SyncQueryModelFlag.NOT, SyncQueryModelFlag.EMPTY].map((flag) =>
        useSyncQueryModelsByValue('task', 'title', 'Milk', flag)
          .map(({ id }) => id)
          .join(),
      ),
    { wrapper: frame.wrapper },
  );
  expect(result.current).toEqual(['a', 'b', '']);
  act(() => rename(frame.sync, 'b', 'Milk'));
  expect(result.current).toEqual(['a,b', '', '']);
  act(() => rename(frame.sync, 'a', 'Butter'));
  expect(result.current).toEqual(['b', 'a', '']);
});
