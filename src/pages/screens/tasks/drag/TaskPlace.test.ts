/*
 * Checks keyboard-style moves of a task between positions by running getAdjacentPlace over two
 * small groups and comparing the result, flattened to "group index" or "nowhere", with the
 * expected text.
 */
import { expect, test } from 'vitest';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { getAdjacentPlace } from './TaskPlace';

/**
 * Each character becomes the ID of one task, and only `x` is checked, so 'abx' has two open tasks
 * followed by a checked one.
 */
const createGroup = (cid: string, tasks: string) => [
  { cid },
  [...tasks].map((id) =>
    TaskRecord.create({ id, status: id === 'x' ? TaskStatus.CHECKED : TaskStatus.UNCHECKED }),
  ),
];
const GROUPS = [createGroup('today', 'abx'), createGroup('later', 'c')] as unknown as TaskGroups;

// The first two columns only name the case. Moving `b` down fails because index 2 is not below the
// two open tasks.
test.each([
  ['a', 'down', 'today', 0, 1, false, 'today 1'],
  ['the last open task', 'down', 'today', 1, 1, false, 'nowhere'],
  ['c', 'up', 'later', 0, -1, false, 'nowhere'],
  ['b', 'to the next group', 'today', 1, 1, true, 'later 1'],
  ['c', 'to the previous group', 'later', 0, -1, true, 'today 0'],
  ['c', 'to a group after the last', 'later', 0, 1, true, 'nowhere'],
] as const)('moving %s %s', (_, __, cid, index, step, isAcross, expected) => {
  const place = getAdjacentPlace(GROUPS, { groupCid: cid as never, index }, step, isAcross);
  expect(place ? `${place.groupCid} ${place.index}` : 'nowhere').toBe(expected);
});
