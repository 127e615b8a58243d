/*
 * Runs repeating tasks through completing, moving and unchecking, and compares the due dates,
 * copies and My Day entries that result. `createReminder` builds the repeat rule, `createStore`
 * puts it on a task with the id `task`, and `check` applies status changes and writes them back,
 * so that each step starts from the state the last one left. The current time is passed in as
 * `now`. Texts are turned into times in the local time zone, so a test that stubs the zone must do
 * so before it builds any date.
 */
import { format } from 'date-fns';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStore } from '../../../model/store/SyncStore';
import { updateMyDayEntries } from '../myDay/updateMyDayEntries';
import { ReminderUtils2 } from '../reminders/ReminderUtils2';
import type { TaskReminder } from '../reminders/TaskReminder';
import { createTestStore, writeToTestStore } from '../store/testStore';
import { updateTasksInGroups } from '../taskGroups/updateTasksInGroups';
import { moveRecurringTask, ReccurrentTaskDueDateChangeType } from './recurringTaskMove';
import { createTaskListGroups } from './updateTaskStatus';

const { CHECKED, UNCHECKED, DONE } = TaskStatus;
const START = {
  day: ReminderUtils2.initializeRepeatReminderDaily,
  week: ReminderUtils2.initializeRepeatReminderWeekly,
  month: ReminderUtils2.initializeRepeatReminderMonthly,
  year: ReminderUtils2.initializeRepeatReminderYearly,
};

type Unit = keyof typeof START;
/**
 * Changes the reminder in place; a return value would be ignored.
 */
type Change = (reminder: TaskReminder, now: number) => void;

// Keeps a stubbed time zone from reaching the tests that follow.
afterEach(() => vi.unstubAllEnvs());

/**
 * A text with a time but no offset, such as `2027-01-04T09:00`, is read as local time. A date
 * alone would be read as UTC.
 */
const at = (text: string) => new Date(text.replace(' ', 'T')).getTime();
/**
 * A null due date is shown as the start of the epoch, so it fails a comparison with a readable
 * text instead of throwing.
 */
const show = (time: number | null) => format(time ?? 0, 'yyyy-MM-dd HH:mm');
const getTask = (store: SyncStore, id = 'task') => store.task.get(id) as TaskRecord;

function createReminder(unit: Unit, start: string, ...changes: Change[]): TaskReminder {
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  // One minute before the start, so the first occurrence is still ahead when the rule is set up.
  const now = at(start) - 60_000;
  START[unit](reminder, now, at(start));
  // The changes run in the order given, each on the result of the ones before.
  for (const change of changes) change(reminder, now);
  return reminder;
}

function createStore(reminder: TaskReminder): SyncStore {
  return createTestStore({
    category: [{ id: 'home' }],
    task: [{ id: 'task', categoryId: 'home', position: '8000', ...reminder }],
  });
}

/**
 * Sets the status of all `ids` in one batch. The groups are built around the main task as it is
 * before the change, even if `ids` names only a copy or a sub-task.
 */
function check(store: SyncStore, now: number, ids = ['task'], value = CHECKED): void {
  const groups = createTaskListGroups(getTask(store), store, now);
  const ops = ids.map((id) => ({ id, key: 'status', value }) as const);
  writeToTestStore(store, updateTasksInGroups({ ops, groups, now, store }));
}

/** Checks the task `count` times, each a minute after it is due, and returns the resulting due dates. */
function checkRepeatedly(store: SyncStore, count: number): string[] {
  // The callbacks run in order, and each reads the due date that the previous check has set. A
  // repeating task is reset to unchecked when it moves on, so one that stays checked has no
  // occurrence left.
  return Array.from({ length: count }, () => {
    check(store, Number(getTask(store).dueDate) + 60_000);
    const { status, dueDate } = getTask(store);
    return status === CHECKED ? 'over' : show(dueDate);
  });
}

const every =
  (interval: number): Change =>
  (reminder, now) =>
    ReminderUtils2.setAlertRepeatInterval(reminder, interval, now);
/**
 * The seven digits start with Sunday: `0100010` is Monday and Friday, which is why the New Year
 * case goes from Monday 21 to Friday 25 December.
 */
const onDays =
  (days: string): Change =>
  (reminder, now) =>
    ReminderUtils2.setAlertRepeatDays(reminder, days, now);
/**
 * Repeats on the same weekday of the month instead of the same date: 12 January 2027 is a second
 * Tuesday, and so is 9 March.
 */
const byWeekday: Change = (reminder, now) =>
  ReminderUtils2.setAlertRepeatMonthType(reminder, TaskAlertRepeatMonthType.ON_DAY, now);
/**
 * The count includes the first occurrence. With three from 27 March, the task is due on the 27th,
 * 28th and 29th, and the third check ends the series.
 */
const times =
  (count: number): Change =>
  (reminder, now) =>
    ReminderUtils2.setAlertRepeatEndsOn(reminder, now, {
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES,
      repeatEndsAfterOccurrences: count,
      repeatEndsOn: null,
    });
const until =
  (end: string): Change =>
  (reminder, now) =>
    ReminderUtils2.setAlertRepeatEndsOn(reminder, now, {
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_ON_DATE,
      repeatEndsAfterOccurrences: null,
      repeatEndsOn: at(end),
    });

// The number is what `getTimezoneOffset` returns in January: minutes, negative east of UTC. Lord
// Howe shifts its clocks by only 30 minutes, and Kathmandu has no daylight saving but an offset
// that isn't a whole hour.
describe.each([
  ['Europe/Berlin', -60],
  ['America/New_York', 300],
  ['America/Santiago', 180],
  ['Australia/Lord_Howe', -660],
  ['Asia/Kathmandu', -345],
])('in %s', (zone, januaryOffset) => {
  // The last column lists the due date after each check, as a day without a time, since the time
  // of the start must be kept throughout.
  test.each<[string, Unit, Change[], string, string[]]>([
    [
      'a monthly task on the 31st returns to the 31st after short months',
      'month',
      [],
      '2028-01-31 23:30',
      ['2028-02-29', '2028-03-31', '2028-04-30', '2028-05-31'],
    ],
    [
      'a yearly task on 29 February returns to it in the next leap year',
      'year',
      [],
      '2028-02-29 09:00',
      ['2029-02-28', '2030-02-28', '2031-02-28', '2032-02-29'],
    ],
    ['a daily task includes the leap day', 'day', [], '2028-02-28 00:00', ['2028-02-29', '2028-03-01']],
    [
      'a task repeats on the second Tuesday of every other month',
      'month',
      [byWeekday, every(2)],
      '2027-01-12 09:00',
      ['2027-03-09', '2027-05-11'],
    ],
    [
      'a task on the fifth Tuesday uses the last Tuesday of shorter months',
      'month',
      [byWeekday],
      '2027-03-30 09:00',
      ['2027-04-27', '2027-05-25', '2027-06-29'],
    ],
    [
      'a task repeats on two days of every other week across New Year',
      'week',
      [onDays('0100010'), every(2)],
      '2026-12-21 18:00',
      ['2026-12-25', '2027-01-04', '2027-01-08'],
    ],
    [
      'a series limited to three occurrences ends after the third',
      'day',
      [times(3)],
      '2027-03-27 09:00',
      ['2027-03-28', '2027-03-29', 'over'],
    ],
    [
      'a series on three days of the week that is limited to four occurrences ends after the fourth',
      'week',
      [onDays('0101010'), times(4)],
      '2027-01-06 09:00',
      ['2027-01-08', '2027-01-11', '2027-01-13', 'over'],
    ],
    [
      'the end date is inclusive',
      'week',
      [until('2027-11-08 09:00')],
      '2027-10-25 09:00',
      ['2027-11-01', '2027-11-08', 'over'],
    ],
  ])('%s', (_case, unit, changes, start, days) => {
    vi.stubEnv('TZ', zone);
    // Proves that the stubbed zone is in effect. Otherwise every zone could pass while running in
    // the same one.
    expect(new Date(2027, 0, 15).getTimezoneOffset()).toBe(januaryOffset);
    // `slice(10)` keeps the space and the time, so `2028-02-29` becomes `2028-02-29 23:30`. `over`
    // has no time to add.
    const expected = days.map((day) => (day === 'over' ? day : day + start.slice(10)));
    expect(checkRepeatedly(createStore(createReminder(unit, start, ...changes)), days.length)).toEqual(
      expected,
    );
  });

  // In some of these zones, daylight saving changes skip or repeat 02:15, 00:30 or 23:30.
  test.each(['09:00', '02:15', '00:30', '23:30'])(
    'a daily task at %s is due exactly once on each day of a year',
    (time) => {
      vi.stubEnv('TZ', zone);
      // The first check moves the task to 2 January, so 365 checks end on 1 January 2028.
      const dueDates = checkRepeatedly(createStore(createReminder('day', `2027-01-01 ${time}`)), 365);
      // The list of days is counted in UTC, which has no clock changes, so it can't skip or repeat
      // a day in the stubbed zone.
      const days = dueDates.map((_, index) =>
        new Date(Date.UTC(2027, 0, index + 2)).toISOString().slice(0, 10),
      );
      // The expected times pass through `at` and `show` as well, because a skipped time reads back
      // differently: 02:15 in Berlin on 28 March 2027 becomes 03:15.
      expect(dueDates).toEqual(days.map((day) => show(at(`${day} ${time}`))));
    },
  );
});

// The next occurrence must be later than both `now` and the old due date. In June the first such
// date is the 30th; in 2020 it is the one after 31 January 2027.
test.each([
  ['checking a long-overdue task skips the missed occurrences', '2027-06-10 12:00', '2027-06-30 09:00'],
  ['checking a task years early advances it by one occurrence', '2020-01-01 12:00', '2027-02-28 09:00'],
])('%s', (_case, now, next) => {
  const store = createStore(createReminder('month', '2027-01-31 09:00'));
  check(store, at(now));
  expect(show(getTask(store).dueDate)).toBe(next);
});

// 4 January 2027 is a Monday. Moving only this occurrence leaves the rule on Mondays, so the 11th
// follows; moving the series makes Wednesday the new weekday, so the 13th follows.
test.each([
  [ReccurrentTaskDueDateChangeType.ONLY_THIS, ['2027-01-11 09:00', '2027-01-18 09:00']],
  [ReccurrentTaskDueDateChangeType.ALL_RECURRENCES, ['2027-01-13 09:00', '2027-01-20 09:00']],
])('a Monday task moved to Wednesday with change type %i is next due at %j', (changeType, expected) => {
  const store = createStore(createReminder('week', '2027-01-04 09:00'));
  const move = { dueDate: at('2027-01-06 09:00'), position: '7000', now: at('2027-01-04 08:00') };
  // `moveRecurringTask` only returns a record, so it must be put in the store before the next
  // check can see it.
  store.set('task', moveRecurringTask({ ...move, task: getTask(store), changeType, clientSyncCounter: 1 }));
  expect(checkRepeatedly(store, 2)).toEqual(expected);
});

// The move replaces Monday with Tuesday among the chosen days, and the end is calculated again
// from the new start. The three occurrences are then Tuesday 5, Wednesday 6 and Friday 8 January.
test('a series limited to three occurrences that moves to a day that is not chosen still has three', () => {
  const store = createStore(createReminder('week', '2027-01-04 09:00', onDays('0101010'), times(3)));
  const changeType = ReccurrentTaskDueDateChangeType.ALL_RECURRENCES;
  const move = { dueDate: at('2027-01-05 09:00'), position: '7000', now: at('2027-01-04 08:00') };
  store.set('task', moveRecurringTask({ ...move, task: getTask(store), changeType, clientSyncCounter: 1 }));
  expect(checkRepeatedly(store, 3)).toEqual(['2027-01-06 09:00', '2027-01-08 09:00', 'over']);
});

// The days become Tuesday, Wednesday and Friday. The following week therefore starts on Tuesday 12
// January, not on Monday 11.
test('of a series on several weekdays, only the day that is moved changes', () => {
  const store = createStore(createReminder('week', '2027-01-04 09:00', onDays('0101010')));
  const changeType = ReccurrentTaskDueDateChangeType.ALL_RECURRENCES;
  const move = { dueDate: at('2027-01-05 09:00'), position: '7000', now: at('2027-01-04 08:00') };
  store.set('task', moveRecurringTask({ ...move, task: getTask(store), changeType, clientSyncCounter: 1 }));
  expect(checkRepeatedly(store, 3)).toEqual(['2027-01-06 09:00', '2027-01-08 09:00', '2027-01-12 09:00']);
});

test('an occurrence that was unchecked and then moved to an earlier day does not come back on its old day', () => {
  const store = createStore(createReminder('week', '2027-01-01 09:00'));
  check(store, at('2027-01-01 10:00'));
  const now = at('2027-01-05 12:00');
  // Completes the occurrence of 8 January three days early, which moves the task on to the 15th.
  check(store, now);
  // The copy keeps the due date of the occurrence that it completed, which is how the test finds
  // it without knowing its id.
  const copy = [...store.task.values()].find(({ dueDate }) => dueDate === at('2027-01-08 09:00'));
  // Unchecking the copy takes the task back to 8 January. The move below then puts it before that
  // day, so the 8th must not be offered as the next occurrence.
  check(store, now, [copy?.id ?? ''], UNCHECKED);
  const changeType = ReccurrentTaskDueDateChangeType.ONLY_THIS;
  const move = { dueDate: at('2027-01-05 13:00'), position: '7000', now, changeType, clientSyncCounter: 1 };
  store.set('task', moveRecurringTask({ ...move, task: getTask(store) }));
  expect(checkRepeatedly(store, 2)).toEqual(['2027-01-15 09:00', '2027-01-22 09:00']);
});

test('an occurrence of a moved series that is then moved by itself does not come back', () => {
  const store = createStore(createReminder('week', '2027-01-04 09:00'));
  const move = (dueDate: string, changeType: ReccurrentTaskDueDateChangeType) => {
    const place = { dueDate: at(dueDate), position: '7000', now: at('2027-01-04 08:00') };
    store.set(
      'task',
      moveRecurringTask({ ...place, task: getTask(store), changeType, clientSyncCounter: 1 }),
    );
  };
  move('2027-01-08 09:00', ReccurrentTaskDueDateChangeType.ALL_RECURRENCES);
  // Moving the series left its next occurrence on 8 January, the same as the due date. This move
  // must therefore calculate the one after it, the 15th, or the 8th would come back.
  move('2027-01-09 09:00', ReccurrentTaskDueDateChangeType.ONLY_THIS);
  // The next occurrence is already 15 January here and differs from the due date, so it is kept.
  move('2027-01-06 09:00', ReccurrentTaskDueDateChangeType.ONLY_THIS);
  expect(checkRepeatedly(store, 2)).toEqual(['2027-01-15 09:00', '2027-01-22 09:00']);
});

test('checking leaves a completed copy with the sub-tasks and attachments, and resets the task', () => {
  const store = createStore(createReminder('day', '2027-01-04 09:00'));
  // Each sub-task is named after the status it starts with, so the texts compared below read as
  // old status and new status. The second attachment is a deleted one.
  writeToTestStore(store, {
    task: [CHECKED, UNCHECKED, DONE].map((status) => ({
      id: status,
      title: status,
      status,
      parentGlobalTaskId: 'task',
    })),
    attachment: [0, 1].map((deleted) => ({
      id: `file${deleted}`,
      globalTaskId: 'task',
      url: `url${deleted}`,
      deleted,
    })),
  });
  // The task is named twice in one batch, which must still complete only one occurrence and leave
  // one copy.
  check(store, at('2027-01-04 10:00'), ['task', 'task']);

  const childrenOf = (id?: string | null) =>
    [...store.task.values()].filter((task) => task.parentGlobalTaskId === id);
  const describeChildren = (id?: string) =>
    childrenOf(id)
      .map(({ title, status }) => `${title}:${status}`)
      .sort();
  // New records come after the existing ones, so the original task is first and its copy second.
  const [task, copy, ...others] = childrenOf(null);
  expect(others).toEqual([]);
  expect(task).toMatchObject({
    id: 'task',
    status: UNCHECKED,
    position: '8000',
    alert: { repeatNextOccurrence: at('2027-01-06 09:00') },
  });
  expect(copy).toMatchObject({ status: CHECKED, alert: null, dueDate: at('2027-01-04 09:00'), dirty: 1 });
  // The checked sub-task is reset for the next occurrence. The one with the status `DONE` keeps it
  // and isn't copied.
  expect(describeChildren('task')).toEqual(['CHECKED:UNCHECKED', 'DONE:DONE', 'UNCHECKED:UNCHECKED']);
  expect(describeChildren(copy?.id)).toEqual(['CHECKED:CHECKED', 'UNCHECKED:UNCHECKED']);
  // Skips the two attachments written above. Only the one that isn't deleted has been copied.
  expect([...store.attachment.values()].slice(2)).toMatchObject([
    { globalTaskId: copy?.id, url: 'url0', dirty: 1 },
  ]);
});

test('checked tasks that stay in their group move to its end with distinct positions', () => {
  // Due on 1 February and checked on 4 January: the next date, a week later, is still far ahead,
  // so the task doesn't change its group.
  const reminder = createReminder('week', '2027-02-01 09:00');
  const store = createStore(reminder);
  writeToTestStore(store, {
    task: [
      { id: 'second', categoryId: 'home', position: '9000', ...reminder },
      { id: 'plain', categoryId: 'home', position: 'a000' },
    ],
  });
  check(store, at('2027-01-04 10:00'), ['task', 'second']);
  // The new positions follow `a000` in the order in which the tasks were checked. Calculating both
  // from the same old state would give them the same position.
  expect(['plain', 'task', 'second'].map((id) => getTask(store, id).position)).toEqual([
    'a000',
    'a004',
    'a008',
  ]);
});

test('completing a repeating task outside My Day checks its entry there', () => {
  const store = createStore(createReminder('day', '2027-01-04 09:00'));
  writeToTestStore(store, { myDayEntry: [{ id: 'entry', referencedObjectId: 'task' }] });
  check(store, at('2027-01-04 10:00'));
  // The entry is checked although the task itself is already open again for the next day.
  expect(store.myDayEntry.get('entry')?.status).toBe(MyDayEntryStatus.CHECKED);
});

// The ids of the copies must not depend on chance or on the time of completion, which differs by
// an hour between the two runs.
test('two devices that complete the same occurrence create the same records', () => {
  const complete = (now: string) => {
    const store = createStore(createReminder('day', '2027-01-04 09:00'));
    writeToTestStore(store, {
      task: [{ id: 'step', title: 'step', parentGlobalTaskId: 'task' }],
      attachment: [{ id: 'file', globalTaskId: 'task' }],
    });
    check(store, at(now));
    return [...store.task.keys(), ...store.attachment.keys()];
  };
  const ids = complete('2027-01-04 10:00');
  // Four tasks, which are the task, its step and a copy of each, and two attachments.
  expect(ids).toHaveLength(6);
  expect(complete('2027-01-04 11:00')).toEqual(ids);
});

test('unchecking a repeating task in My Day restores the occurrence, and checking it again completes the same one', () => {
  const store = createStore(createReminder('day', '2027-01-04 09:00'));
  writeToTestStore(store, {
    task: [CHECKED, UNCHECKED].map((status, index) => ({
      id: status,
      title: status,
      status,
      position: `${index + 1}000`,
      parentGlobalTaskId: 'task',
    })),
    myDayEntry: [{ id: 'entry', referencedObjectId: 'task' }],
  });
  const before = [...store.task.values()].map(({ id, status, dueDate }) => [id, status, show(dueDate)]);
  // Changes the status through the My Day entry instead of the task, so this covers the other way
  // to complete an occurrence.
  const setStatus = (value: MyDayEntryStatus) =>
    writeToTestStore(
      store,
      updateMyDayEntries({
        updates: [{ id: 'entry', key: 'status', value }],
        store,
        now: at('2027-01-04 10:00'),
      }).toUpdates(),
    );
  // A deleted copy stays in the store with the status `DELETED`, and its sub-tasks may keep their
  // own status, so both have to be left out.
  const read = () =>
    [...store.task.values()]
      .filter(({ status, parentGlobalTaskId }) => {
        const parent = store.task.get(parentGlobalTaskId ?? '');
        return status !== TaskStatus.DELETED && parent?.status !== TaskStatus.DELETED;
      })
      .map(({ id, status, dueDate }) => [id, status, show(dueDate)]);

  setStatus(MyDayEntryStatus.CHECKED);
  expect(show(getTask(store).dueDate)).toBe('2027-01-05 09:00');
  setStatus(MyDayEntryStatus.UNCHECKED);
  expect(read()).toEqual(before);
  setStatus(MyDayEntryStatus.CHECKED);
  expect(show(getTask(store).dueDate)).toBe('2027-01-05 09:00');
  // The task and its two sub-tasks, and one copy of each. A second copy of the same occurrence
  // would raise the number.
  expect(read()).toHaveLength(6);
});

describe('unchecking the completed copy of a repeating task', () => {
  // This also returns sub-tasks, so a test that has some must filter further to get the copies of
  // the main task.
  const findCopies = (store: SyncStore) =>
    [...store.task.values()].filter(({ id, status }) => id !== 'task' && status !== TaskStatus.DELETED);

  // In each case the task must return to the start, whatever the distance. The task that is a week
  // late goes back to 4 January, not to one of the days it skipped.
  test.each<[string, Unit, Change[], string, string]>([
    ['a daily task', 'day', [], '2027-01-04 09:00', '2027-01-04 10:00'],
    ['a daily task that is a week late', 'day', [], '2027-01-04 09:00', '2027-01-11 10:00'],
    ['a task that is checked early', 'week', [onDays('0100010')], '2027-01-04 09:00', '2027-01-03 10:00'],
    ['a monthly task on the 31st', 'month', [], '2027-01-31 09:00', '2027-01-31 10:00'],
    ['a task on the last Friday', 'month', [byWeekday], '2027-01-29 09:00', '2027-02-02 10:00'],
    ['the second to last occurrence', 'day', [times(2)], '2027-01-04 09:00', '2027-01-04 10:00'],
  ])('moves %s back to that occurrence', (_case, unit, changes, start, now) => {
    const store = createStore(createReminder(unit, start, ...changes));
    writeToTestStore(store, { myDayEntry: [{ id: 'entry', referencedObjectId: 'task' }] });
    check(store, at(now));
    const next = show(getTask(store).dueDate);
    // Without this, a check that does nothing would pass the comparison with the start below.
    expect(next).not.toBe(start);
    check(store, at(now), [findCopies(store)[0]?.id ?? ''], UNCHECKED);
    expect(findCopies(store)).toEqual([]);
    expect(show(getTask(store).dueDate)).toBe(start);
    expect(store.myDayEntry.get('entry')?.status).toBe(MyDayEntryStatus.UNCHECKED);
    // Checking again must lead to the same next date, which shows that the repeat rule was
    // restored along with the due date. For the series of two, it shows that no occurrence was
    // lost.
    check(store, at(now));
    expect(show(getTask(store).dueDate)).toBe(next);
  });

  test.each([
    ['the earlier one first', false],
    ['the later one first', true],
  ])('moves the task back by two completions that are unchecked together, %s', (_case, isReversed) => {
    const store = createStore(createReminder('day', '2027-01-04 09:00'));
    const subTask = { title: 'a', parentGlobalTaskId: 'task', position: '1000' };
    writeToTestStore(store, { task: [{ id: 'sub', status: UNCHECKED, ...subTask }] });
    check(store, at('2027-01-04 10:00'));
    // The sub-task is open when the first occurrence is completed and checked when the second one
    // is. Going back to the first must therefore leave it open.
    check(store, at('2027-01-05 10:00'), ['sub']);
    check(store, at('2027-01-05 10:00'));
    // The sub-task and its copies are found as well, so only checked tasks without a parent are
    // kept.
    const ids = findCopies(store)
      .filter(({ status, parentGlobalTaskId }) => status === CHECKED && parentGlobalTaskId === null)
      .map(({ id }) => id);
    expect(ids).toHaveLength(2);

    // Both are unchecked in one batch. Whichever comes first, the task must end on the earlier
    // date and both copies must be deleted.
    check(store, at('2027-01-05 11:00'), isReversed ? ids.reverse() : ids, UNCHECKED);

    expect(ids.map((id) => getTask(store, id).status)).toEqual([TaskStatus.DELETED, TaskStatus.DELETED]);
    expect(show(getTask(store).dueDate)).toBe('2027-01-04 09:00');
    expect(getTask(store, 'sub').status).toBe(UNCHECKED);
  });

  /** Completes three occurrences of a daily task and returns the IDs of their copies. */
  function completeThreeDays(store: SyncStore): string[] {
    return ['2027-01-04 09:00', '2027-01-05 09:00', '2027-01-06 09:00'].map((dueDate) => {
      // `now` stays the same, so the second and third occurrences are completed before they are
      // due, and the task ends on 7 January.
      check(store, at('2027-01-04 10:00'));
      return findCopies(store).find((copy) => copy.dueDate === at(dueDate))?.id ?? '';
    });
  }

  // Lists all orders of three copies. Each digit is an index into `ids`, so `201` unchecks 6
  // January first, then the 4th and then the 5th.
  test.each(['012', '021', '102', '120', '201', '210'])(
    'moves the task back by three completions that are unchecked one after the other, in the order %s',
    (order) => {
      const store = createStore(createReminder('day', '2027-01-04 09:00'));
      const subTask = { title: 'a', parentGlobalTaskId: 'task', position: '1000' };
      // Only the first occurrence is completed with this sub-task checked, as completing resets
      // it. It must be checked again at the end, so its status has to come from the earliest copy.
      writeToTestStore(store, { task: [{ id: 'sub', status: CHECKED, ...subTask }] });
      const ids = completeThreeDays(store);
      expect(show(getTask(store).dueDate)).toBe('2027-01-07 09:00');
      for (const index of order) check(store, at('2027-01-04 11:00'), [ids[Number(index)] ?? ''], UNCHECKED);
      expect(ids.map((id) => getTask(store, id).status)).toEqual(ids.map(() => TaskStatus.DELETED));
      expect(show(getTask(store).dueDate)).toBe('2027-01-04 09:00');
      expect(getTask(store, 'sub').status).toBe(CHECKED);
    },
  );

  test('keeps an earlier copy that was unchecked and has got a sub-task since', () => {
    const store = createStore(createReminder('day', '2027-01-04 09:00'));
    const [first = '', second = '', third = ''] = completeThreeDays(store);
    check(store, at('2027-01-04 11:00'), [first], UNCHECKED);
    // The open copy now has a sub-task that the repeating task lacks, so it must survive when the
    // later completions are undone.
    writeToTestStore(store, { task: [{ id: 'new', title: 'Buy more', parentGlobalTaskId: first }] });
    check(store, at('2027-01-04 11:00'), [third], UNCHECKED);
    check(store, at('2027-01-04 11:00'), [second], UNCHECKED);
    expect(getTask(store, first).status).toBe(UNCHECKED);
    // The task goes back only to 5 January, because the occurrence of the 4th lives on in the copy
    // that was kept.
    expect(show(getTask(store).dueDate)).toBe('2027-01-05 09:00');
  });

  // In both cases, going back would lose something: the later completion, or the note that exists
  // only on the copy. The copy becomes an open task of its own instead.
  test.each<[string, (store: SyncStore, copyId: string) => void]>([
    ['the series has advanced since', (store) => check(store, at('2027-01-05 10:00'))],
    ['a note was written on it', (store, id) => store.set('task', getTask(store, id).set('note', 'Paid'))],
  ])('opens the copy itself if %s', (_case, change) => {
    const store = createStore(createReminder('day', '2027-01-04 09:00'));
    check(store, at('2027-01-04 10:00'));
    const id = findCopies(store)[0]?.id ?? '';
    change(store, id);
    // Read after the change, which may itself advance the task, so that the last comparison covers
    // only the unchecking.
    const { dueDate } = getTask(store);
    check(store, at('2027-01-05 11:00'), [id], UNCHECKED);
    expect(getTask(store, id).status).toBe(UNCHECKED);
    expect(getTask(store).dueDate).toBe(dueDate);
  });
});
