/*
 * Checks how tasks are sorted into the groups of a view, how those groups follow later changes,
 * and what a task becomes when it is dropped somewhere else. Fixed cases pin down day boundaries,
 * hidden lists and due dates, while seeded random stores compare incremental updates and drops
 * with groups rebuilt from the store. The groupers return record updates instead of saving them,
 * so a test has to write these to the store before it builds groups again. Dates are parsed in
 * local time, which makes the stubbed time zone shared state for the whole run.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { createRandom } from '../../../../test/createRandom';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { CategoryRecord } from '../../../model/records/CategoryRecord';
import { LabelRecord } from '../../../model/records/LabelRecord';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStore } from '../../../model/store/SyncStore';
import { createTestStore, writeToTestStore } from '../store/testStore';
import { ReccurrentTaskDueDateChangeType } from '../tasks/recurringTaskMove';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { createAnyTaskGroupsGrouper, createTaskGroups } from './createAnyTaskGroupsGrouper';
import { EMPTY_TAGS_FAKE_ID } from './createLabelGrouping';
import { createDueDateForNewTask, TaskDueDateGroup } from './TaskDueDateGroup';
import { findTaskGroup, type TaskGroups } from './TaskGroup';
import { TaskGroupsFilter } from './TaskGroupsFilter';
import { TaskGroupsType } from './TaskGroupsType';

/**
 * Unchecked tasks are the open ones. Archiving turns a task into DONE, so the tests below select
 * open tasks by comparing with UNCHECKED, not by excluding CHECKED.
 */
const { UNCHECKED, CHECKED, DONE } = TaskStatus;
const { TIME, CATEGORY, LABEL } = TaskGroupsFilter;
const { TODAY, TOMORROW, UPCOMING, SOMEDAY } = TaskDueDateGroup;

/** Parses a local time such as "2026-05-03T10:00". */
const at = (text: string) => new Date(text).getTime();

/**
 * Writes each group as its cid followed by its task IDs, so an empty group still shows up as a
 * bare cid, as in "work, home a".
 */
const print = (groups: TaskGroups) =>
  groups.map(([{ cid }, tasks]) => [cid, ...tasks.map(({ id }) => id)].join(' ')).join(', ');

// This has to run before the describe blocks, because their bodies call `at` while tests are being
// collected, before any hook runs.
vi.stubEnv('TZ', 'Europe/Berlin');
// Undoes the zone that a day boundary test has set, so that later tests parse their dates in
// Berlin again.
afterEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));

describe('day boundaries', () => {
  // In all zones but Kolkata, the clocks change in the night after the first date. In Santiago they change at
  // midnight, so that day starts at 01:00.
  test.each([
    ['Europe/Berlin', '2026-03-28', '2026-03-29', '2026-03-30'],
    ['Europe/Berlin', '2026-10-24', '2026-10-25', '2026-10-26'],
    ['America/New_York', '2026-03-07', '2026-03-08', '2026-03-09'],
    ['America/Santiago', '2026-09-05', '2026-09-06', '2026-09-07'],
    ['Australia/Lord_Howe', '2026-10-03', '2026-10-04', '2026-10-05'],
    ['Asia/Kolkata', '2026-12-30', '2026-12-31', '2027-01-01'],
  ])('in %s, today ends at the midnight after %s', (zone, today, tomorrow, later) => {
    // The zone must be set before the first call of `at`, which reads its text as local time.
    vi.stubEnv('TZ', zone);
    const now = at(`${today}T23:59:00`);
    // The keys become task IDs and mark the edges of each day. Adding fixed 24-hour days would
    // fail here: in Berlin, 48 hours after the start of 28 March is 01:00 on 30 March, so `third`
    // would count as tomorrow. In October the same sum gives 23:00 on the 25th, which is too early
    // for `nextLast`. `next` is at 01:00 because midnight doesn't exist that day in Santiago.
    const dueDates = {
      overdue: at(`${today}T00:00:00`) - 1,
      last: at(`${today}T23:59:59.999`),
      next: at(`${tomorrow}T01:00:00`),
      nextLast: at(`${tomorrow}T23:59:59.999`),
      third: at(`${later}T00:00:00`),
      never: null,
      removed: 0,
    };
    const task = Object.entries(dueDates).map(([id, dueDate]) => ({ id, dueDate, categoryId: 'home' }));
    const store = createTestStore({ category: [{ id: 'home' }], task });
    const show = (groupsType: TaskGroupsType) =>
      print(createTaskGroups({ groupsType, groupsFilter: TIME, store, now }).groups);

    // Overdue tasks belong to today, and a due date of 0 counts as no due date, just like null.
    expect(show(TaskGroupsType.ALL_TASKS)).toBe(
      'TODAY overdue last, TOMORROW next nextLast, UPCOMING third, SOMEDAY never removed',
    );
    // The group's cid is a single digit that depends on the date, so only its shape is checked.
    expect(show(TaskGroupsType.MYDAY)).toMatch(/^\d overdue last$/);
    // Seven groups are expected even if only three have tasks: the last part of the pattern
    // matches the four empty days.
    expect(show(TaskGroupsType.NEXT_SEVEN_DAYS)).toMatch(
      /^\d overdue last, \d next nextLast, \d third(, \d){4}$/,
    );
    // A new task for tomorrow is due at 9:00 on the local clock, even if the clocks change during
    // the night.
    expect(new Date(createDueDateForNewTask(TOMORROW, now) ?? 0).getHours()).toBe(9);
  });

  test('the Next 7 Days view starts today and ends before the same weekday next week', () => {
    const now = at('2026-05-01T12:00');
    // The first task is already four hours overdue at noon but still belongs to today. The other
    // two lie on either side of the end of the range, one minute apart.
    const days = ['2026-05-01T08:00', '2026-05-07T23:59', '2026-05-08T00:00'];
    const task = days.map((text) => ({ id: text, categoryId: 'home', dueDate: at(text) }));
    const store = createTestStore({ category: [{ id: 'home' }], task });
    const view = { groupsType: TaskGroupsType.NEXT_SEVEN_DAYS, store, now };
    // 1 May 2026 is a Friday, so the groups run from 5 to 7 and continue with 1 for Monday. The
    // task due on 8 May is left out instead of landing in the other Friday's group.
    expect(print(createTaskGroups({ ...view, groupsFilter: TIME }).groups)).toBe(
      `5 ${days[0]}, 6, 7, 1, 2, 3, 4 ${days[1]}`,
    );
    // Grouping by list keeps the same seven-day range, so the third task is missing here too.
    expect(print(createTaskGroups({ ...view, groupsFilter: CATEGORY }).groups)).toBe(
      `home ${days[0]} ${days[1]}`,
    );
  });

  test('the first update after midnight rebuilds the groups', () => {
    const store = createTestStore({
      category: [{ id: 'home' }],
      task: [{ id: 'a', categoryId: 'home', dueDate: at('2026-05-02T10:00') }],
    });
    const grouper = createAnyTaskGroupsGrouper({ groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TIME });
    const { groups } = grouper.createGroups(store, at('2026-05-01T12:00'));
    // No record changes, so a difference in the groups can only come from the time.
    const updates = { task: new Map(), category: new Map(), label: new Map() };
    const change = (now: string) => grouper.updateGroups(groups, { store, now: at(now), updates }).groups;
    // `toBe` compares identity: without a change on the same day, the very same groups object must
    // come back.
    expect(change('2026-05-01T23:59')).toBe(groups);
    // The task is due on 2 May, so it moves from TOMORROW to TODAY although the update is empty.
    expect(print(change('2026-05-02T00:00'))).toBe('TODAY a, TOMORROW, UPCOMING, SOMEDAY');
  });
});

test('multi-list views exclude grocery and deleted lists, but a grocery list’s own view shows its tasks', () => {
  // The positions put "work" before "home", against their order here. Task "d" has only a deleted
  // label, and "sub" is a sub-task, which must not appear as an entry of its own.
  const store = createTestStore({
    category: [
      { id: 'home', position: '8004' },
      { id: 'food', isGroceryList: true },
      { id: 'old', isDeleted: 1 },
      { id: 'work', position: '8000' },
    ],
    label: [{ id: 'red' }, { id: 'gone', isDeleted: true }],
    task: [
      { id: 'a', categoryId: 'home', labels: ['red'] },
      { id: 'b', categoryId: 'food', labels: ['red'] },
      { id: 'c', categoryId: 'old' },
      { id: 'd', categoryId: 'work', labels: ['gone'] },
      { id: 'e', categoryId: 'work' },
      { id: 'sub', categoryId: 'work', parentGlobalTaskId: 'e' },
    ],
  });
  const show = (groupsType: TaskGroupsType, groupsFilter: TaskGroupsFilter, ids = {}) =>
    print(createTaskGroups({ groupsType, groupsFilter, ...ids, store, now: 1 }).groups);

  expect(show(TaskGroupsType.ALL_TASKS, CATEGORY)).toBe('work d e, home a');
  // A deleted label counts as no label, so "d" joins "e" in the group for untagged tasks.
  expect(show(TaskGroupsType.ALL_TASKS, LABEL)).toBe(`red a, ${EMPTY_TAGS_FAKE_ID} d e`);
  expect(show(TaskGroupsType.CATEGORY, CATEGORY, { groupsCategoryIdFilter: 'food' })).toBe('food b');
  // The label view keeps "work" as an empty group, and leaves out "b", which has the label but is
  // in a grocery list.
  expect(show(TaskGroupsType.LABEL, CATEGORY, { groupsLabelIdFilter: 'red' })).toBe('work, home a');
  // These views have no label ID or are not task views, so they fall back to all tasks.
  expect(show(TaskGroupsType.LABEL, CATEGORY)).toBe('work d e, home a');
  expect(show(TaskGroupsType.BOARD, TIME)).toBe('TODAY, TOMORROW, UPCOMING, SOMEDAY a d e');
});

/**
 * Both random tests run on each of these views. The IDs "c1" and "l1" must be among those that
 * `createRandomStore` creates.
 */
const views = [
  { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TIME },
  { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: CATEGORY },
  { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: LABEL },
  { groupsType: TaskGroupsType.CATEGORY, groupsFilter: TIME, groupsCategoryIdFilter: 'c1' },
  { groupsType: TaskGroupsType.MYDAY, groupsFilter: CATEGORY },
  { groupsType: TaskGroupsType.NEXT_SEVEN_DAYS, groupsFilter: TIME },
  { groupsType: TaskGroupsType.LABEL, groupsFilter: CATEGORY, groupsLabelIdFilter: 'l1' },
];

describe('with random changes', () => {
  const now = at('2026-05-01T12:00');
  // Offsets from noon on 1 May: -30 is overdue, 1 is today, 15 is 03:00 tomorrow, 40 is 04:00 on 3
  // May, and 300 is 14 May, beyond the seven-day view.
  const hours = (count: number) => now + count * 3_600_000;

  function createRandomStore(seed: number, groupsFilter: TaskGroupsFilter) {
    // The store, the later changes and the test's own picks draw from this one generator, so an
    // added or reordered draw changes the data behind every seed.
    const random = createRandom(seed);
    // Also used for changes, where a new record replaces the whole task. List "c3" is never
    // created, so some tasks point to a list that doesn't exist.
    const randomTask = (id: string) =>
      TaskRecord.create({
        id,
        categoryId: `c${random.below(4)}`,
        dueDate: random.pick([null, 0, hours(-30), hours(1), hours(15), hours(40), hours(300)]),
        labels: ['l0', 'l1', 'l2'].filter(() => random.chance(0.4)),
        // Use few positions, so that duplicates are common.
        position: random.pick([null, '8000', '8004', '8008', '0000', '80048000']),
        status: random.pick([UNCHECKED, UNCHECKED, UNCHECKED, CHECKED, DONE]),
      });
    // Each call draws the deletion flag again, so a later change can bring a deleted list back.
    const randomCategory = (id: string) =>
      CategoryRecord.create({ id, name: random.pick(['A', 'B']), isDeleted: random.below(2) });
    const randomLabel = (id: string) => LabelRecord.create({ id, isDeleted: random.chance(0.3), name: id });
    const ids = Array.from({ length: 12 }, (_, index) => `t${index}`);
    const store = createTestStore({
      task: ids.map(randomTask),
      category: ['c0', 'c1', 'c2'].map((id) => ({ id, name: id })),
      label: ['l0', 'l1', 'l2'].map((id) => ({ id, name: id })),
    });
    /** Returns random changes to some of the records. */
    const change = (): SyncUpdates => ({
      task: ids.filter(() => random.chance(0.2)).map(randomTask),
      // Only change lists when grouping by list. Other groupings rely on a deleted list's tasks being
      // archived individually.
      category: groupsFilter === CATEGORY && random.chance(0.1) ? [randomCategory('c2')] : [],
      label: random.chance(0.1) ? [randomLabel('l2')] : [],
    });
    return { random, store, change };
  }

  // Converts updates to the maps by ID that `updateGroups` takes. A kind of record without changes
  // becomes an empty map.
  const toChanges = ({ task = [], category = [], label = [] }: SyncUpdates) => ({
    task: new Map(task.map((record) => [record.id, record])),
    category: new Map(category.map((record) => [record.id, record])),
    label: new Map(label.map((record) => [record.id, record])),
  });

  /** Checked tasks may share positions, so their order is not compared. */
  const normalize = (groups: TaskGroups) =>
    groups.map(([{ cid }, tasks]) => ({
      cid,
      open: tasks.filter(({ status }) => status === UNCHECKED).map(({ id, position }) => `${id} ${position}`),
      checked: tasks.flatMap(({ id, status }) => (status === UNCHECKED ? [] : [id])).sort(),
    }));

  test.each(views)('$groupsType by $groupsFilter: incremental updates match a full rebuild', (view) => {
    for (let seed = 1; seed <= 40; seed++) {
      const { store, change } = createRandomStore(seed, view.groupsFilter);
      const grouper = createAnyTaskGroupsGrouper(view);
      let { groups, updates } = grouper.createGroups(store, now);
      const applyChanges = (changed: SyncUpdates) => {
        // The store must hold the new records before the groups are updated, since the grouper is
        // given both.
        writeToTestStore(store, changed);
        ({ groups, updates } = grouper.updateGroups(groups, { store, now, updates: toChanges(changed) }));
      };
      for (let step = 0; step < 15; step++) {
        // Applying a position repair must not require another repair.
        if (updates) applyChanges(updates);
        expect(updates, `seed ${seed}`).toBeUndefined();
        // The rebuild reads only the store, so it shows any drift that has built up in `groups`
        // over the earlier steps.
        expect(normalize(groups), `seed ${seed}`).toEqual(normalize(grouper.createGroups(store, now).groups));
        // The next step checks the result, after applying any position repair it calls for.
        applyChanges(change());
      }
    }
  });

  test.each(views)('$groupsType by $groupsFilter puts a task where it is dropped', (view) => {
    for (let seed = 1; seed <= 60; seed++) {
      const { random, store } = createRandomStore(seed, view.groupsFilter);
      const grouper = createAnyTaskGroupsGrouper(view);
      // Random positions contain duplicates and nulls. Saving the repairs first lets the drop
      // start from positions that need none.
      writeToTestStore(store, grouper.createGroups(store, now).updates);
      const { groups } = grouper.createGroups(store, now);
      const source = random.pick(groups.filter(([, tasks]) => tasks[0]?.status === UNCHECKED));
      const [target, tasks] = random.pick(groups);
      const openIds = tasks.filter(({ status }) => status === UNCHECKED).map(({ id }) => id);
      const id = random.pick(source?.[1].filter(({ status }) => status === UNCHECKED) ?? [])?.id;
      // Some seeds leave no open task to move.
      if (!source || !id) continue;
      const isSameGroup = source[0].cid === target.cid;
      // Moving a task does not change its labels, so moves between label groups are skipped.
      if (!isSameGroup && view.groupsFilter === LABEL) continue;

      // The index counts places without the moved task. With three open tasks there are three
      // places within the same group, but four in another group, where the task is added.
      const index = random.below(openIds.length + (isSameGroup ? 0 : 1));
      const { updates } = grouper.repositionTask(groups, {
        store,
        now,
        taskId: id,
        sourceGroupCid: source[0].cid,
        targetGroupCid: target.cid,
        sourceIndexInTarget: index,
      });
      writeToTestStore(store, updates);

      // The groups are rebuilt from the store, so the saved updates alone must reproduce the drop.
      const after = findTaskGroup(grouper.createGroups(store, now).groups, target.cid)?.[1] ?? [];
      // Dropping "a" of a, b, c at index 2 first leaves b, c and then gives b, c, a.
      expect(
        after.filter(({ status }) => status === UNCHECKED).map((task) => task.id),
        `seed ${seed}`,
      ).toEqual(openIds.filter((other) => other !== id).toSpliced(index, 0, id));
    }
  });
});

describe('a task moved to another time group', () => {
  const now = at('2026-05-01T12:00');
  const all = { groupsType: TaskGroupsType.ALL_TASKS, groupsFilter: TIME };

  function createStore(task: Partial<TaskRecord>): SyncStore {
    return createTestStore({ category: [{ id: 'home' }], task: [{ id: 'a', categoryId: 'home', ...task }] });
  }

  // Only prepares the move: the caller passes `place` to the grouper. Nothing is written, so a
  // store can be used for several moves.
  function move(store: SyncStore, source: TaskDueDateGroup, target: TaskDueDateGroup) {
    const grouper = createAnyTaskGroupsGrouper(all);
    const { groups } = grouper.createGroups(store, now);
    const places = { sourceGroupCid: source, targetGroupCid: target, sourceIndexInTarget: 0 };
    return { grouper, groups, place: { store, now, taskId: 'a', ...places } };
  }

  // A move changes the date and keeps the time of day. Now replaces a time that has already
  // passed, 9:00 is used if there was no due date, and Someday clears it.
  test.each([
    ['2026-05-02T15:00', TOMORROW, TODAY, '2026-05-01T15:00'],
    ['2026-05-02T08:00', TOMORROW, TODAY, '2026-05-01T12:00'], // 08:00 is already in the past.
    ['2026-05-01T15:30', TODAY, TOMORROW, '2026-05-02T15:30'],
    [null, SOMEDAY, TOMORROW, '2026-05-02T09:00'],
    ['2026-05-01T15:30', TODAY, SOMEDAY, null],
  ])('due %s and moved from %s to %s, becomes due %s', (dueDate, source, target, expected) => {
    const store = createStore({ dueDate: dueDate ? at(dueDate) : null });
    const { grouper, groups, place } = move(store, source, target);
    const [task] = grouper.repositionTask(groups, place).updates?.task ?? [];
    // A null expectation stays null, so a move that yields no task at all fails here with
    // undefined.
    expect(task?.dueDate).toBe(expected && at(expected));
  });

  const monday = at('2026-05-04T10:00');
  // The digits of `repeatDays` start with Sunday, so the second one stands for Monday. The due
  // date of 4 May puts the task in UPCOMING.
  const weekly = {
    dueDate: monday,
    repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_WEEK,
    alert: TaskAlertRecord.create({
      repeatDays: '0100000',
      repeatStartsOn: monday,
      repeatNextOccurrence: at('2026-05-11T10:00'),
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES,
      repeatEndsAfterOccurrences: 3,
      repeatEndsOn: at('2026-05-25T10:00'),
    }),
  };

  test('moves one occurrence or the whole series if it repeats, and stops repeating in Someday', () => {
    const store = createStore(weekly);
    const task = store.task.get('a') as TaskRecord;
    const drop = (target: TaskDueDateGroup, recurrentDueDateChangeType: ReccurrentTaskDueDateChangeType) => {
      const { grouper, groups, place } = move(store, UPCOMING, target);
      expect(grouper.shouldConfirmRecurrentChangeBeforeRepositionTask(task, place)).toBe(true);
      return grouper.repositionRecurrentTask(groups, { ...place, recurrentDueDateChangeType }).updates
        ?.task?.[0];
    };
    const saturday = at('2026-05-02T10:00');

    // Moving one occurrence leaves the alert as it was, so the series keeps its Mondays.
    const once = drop(TOMORROW, ReccurrentTaskDueDateChangeType.ONLY_THIS);
    expect(once).toMatchObject({ dueDate: saturday, alert: weekly.alert, position: '8000', dirty: 1 });

    // Moving the series from Monday to Saturday shifts it by two days: the repeat day becomes the
    // last digit, and the end goes from 25 to 23 May.
    const series = drop(TOMORROW, ReccurrentTaskDueDateChangeType.ALL_RECURRENCES);
    expect(series).toMatchObject({
      dueDate: saturday,
      alert: {
        repeatDays: '0000001',
        repeatStartsOn: saturday,
        repeatNextOccurrence: saturday,
        repeatEndsOn: at('2026-05-23T10:00'),
      },
    });
    // Without a due date there is nothing to repeat from, so the alert is removed even if only
    // this occurrence is moved.
    expect(drop(SOMEDAY, ReccurrentTaskDueDateChangeType.ONLY_THIS)).toMatchObject({
      dueDate: null,
      alert: null,
    });
  });
});
