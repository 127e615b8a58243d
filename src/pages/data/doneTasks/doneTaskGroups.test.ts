/*
 * Checks how archived tasks are grouped, counted, searched and taken off the list after a restore,
 * with small literal tasks sorted from newest to oldest where the order matters.
 */
import { expect, test } from 'vitest';
import { countTasksFrom, filterDoneTasks, groupDoneTasks, removeRestored } from './doneTaskGroups';

/**
 * A date and time without an offset is read as local time, so the expected days hold in every time
 * zone.
 */
const at = (time: string, title = time) => ({
  id: time,
  title,
  statusUpdateTime: new Date(`2031-05-${time}`).getTime(),
});
const midnight = (day: string) => new Date(`2031-05-${day}T00:00`).getTime();

const TASKS = [at('02T00:10'), at('01T23:50'), at('01T08:00')];

test('tasks are grouped by local day, and counted from a time on', () => {
  expect(groupDoneTasks(TASKS).map(({ id }) => id)).toEqual([
    '2031-05-02',
    '02T00:10',
    '2031-05-01',
    '01T23:50',
    '01T08:00',
  ]);
  // Midnight of the 3rd is later than all tasks, that of the 2nd lets in 00:10 only, and that of
  // the 1st all three.
  expect(['03', '02', '01'].map((day) => countTasksFrom(TASKS, midnight(day)))).toEqual([0, 1, 3]);
});

test('the search ignores blanks around the text, but not its case', () => {
  const tasks = [at('02T10:00', 'Buy Milk'), at('01T10:00', 'Buy milk')];
  expect(filterDoneTasks(tasks, ' Milk ')).toEqual([tasks[0]]);
  expect(filterDoneTasks(tasks, '  ')).toEqual(tasks);
});

test.each([
  ['pack', 'map tent'],
  // Its task comes back, too, and brings the other sub-task along.
  ['bag', 'map tent'],
  ['map', 'tent'],
  ['tent', 'pack bag hat map'],
])('restoring "%s" leaves %s', (restoredId, expected) => {
  // "map" was archived at 1 and its task at 2, so restoring "pack" leaves it behind.
  const subTask = { parentGlobalTaskId: 'pack', statusUpdateTime: 2 };
  const tasks = [
    { id: 'pack', parentGlobalTaskId: null, statusUpdateTime: 2 },
    { ...subTask, id: 'bag' },
    { ...subTask, id: 'hat' },
    { ...subTask, id: 'map', statusUpdateTime: 1 },
    { id: 'tent', parentGlobalTaskId: null, statusUpdateTime: 2 },
  ];
  expect(
    removeRestored(tasks, restoredId)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(expected);
});
