/*
 * Tests the filter predicates without React, from parsed state to the tasks and cards that pass.
 * `taskState` and `cardState` build a state in which everything but the given payload is
 * unfiltered, so each case exercises one filter. Most tests list the IDs or days that pass, which
 * shows wrongly accepted items as well as wrongly rejected ones. Date cases run in several time
 * zones, because the filters work with local days.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import type { FilterPreset } from '../../../model/config/FILTER_PRESETS';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { CardRecord } from '../../../model/records/CardRecord';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import { createCardFilter, createCardWithCustomFieldsFilter } from './createCardFilter';
import { createTaskFilter, NO_DUE_DATE } from './createTaskFilter';
import { fromDateFilterValue, toDateFilterValue } from './DateFilterValue';
import type { CustomFieldFilterValue, ReadonlyCardFilterState, ReadonlyTaskFilterState } from './FilterState';

/**
 * UTC, a zone behind it and a zone ahead of it, so that a mix-up of local and UTC days shifts a
 * date in at least one of them.
 */
const zones = ['UTC', 'America/New_York', 'Pacific/Auckland'];
// Restores TZ, which would otherwise leak into later tests.
afterEach(() => vi.unstubAllEnvs());

/**
 * Text without an offset is parsed as local time, so call this only after TZ has been stubbed.
 */
const at = (text: string) => new Date(text).getTime();

function taskState(payload: Partial<ReadonlyTaskFilterState['payload']>): ReadonlyTaskFilterState {
  // The payload is spread last so that it overrides the defaults.
  return {
    payload: { dueDate: null, categories: new Set(), labels: new Set(), done: [], ...payload },
    meta: { isFilterActive: true, unlabeledParamValueName: 'unlabeled' },
  };
}

function cardState(payload: Partial<ReadonlyCardFilterState['payload']>): ReadonlyCardFilterState {
  // One set can serve three filters because the predicates only read it.
  const none = new Set<string>();
  return {
    payload: { assignees: none, sections: none, tags: none, chat: [], done: [], dueDate: null, ...payload },
    meta: {
      isFilterActive: true,
      unassignedParamValueName: 'unassigned',
      untaggedParamValueName: 'untagged',
    },
  };
}

// A missing suffix means `onlyDue` is false, and parts after the second day are dropped:
// "a_b_c__n" becomes the range from "a" to "b". Days aren't validated. A single word that isn't a
// preset, such as "someday", has no end and gives null.
test.each([
  ['today__y', { type: 'preset', value: 'today', onlyDue: true }],
  ['today', { type: 'preset', value: 'today', onlyDue: false }],
  ['2026-05-01_2026-05-03__n', { type: 'range', start: '2026-05-01', end: '2026-05-03', onlyDue: false }],
  ['a_b_c__n', { type: 'range', start: 'a', end: 'b', onlyDue: false }],
  ['', null],
  ['__y', null],
  ['someday__y', null],
])('parses and round-trips the date filter %j', (text, expected) => {
  const value = fromDateFilterValue(text);
  expect(value).toEqual(expected);
  // Compares values and not texts, because the text can change: "today" is written back as
  // "today__n".
  expect(fromDateFilterValue(toDateFilterValue(value))).toEqual(expected);
});

describe.each(zones)('in %s', (zone) => {
  // A Sunday, which is the first day of the week for filters.
  const now = '2026-05-03T12:00';

  // Each row lists the days that pass, in the order of `days` below. Tasks are compared by exact
  // time and cards by whole days. At noon on 05-03, a task due at 18:00 isn't overdue, but a card
  // due then is, because its due date is reduced to the start of that day.
  test.each<[FilterPreset | string, task: string, card: string]>([
    ['overdue', '05-02T10 05-03T10', '05-02T10 05-03T10 05-03T18'],
    ['today', '05-03T10 05-03T18', '05-03T10 05-03T18'],
    ['thisWeek', '05-03T10 05-03T18 05-09T23', '05-03T10 05-03T18 05-09T23'],
    ['lastWeek', '05-02T10', '05-02T10'],
    ['nextWeek', '05-10T00', '05-10T00'],
    ['nextMonth', '06-30T23', '06-30T23'],
    // For tasks, a range ends at 00:00 on its last day.
    ['2026-05-02_2026-05-03', '05-02T10', '05-02T10 05-03T10 05-03T18'],
    ['2026-05-10_2026-05-10', '05-10T00', '05-10T00'],
    ['noDate', 'never', 'never'],
  ])('%s matches tasks due %s and cards due %s', (text, expectedTasks, expectedCards) => {
    // Must come before the first call of `at`, including the one for `now`.
    vi.stubEnv('TZ', zone);
    const days = ['05-02T10', '05-03T10', '05-03T18', '05-09T23', '05-10T00', '06-30T23', 'never'];
    const toTime = (day: string) => (day === 'never' ? null : at(`2026-${day}:00`));
    // The suffix sets `onlyDue` to false. It makes no difference here, as these cards have no
    // start date.
    const dueDate = fromDateFilterValue(`${text}__n`);

    const passesTask = createTaskFilter(taskState({ dueDate }), at(now), []);
    const task = { categoryId: 'home', labels: [], status: TaskStatus.UNCHECKED };
    expect(days.filter((day) => passesTask({ ...task, dueDate: toTime(day) })).join(' ')).toBe(expectedTasks);

    const passesCard = createCardFilter(cardState({ dueDate }), at(now));
    const toCard = (day: string) => {
      const date = toTime(day);
      // Cards store their due date as text, tasks as a timestamp, so the same moment has to be
      // converted for the card.
      return CardRecord.create({
        id: day,
        dueDate: date === null ? null : cardRecordDueDateToString({ date, hasTime: true }),
      });
    };
    expect(days.filter((day) => passesCard(toCard(day))).join(' ')).toBe(expectedCards);
  });

  test('a card matches every day from its start to its due date, unless onlyDue is set or the filter is for overdue cards', () => {
    vi.stubEnv('TZ', zone);
    // Spans 04-28 to 05-05, with `now` on 05-03 in between.
    const card = CardRecord.create({ id: 'a', startDate: '2026-04-28', dueDate: '2026-05-05' });
    const passes = (text: string) =>
      createCardFilter(cardState({ dueDate: fromDateFilterValue(text) }), at(now))(card);
    // A card passes if the later start is not after the earlier end. For 05-01 to 05-03 that is
    // 05-01 against 05-03, so it passes. With "__y" the card shrinks to its due date, and 05-05
    // against 05-03 fails. "overdue__n" fails because that preset ignores the start date even
    // without "__y", and 05-05 is still ahead.
    expect(
      [
        '2026-05-01_2026-05-03__n',
        '2026-05-01_2026-05-03__y',
        '2026-05-05_2026-05-05__y',
        '2026-05-06_2026-05-07__n',
        'today__n',
        'overdue__n',
      ].map(passes),
    ).toEqual([true, false, true, false, true, false]);
  });
});

test('filters tasks by list, label and completion, and can skip the due date filter', () => {
  // The due date 0 of task "a" counts as no due date.
  const tasks = {
    a: { categoryId: 'home', labels: ['red'], status: TaskStatus.UNCHECKED, dueDate: 0 },
    b: { categoryId: 'home', labels: [], status: TaskStatus.CHECKED, dueDate: 5 },
    c: { categoryId: 'work', labels: ['red', 'blue'], status: TaskStatus.UNCHECKED, dueDate: 5 },
  };
  // The default `now` only has to be greater than `NO_DUE_DATE`, which is 0, for the due date
  // filter to apply.
  const passing = (payload: Partial<ReadonlyTaskFilterState['payload']>, now = 10) => {
    const passes = createTaskFilter(taskState(payload), now, [{ id: 'red' }, { id: 'blue' }]);
    return Object.entries(tasks).flatMap(([name, task]) => (passes(task) ? name : []));
  };
  expect(passing({})).toEqual(['a', 'b', 'c']);
  expect(passing({ categories: new Set(['home']) })).toEqual(['a', 'b']);
  // "b" passes as unlabeled and "c" through "blue". "a" has the live label "red", so it is
  // neither.
  expect(passing({ labels: new Set(['blue', 'unlabeled']) })).toEqual(['b', 'c']);
  expect(passing({ done: ['y'] })).toEqual(['b']);
  expect(passing({ done: ['n'] })).toEqual(['a', 'c']);
  // Selecting both states has the same effect as selecting none.
  expect(passing({ done: ['n', 'y'] })).toEqual(['a', 'b', 'c']);
  const noDate = fromDateFilterValue('noDate__n');
  expect(passing({ dueDate: noDate })).toEqual(['a']);
  // The same filter as above now lets every task through, because this `now` switches it off.
  expect(passing({ dueDate: noDate }, NO_DUE_DATE)).toEqual(['a', 'b', 'c']);
});

test('filters cards by assignee, section, tag, chat and completion', () => {
  const cards = [
    { id: 'a', owners: ['ann'], sectionId: 's1', hasUnreadActivity: true, isChecked: true },
    { id: 'b', tags: ['red'], sectionId: 's2', hasUnreadActivity: true, unreadChatMentionCount: 2 },
    { id: 'c', owners: ['bob', 'ann'], sectionId: 's2', unreadChatMentionCount: 1 },
  ].map((fields) => CardRecord.create(fields));
  const passing = (payload: Partial<ReadonlyCardFilterState['payload']>) => {
    // The value of `now` is irrelevant, as no case here sets a due date.
    const passes = createCardFilter(cardState(payload), 1);
    return cards.flatMap((card) => (passes(card, { boardId: 'b1' }) ? card.id : [])).join('');
  };
  expect(passing({ assignees: new Set(['ann']) })).toBe('ac');
  // "b" has no owners and matches the placeholder, while "c" matches through "bob", one of its two
  // owners.
  expect(passing({ assignees: new Set(['unassigned', 'bob']) })).toBe('bc');
  expect(passing({ sections: new Set(['s2']) })).toBe('bc');
  expect(passing({ tags: new Set(['red']) })).toBe('b');
  expect(passing({ tags: new Set(['untagged']) })).toBe('ac');
  expect(passing({ tags: new Set(['untagged_b1']) })).toBe('ac');
  // The cards are checked as part of board "b1", so a placeholder for another board matches none
  // of them.
  expect(passing({ tags: new Set(['untagged_b2']) })).toBe('');
  // "a" has unread activity but no mention and "c" the reverse, so only "b" satisfies both.
  expect(passing({ chat: ['unread', 'mentions'] })).toBe('b');
  expect(passing({ done: ['n'] })).toBe('bc');
});

/**
 * Number and Date are renamed so that they don't shadow the globals; `at` needs the real Date.
 */
const { Text, Number: NumberField, Progress, Rating, Dropdown, Phone, Date: DateField } = CustomFieldType;

/** "-" is a card with no value record for the field; null is a value that was cleared. */
test.each<[CustomFieldType, CustomFieldFilterValue, passing: unknown[], failing: unknown[]]>([
  [Text, 'empty', ['-', null], [{ text: 'x' }]],
  [Text, '!empty', [{ text: 'x' }], ['-', null]],
  [Text, ['unset'], ['-'], [null, { text: 'x' }]],
  [Text, ['set'], [{ text: 'x' }], ['-', null]],
  [Text, 'eq:MILK', [{ text: 'Milk' }], ['-', null, { text: 'Milk: two' }]],
  [Text, 'ends:k: TWO', [{ text: 'Milk: two' }], [{ text: 'two' }]],
  [Text, '!contains:il', [{ text: 'x' }], ['-', { url: 'Milk' }]],
  [NumberField, 'gt:2.5', [{ number: 3 }, { amount: 4 }], ['-', { number: 2.5 }]],
  [NumberField, 'eq:many', [], [{ number: 3 }]],
  [NumberField, '!eq:many', [{ number: 3 }], ['-']],
  [Progress, 'lt:10', ['-', null, { progress: 5 }], [{ progress: 10 }]],
  [Progress, 'gt:10', [{ progress: 11 }], ['-', null]],
  [Rating, ['0'], ['-', null, { rating: 0 }], [{ rating: 1 }]],
  [Rating, ['unset', '5'], ['-', { rating: 5 }], [null, { rating: 4 }]],
  [Dropdown, ['unset', 'o1'], ['-', { dropdownOption: 'o1' }], [null, { dropdownOption: 'o2' }]],
  [Dropdown, [], ['-', null, { dropdownOption: 'o1' }], []],
  [Phone, 'eq:030 901820', [{ phone: '+4930901820' }], ['-', { phone: '+4940901820' }]],
  [Phone, 'contains:0309', [{ phone: '+49 30 901820' }], [{ phone: '+4940901820' }]],
  [Phone, '!eq:030 901820', [{ phone: '+4940901820' }], [{ phone: '+4930901820' }]],
  [Phone, 'eq:(512) 555-0199', [{ phone: '+15125550199' }], [{ phone: '+4930901820' }]],
  [Phone, 'contains:555-0199', [{ phone: '+15125550199' }], [{ phone: '+15125550198' }]],
  [Phone, 'contains:+49 30', [{ phone: '+4930901820' }], [{ phone: '+14930901820' }]],
  [Phone, 'starts:+49', [{ phone: '+4930901820' }], [{ phone: '030' }]],
  [DateField, fromDateFilterValue('noDate'), ['-', null], [{ date: '2026-05-03' }]],
  [
    DateField,
    fromDateFilterValue('2026-05-03_2026-05-04'),
    [{ date: '2026-05-03' }, { date: '2026-05-04' }],
    ['-', null, { date: '2026-05-02' }, { date: '2026-05-05' }],
  ],
])('filters a %s field by %j', (type, filter, passing, failing) => {
  // In a zone behind UTC, a day such as "2026-05-03" would fall on 05-02 if it were read as
  // midnight UTC, and the date cases would fail.
  vi.stubEnv('TZ', 'America/New_York');
  // A fixed `now` is enough, since no case uses a preset that is relative to the current day.
  const passes = createCardWithCustomFieldsFilter(
    cardState({ customFields: new Map([['f', filter]]) }),
    new Map([['f', CustomFieldRecord.create({ id: 'f', type })]]),
    1,
  );
  // Shadows the imported `test` inside this callback.
  const test = (value: unknown) => {
    const record = CustomFieldValueRecord.create({ id: 'v', customFieldId: 'f', value });
    // "-" leaves the map empty, so the predicate sees undefined. Null still gets a record, which
    // is how a cleared value differs from a missing one.
    const customFieldValues = new Map(value === '-' ? [] : [['f', record]]);
    return passes(CardRecord.create({ id: 'a' }), { customFieldValues });
  };
  // Comparing whole arrays shows the position of a value that gives the wrong result. An empty
  // list passes trivially.
  expect(passing.map(test)).toEqual(passing.map(() => true));
  expect(failing.map(test)).toEqual(failing.map(() => false));
});
