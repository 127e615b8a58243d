/*
 * Tests hooks that derive lists, counters and labels from synced records, and one that creates
 * tasks. The tests seed records through `renderWithRecords`, render the hooks against them and
 * check what the hooks return. The first test also looks at what was written, and the counter test
 * changes a list afterwards to see the counts follow.
 */
import { act, cleanup, waitFor } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { useSyncCategories } from '../categories/useSyncCategories';
import { useSyncUpdateCategories } from '../categories/useSyncUpdateCategories';
import { useSyncTasksLabels } from '../labels/useSyncTasksLabels';
import { useSyncTaskGroupsShortcutAllTasksCounter } from '../taskGroups/useSyncTaskGroupsShortcutAllTasksCounter';
import { useSyncTaskGroupsShortcutNextSevenDaysCounter } from '../taskGroups/useSyncTaskGroupsShortcutNextSevenDaysCounter';
import { useSyncCreateTask } from './useSyncCreateTask';

// Unmounts the hooks so that their subscriptions don't carry over into the next test.
afterEach(cleanup);

test('repairs missing and duplicate list positions in one write, even with two subscribers', async () => {
  const { result, desktop } = await renderWithRecords(
    {
      category: [
        { id: 'a', position: '8000' },
        { id: 'b', position: '8000' },
        { id: 'c' },
        { id: 'gone', isDeleted: 1 },
      ],
    },
    () => [useSyncCategories(), useSyncCategories()],
  );
  // The deleted list is left out. The positions are hexadecimal: a keeps 8000, its duplicate b
  // moves 4 up to 8004, and c, which had none, goes 4 below the first to 7ffc.
  expect(result.current[1]?.categories.map(({ id, position }) => `${id} ${position}`)).toEqual([
    'c 7ffc',
    'a 8000',
    'b 8004',
  ]);
  // Both subscribers see the same faulty positions, so a repair by each of them would show up as a
  // second write.
  expect(desktop.written).toHaveLength(1);
});

test('the sidebar counters count open tasks outside grocery lists and open cards assigned to the user', async () => {
  const [past, far] = [Date.UTC(2020, 0, 1), Date.UTC(2200, 0, 1)];
  const { result } = await renderWithRecords(
    {
      category: [{ id: 'home' }, { id: 'work' }, { id: 'shop', isGroceryList: true }],
      task: [
        { id: 'overdue', categoryId: 'work', dueDate: past },
        { id: 'someday', categoryId: 'home', dueDate: 0 },
        { id: 'far', categoryId: 'home', dueDate: far },
        { id: 'checked', categoryId: 'home', dueDate: past, status: TaskStatus.CHECKED },
        { id: 'sub-task', categoryId: 'home', dueDate: past, parentGlobalTaskId: 'far' },
        { id: 'grocery', categoryId: 'shop', dueDate: past },
      ],
      section: [{ id: 'todo' }],
      card: [
        { id: 'overdue', owners: ['ada'], dueDate: '2020-01-01' },
        { id: 'someday', owners: ['ada'] },
        { id: 'checked', owners: ['ada'], isChecked: true },
        { id: 'of Bob', owners: ['bob'] },
      ].map((card) => ({ ...card, sectionId: 'todo' })),
    },
    () => ({
      counts: [useSyncTaskGroupsShortcutAllTasksCounter(), useSyncTaskGroupsShortcutNextSevenDaysCounter()],
      updateLists: useSyncUpdateCategories(),
    }),
  );
  // The 5 are the tasks overdue, someday and far plus Ada's two open cards. The 2 are the overdue
  // task and the overdue card, as a due date of 0 or none doesn't count as due soon.
  expect(result.current.counts).toEqual([5, 2]);
  // Deleting the list takes its one open task, which is overdue, out of both counts.
  act(() => result.current.updateLists([{ id: 'work', key: 'isDeleted', value: 1 }]));
  await waitFor(() => expect(result.current.counts).toEqual([4, 1]));
});

test('a label that only some of the selected tasks have is mixed', async () => {
  const selection = new Set(['a', 'b', 'gone']);
  const { result } = await renderWithRecords(
    {
      label: [{ id: 'all' }, { id: 'some' }, { id: 'deleted', isDeleted: true }],
      task: [
        { id: 'a', labels: ['all', 'some', 'deleted'] },
        { id: 'b', labels: ['all'] },
      ],
    },
    () => useSyncTasksLabels(selection),
  );
  // The selected ID without a task is ignored; otherwise the label that a and b share would be
  // mixed too. The deleted label is dropped although a still refers to it.
  expect(result.current).toEqual({ labels: ['all', 'some'], mixedSelectionLabels: ['some'] });
});

// In the first case the list has no record at all, in the second its record is still there but
// marked as deleted. Both must lead to the default list.
test.each([
  ['another device', []],
  ['another window', [{ id: 'gone', isDeleted: 1 as const }]],
])('a task for a list that %s has deleted meanwhile goes to the default list', async (_, deleted) => {
  const { result } = await renderWithRecords(
    { category: [{ id: 'home', isDefault: true }, ...deleted] },
    useSyncCreateTask,
  );
  expect(result.current({ title: 'Glaze', categoryId: 'gone' }).task.categoryId).toBe('home');
});
