/*
 * Runs two hooks against a store built by createStoreWrapper. The first test makes three
 * successive edits to one task and checks the label counts after each, so it covers the
 * incremental path as well as the first full count. The second is a table of renames of one label,
 * where an expected undefined means the hook refused the name.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { changeRecord } from '../updates/changeRecord';
import { useSyncLabelsWithTasksCount } from './useSyncLabelsWithTasksCount';
import { useSyncUpdateLabelName } from './useSyncUpdateLabelName';

afterEach(cleanup);

const COLOR = '#0da5f3';

test('counts the open tasks of each label across edits and excludes sub-tasks', async () => {
  const { sync, wrapper } = await createStoreWrapper({
    label: [
      { id: 'shop', name: 'Shop' },
      { id: 'home', name: 'Home' },
      { id: 'gone', name: 'Gone', isDeleted: true },
    ],
    task: [
      { id: 'a', labels: ['shop', 'home'] },
      { id: 'b', labels: ['shop'] },
      { id: 'part', labels: ['shop'], parentGlobalTaskId: 'a' },
    ],
  });
  const { result } = renderHook(useSyncLabelsWithTasksCount, { wrapper });
  const getCounts = () => Object.fromEntries(result.current.labelsTasksCount);
  expect(getCounts()).toEqual({ shop: 2, home: 1 });

  // Reads task 'a' from the store again on each call, so every edit builds on the one before: the
  // status edits keep the labels set by the first edit.
  const edit = (values: Partial<TaskRecord>) =>
    act(() =>
      sync.update({ task: [changeRecord('task', sync.read().task.get('a') as TaskRecord, values, 1)] }),
    );
  edit({ labels: ['home'] });
  expect(getCounts()).toEqual({ shop: 1, home: 1 });
  // Checking the task takes home from 1 to 0, and the key stays in the map with the value 0.
  edit({ status: TaskStatus.CHECKED });
  expect(getCounts()).toEqual({ shop: 1, home: 0 });
  edit({ status: TaskStatus.UNCHECKED });
  expect(getCounts()).toEqual({ shop: 1, home: 1 });
});

test.each([
  ['an unused name', ' Market ', 'Market'],
  ['the name of a label with the same colour', 'Home', undefined],
  ['the name of a label with a different colour', 'Work', 'Work'],
  ['its current name with surrounding spaces', ' Shop ', undefined],
])('validates renaming a label to %s', async (_, name, expected) => {
  const { wrapper } = await createStoreWrapper({
    label: [
      { id: 'shop', name: 'Shop', color: COLOR },
      { id: 'home', name: 'Home', color: COLOR },
      { id: 'work', name: 'Work', color: '#ff3d56' },
    ],
  });
  // 'shop' and 'home' share a colour while 'work' has another, so the name Home is refused and
  // Work is accepted.
  const { result } = renderHook(useSyncUpdateLabelName, { wrapper });
  expect(result.current('shop', name)?.name).toBe(expected);
});
