/*
 * Tests the functions that compute updates for tasks, My Day entries, lists and labels, without
 * rendering anything. Most tests build a small store from a layout string, call an update function
 * and check the records it returns. Where a later step depends on the result, the updates are
 * first written back to the test store, so that it sees the state that a real sequence of changes
 * would leave.
 */
import { describe, expect, test } from 'vitest';
import { createRandom } from '../../../../test/createRandom';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStore } from '../../../model/store/SyncStore';
import { createCategory, updateCategories, updateDefaultCategory } from '../categories/categoryUpdates';
import { updateTaskLabels, updateTasksLabels } from '../labels/taskLabelUpdates';
import { updateMyDayEntries } from '../myDay/updateMyDayEntries';
import { createTestStore, writeToTestStore } from '../store/testStore';
import { createAnyTaskGroupsGrouper } from '../taskGroups/createAnyTaskGroupsGrouper';
import { getSubTasksGroup, updateSubTasksGroup } from '../taskGroups/subTaskGroups';
import { TaskDueDateGroup } from '../taskGroups/TaskDueDateGroup';
import type { TaskGroupCid } from '../taskGroups/TaskGroup';
import { TaskGroupsFilter } from '../taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../taskGroups/TaskGroupsType';
import { updateTasksInGroups } from '../taskGroups/updateTasksInGroups';
import { clearCompletedTasks } from './clearCompletedTasks';
import { createTask } from './createTask';
import { repositionTasks } from './repositionTasks';

const { CHECKED, UNCHECKED, DONE } = TaskStatus;
/**
 * The dates are in local time. The repeating task below is due an hour after this, so its current
 * occurrence is still ahead but on the same day.
 */
const now = new Date(2027, 0, 4, 8).getTime();
const daily = {
  dueDate: new Date(2027, 0, 4, 9).getTime(),
  repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_DAY,
  alert: TaskAlertRecord.create({ repeatStartsOn: new Date(2027, 0, 4, 9).getTime() }),
};

/**
 * Builds lists from a layout: "ab|c" puts tasks a and b in list 0 and task c in list 1. Task positions start
 * at the same value in every list.
 */
function createLists(layout: string): SyncStore {
  // An empty part makes an empty list, so "abc|" has two lists and "|" has two without tasks.
  const lists = layout.split('|');
  return createTestStore({
    category: lists.map((_, index) => ({ id: `${index}`, name: `${index}`, position: `800${index}` })),
    task: lists.flatMap((ids, list) =>
      [...ids].map((id, place) => ({ id, categoryId: `${list}`, position: `800${place}` })),
    ),
  });
}

/**
 * Sets the fields directly, without the side effects of the update functions, so a test can also
 * create states such as duplicate positions.
 */
function change(store: SyncStore, id: string, fields: Partial<TaskRecord>): void {
  store.set('task', { ...store.task.get(id), ...fields });
}

describe('a batch move', () => {
  // Moves the tasks, writes the result and returns the layout in the notation that `createLists`
  // takes. With another filter, the parts stand for that filter's groups instead of lists.
  function move(
    store: SyncStore,
    ids: string,
    targetGroupCid: TaskGroupCid,
    groupsFilter = TaskGroupsFilter.CATEGORY,
  ) {
    const grouper = createAnyTaskGroupsGrouper({ groupsType: TaskGroupsType.ALL_TASKS, groupsFilter });
    const { groups } = grouper.createGroups(store, now);
    const { updates } = repositionTasks({
      now,
      groups,
      grouper,
      batchSelections: new Set(ids),
      targetGroupCid,
      store,
    });
    writeToTestStore(store, updates);
    const after = grouper.createGroups(store, now);
    // Grouping again returns updates if it has to repair positions. Getting none shows that the
    // move itself left the positions in order, which the layout alone wouldn't tell.
    expect(after.updates, 'position repairs').toBeUndefined();
    return { updates, layout: after.groups.map(([, tasks]) => tasks.map(({ id }) => id).join('')).join('|') };
  }

  // The third case takes tasks from three lists, one of them the target: they arrive as b, e, f,
  // in display order and not in the order of selection. In the last case a is already on top, but
  // c still has to move up behind it.
  test.each([
    ['abc|de', 'cab', '1', '|abcde'],
    ['abc|', 'abc', '1', '|abc'],
    ['ab|cde|f', 'fbe', '1', 'a|befcd|'],
    ['abcd', 'db', '0', 'bdac'],
    ['abcd', 'ac', '0', 'acbd'],
  ])('in %s, moving %s to list %s results in %s', (layout, ids, target, expected) => {
    expect(move(createLists(layout), ids, target).layout).toBe(expected);
  });

  // The cases are tasks that are already on top in the same order, an ID without a task, and a
  // group that doesn't exist.
  test.each([
    ['ab', '0'],
    ['x', '1'],
    ['ab', 'gone'],
  ])('of %s to list %s writes nothing', (ids, target) => {
    expect(move(createLists('abc|d'), ids, target).updates).toBeUndefined();
  });

  test('to another day moves only the current occurrence of a repeating task', () => {
    const store = createLists('abc');
    change(store, 'b', daily);
    // The repeating task b is due today, so its group is displayed before that of a and c, which
    // have no due date set here. That is why b comes first.
    expect(move(store, 'abc', TaskDueDateGroup.TOMORROW, TaskGroupsFilter.TIME).layout).toBe('|bac||');
    expect(store.task.get('b')).toMatchObject({
      dueDate: new Date(2027, 0, 5, 9).getTime(),
      alert: daily.alert,
    });
  });

  // All rounds share one store, so the positions left by one move are the starting point of the
  // next.
  test('always finds a position above the first task, even after thousands of moves', () => {
    const random = createRandom(3);
    const store = createLists('abcdef');
    // This is close to the lowest four-digit position, so the room above the first task soon runs
    // out and positions have to get longer.
    change(store, 'a', { position: '0010' });
    let order = [...'abcdef'];
    for (let round = 0; round < 8000; round++) {
      // Filtering the current order keeps the chosen tasks in display order, as the move does. A
      // round that chooses none, or just the tasks on top, expects no change.
      const chosen = order.filter(() => random.chance(0.5));
      order = [...chosen, ...order.filter((id) => !chosen.includes(id))];
      expect(move(store, chosen.join(''), '0').layout).toBe(order.join(''));
    }
    const { task } = createTask({ title: 'New', categoryId: '0', store });
    // More than four digits shows that the room did run out. The upper limit shows that the length
    // doesn't grow with the number of moves.
    expect(task.position?.length).toBeGreaterThan(4);
    expect(task.position?.length).toBeLessThan(20);
  });
});

describe('My Day', () => {
  // Task a has two entries, one pinned and one dismissed, so the tests can tell a change to one
  // entry from a change to all entries of a task.
  function createDay(): SyncStore {
    const store = createLists('abc');
    writeToTestStore(store, {
      myDayEntry: [
        {
          id: 'a1',
          referencedObjectId: 'a',
          position: '7000',
          visibilityStatus: MyDayEntryVisibilityStatus.PINNED,
        },
        { id: 'b1', referencedObjectId: 'b', position: '8000' },
        { id: 'c1', referencedObjectId: 'c', position: '9000' },
        {
          id: 'a2',
          referencedObjectId: 'a',
          position: 'a000',
          visibilityStatus: MyDayEntryVisibilityStatus.DISMISSED,
        },
      ],
    });
    return store;
  }
  const setStatus = (store: SyncStore, ids: string, value: TaskStatus) =>
    writeToTestStore(
      store,
      updateTasksInGroups({
        ops: [...ids].map((id) => ({ id, key: 'status', value })),
        groups: [],
        now,
        store,
      }),
    );
  // Leaves out the dismissed entry a2, whose status and visibility are checked separately.
  const describeDay = (store: SyncStore) =>
    ['a1', 'b1', 'c1']
      .map((id) => store.myDayEntry.get(id))
      .map((entry) => `${entry && MyDayEntryStatus[entry.status]} ${entry?.position}`);
  const checkEntry = (store: SyncStore, id: string) =>
    writeToTestStore(
      store,
      updateMyDayEntries({
        updates: [{ id, key: 'status', value: MyDayEntryStatus.CHECKED }],
        store,
        now,
      }).toUpdates(),
    );

  test('entries take the status of their tasks and get distinct positions', () => {
    const store = createDay();
    setStatus(store, 'ab', CHECKED);
    // The checked entries go behind c1 at 9000, 4 apart. The dismissed a2 at a000 doesn't count as
    // the last entry, or they would come after it.
    expect(describeDay(store)).toEqual(['CHECKED 9004', 'CHECKED 9008', 'UNCHECKED 9000']);
    setStatus(store, 'b', UNCHECKED);
    // The reopened entry goes between the last unchecked entry at 9000 and the first checked one
    // at 9004, which gives 9002.
    expect(describeDay(store)).toEqual(['CHECKED 9004', 'UNCHECKED 9002', 'UNCHECKED 9000']);
  });

  test('checking an entry checks its task and unpins it, and a dismissed entry stays dismissed', () => {
    const store = createDay();
    checkEntry(store, 'a1');
    expect(store.task.get('a')?.status).toBe(CHECKED);
    // The status spreads through the task to its other entry, but unpinning applies just to the
    // entry that was checked.
    expect([store.myDayEntry.get('a1'), store.myDayEntry.get('a2')]).toMatchObject([
      { visibilityStatus: MyDayEntryVisibilityStatus.DEFAULT, visibilityStatusSyncCounter: 1, date: now },
      { visibilityStatus: MyDayEntryVisibilityStatus.DISMISSED, status: MyDayEntryStatus.CHECKED },
    ]);
  });

  test('dismissing an entry also dismisses the one that another device has added for the same task', () => {
    const store = createDay();
    // This second entry for task b is not named in the update, so it can only be found through the
    // task it refers to.
    store.set('myDayEntry', { id: 'b2', referencedObjectId: 'b', position: 'a000' });
    const value = MyDayEntryVisibilityStatus.DISMISSED;
    const updates = [{ id: 'b1', key: 'visibilityStatus', value } as const];
    writeToTestStore(store, updateMyDayEntries({ updates, store, now }).toUpdates());
    expect(['b1', 'b2', 'c1'].map((id) => store.myDayEntry.get(id)?.visibilityStatus)).toEqual([
      value,
      value,
      MyDayEntryVisibilityStatus.DEFAULT,
    ]);
  });

  test('checking the entry of a repeating task advances the task', () => {
    const store = createDay();
    change(store, 'b', daily);
    checkEntry(store, 'b1');
    expect(store.task.get('b')).toMatchObject({
      status: UNCHECKED,
      dueDate: new Date(2027, 0, 5, 9).getTime(),
    });
    // The fourth task is the copy that records the completed occurrence. The original stays open
    // with its due date moved on by a day.
    expect(store.task.size).toBe(4);
  });
});

describe('lists', () => {
  test('deleting a list archives its tasks, but not sub-tasks whose parent is in another list', () => {
    const store = createLists('abc|d');
    // Both sub-tasks are in the list to be deleted, but the parent of b is deleted with it, while
    // the parent of c is in list 1.
    change(store, 'b', { parentGlobalTaskId: 'a', status: CHECKED });
    change(store, 'c', { parentGlobalTaskId: 'd' });
    store.set('myDayEntry', { id: 'entry', referencedObjectId: 'a' });
    const { categories, tasks, myDayEntry } = updateCategories({
      ...store,
      categories: store.category,
      tasks: store.task,
      myDayEntries: store.myDayEntry,
      updates: [
        { id: '0', key: 'isDeleted', value: 1 },
        { id: '0', key: 'name', value: 'Too late' },
        { id: '1', key: 'name', value: 'Trailing ' },
      ],
    });
    // The new name for list 0 is ignored because the list was deleted by the update before it. The
    // one for list 1 is ignored because it ends in a space, so that list isn't returned at all.
    expect([...categories.values()]).toMatchObject([{ id: '0', name: '0', isDeleted: 1, dirty: 1 }]);
    // Instead of being archived, c moves to the list of its parent. The task d is missing because
    // it didn't change.
    expect([...tasks.values()]).toMatchObject([
      { id: 'a', status: DONE, deleted: 1 },
      { id: 'b', status: DONE, deleted: 1 },
      { id: 'c', status: UNCHECKED, categoryId: '1' },
    ]);
    expect(myDayEntry.get('entry')?.status).toBe(MyDayEntryStatus.CHECKED);
  });

  // A new default also takes the flag from the old one, so two lists change. Choosing the current
  // default or an unknown list changes nothing, which leaves the old default in place.
  test.each([
    ['1', ['0 false', '1 true']],
    ['0', []],
    ['gone', []],
  ])('making list %s the default changes %j', (categoryId, expected) => {
    const { category: categories } = createTestStore({
      category: [{ id: '0', isDefault: true }, { id: '1' }],
    });
    const changed = updateDefaultCategory({ categories, categoryId, clientSyncCounter: 1 });
    expect(changed.map(({ id, isDefault }) => `${id} ${isDefault}`)).toEqual(expected);
  });

  test('a new list is positioned last and needs a valid name', () => {
    const { category } = createLists('|');
    // The two lists are at 8000 and 8001, and the new one goes 4 behind the last.
    expect(createCategory(category.values(), { name: 'Work' })).toMatchObject({ position: '8005', dirty: 1 });
    expect(() => createCategory([], { name: ' Work' })).toThrow('createCategory(): "name" is invalid');
  });
});

describe('labels', () => {
  function createLabelled(): SyncStore {
    const store = createLists('ab');
    writeToTestStore(store, { label: [...'1234'].map((id) => ({ id, name: id })) });
    // Task b has no labels, so the labels of a are mixed in a selection of both. The checked
    // status is for the test of archiving.
    change(store, 'a', { labels: ['2', '3', '4'], status: CHECKED });
    return store;
  }
  const edit = (id: string, isDeleted: boolean) => ({ id, name: id, color: '#0da5f3', isDeleted });

  test('a batch edit adds the selected labels, keeps the mixed ones and removes the rest', () => {
    const { updates, analyticsExtras } = updateTasksLabels({
      tasksIds: ['a', 'b', 'gone'],
      labelsIds: ['1', '2', '3'],
      mixedSelectionLabels: ['3', '4'],
      labelsModelViewsUpdates: [edit('2', true)],
      store: createLabelled(),
    });
    // Label 1 is added to both tasks. Label 3 is mixed, so a keeps it and b doesn't get it. Label
    // 4 is mixed too, but no longer selected, so a loses it. Label 2 is selected but deleted in
    // the same edit, and the unknown task is skipped.
    expect(updates).toMatchObject({
      label: [{ id: '2', isDeleted: true }],
      task: [{ labels: ['1', '3'] }, { labels: ['1'] }],
    });
    expect(analyticsExtras[0]).toEqual({ extra_double1: 2, extra_double2: 1, extra_double3: 2 });
  });

  // The same labels in another order write nothing. A label created in the same edit can be
  // selected at once, while an ID without a label is dropped. Deleting a label also removes it
  // from the selection.
  test.each([
    [['4', '3', '2'], [], undefined],
    [['2', 'new', 'unknown'], [edit('new', false)], ['2', 'new']],
    [['2', '3', '4'], [edit('3', true)], ['2', '4']],
  ])('selecting the labels %j with the edits %j writes %j', (taskLabelsIds, labelsUpdates, expected) => {
    const { label: labels, task: tasks } = createLabelled();
    const task = tasks.get('a') as TaskRecord;
    expect(
      updateTaskLabels({ taskLabelsIds, labelsUpdates, labels, task, clientSyncCounter: 1 }).task?.[0]
        ?.labels,
    ).toEqual(expected);
  });

  test('a checked task that is in several label groups is archived once', () => {
    const view = { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TaskGroupsFilter.LABEL };
    // The task is in the groups of labels 2, 3 and 4. Matching an array also compares its length,
    // so a second record for the task would fail here.
    expect(clearCompletedTasks({ ...view, store: createLabelled() })?.task).toMatchObject([
      { id: 'a', status: DONE },
    ]);
  });
});

test('repairs duplicate sub-task positions, and keeps the same array after unrelated changes', () => {
  const store = createLists('pabx');
  for (const id of 'ab') change(store, id, { parentGlobalTaskId: 'p', position: '8000' });
  const options = { parentGlobalTaskId: 'p', clientSyncCounter: 1, tasks: store.task };
  const { group, updates } = getSubTasksGroup(options);
  // The first of the two keeps 8000 and just the second is written.
  expect(updates?.task).toMatchObject([{ id: 'b', position: '8004' }]);
  writeToTestStore(store, updates);

  // `toBe` compares identity: x isn't a sub-task of p, and b is already in the group as it is
  // stored, so no new array may be made.
  expect(updateSubTasksGroup({ ...options, group, updatedTasksId: ['x', 'b'] }).group).toBe(group);
  change(store, 'a', { status: DONE });
  // The archived a leaves the group, and x joins it ahead of b because 7000 sorts before 8004.
  change(store, 'x', { parentGlobalTaskId: 'p', position: '7000' });
  expect(updateSubTasksGroup({ ...options, group, updatedTasksId: ['a', 'x'] }).group).toMatchObject([
    { id: 'x' },
    { id: 'b' },
  ]);
});
