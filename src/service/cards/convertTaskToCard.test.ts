/*
 * Converts tasks to cards through a running service and checks what the cards take over: due date,
 * repetition, tags and My Day entries. A device pushes records, asks for the conversion and pulls
 * before the results are read. The service is shared by the tests, while the device, board and
 * section are set up again before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MyDayObjectType } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

// The series that repeats three times must not have ended yet.
vi.setSystemTime('2030-12-01T12:00Z');
/**
 * Starts after the clock is set. Without fake timers, setSystemTime replaces only the date, so
 * timers still run while requests are awaited.
 */
const service = await startTestService();
let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  // The expected times depend on this zone: 09:00 in Berlin is 08:00Z in winter but 07:00Z from 30
  // March 2031.
  await anna.request('PUT', '/me', { timezone: 'Europe/Berlin' });
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({ section: [{ id: 'open', boardId: 'plan', name: 'Open' }] });
});

/** Creates a task and converts it to the card "first". */
async function convert(values: object): Promise<void> {
  const categoryId = anna.all('category')[0]?.id;
  await anna.push({ task: [{ id: 'task', categoryId, title: 'Report', ...values }] });
  await anna.post('/me/cards/create_from_task', { taskId: 'task', sectionId: 'open', cardId: 'first' });
  await anna.pull();
}

/** Completes the card and returns the ID of the next one. */
async function complete(cardId: string): Promise<string | undefined> {
  // Taken before the push, so that the one unknown card afterwards is the next of the series. If
  // the series has ended, there is none and the result is undefined.
  const known = anna.all('card').map(({ id }) => id);
  await anna.push({ card: [{ ...anna.get('card', cardId), isChecked: true }] });
  await anna.pull();
  return anna.all('card').find(({ id }) => !known.includes(id))?.id as string | undefined;
}

/**
 * An offset of 0 counts as a reminder, without which the card would be due on a day and lose its
 * time. Cases spread their own values over this, so an explicit undefined removes the end type.
 */
const NEVER = { type: 'OFFSET', offset: 0, repeatEndType: 'REPEAT_END_NEVER' };
const at = (time: string) => Date.parse(time);

// The first date is the task's own, the others those of the cards that follow, with undefined for
// the end of the series. The 31st becomes 28 February but returns to 31 March, so a short month
// does not shift later dates. 02:30 does not exist on 30 March, so that card is due at 03:30
// (01:30Z) and the next at 02:30 again (00:30Z). The occurrence of 4 January, moved to the 5th,
// leaves the 7th and 10th in place.
test.each([
  [
    'every two weeks on Monday and Thursday',
    'WEEK',
    { repeatStartsOn: at('2031-01-06T08:00Z'), repeatInterval: 2, repeatDays: '0100100' },
    ['2031-01-09T08:00Z', '2031-01-20T08:00Z', '2031-01-23T08:00Z'],
  ],
  [
    'on the 31st, in a shorter month',
    'MONTH',
    { repeatStartsOn: at('2031-01-31T08:00Z'), repeatMonthType: 'ON_DATE' },
    ['2031-02-28T08:00Z', '2031-03-31T07:00Z', '2031-04-30T07:00Z'],
  ],
  [
    'on the fifth Friday',
    'MONTH',
    { repeatStartsOn: at('2031-01-31T08:00Z'), repeatMonthType: 'ON_DAY' },
    ['2031-01-31T08:00Z', '2031-02-28T08:00Z', '2031-03-28T08:00Z'],
  ],
  [
    'on 29 February, in a year without that day',
    'YEAR',
    { repeatStartsOn: at('2028-02-29T08:00Z') },
    ['2031-02-28T08:00Z', '2032-02-29T08:00Z', '2033-02-28T08:00Z'],
  ],
  [
    'at 02:30, when the clocks go forward',
    'DAY',
    { repeatStartsOn: at('2031-03-01T01:30Z') },
    ['2031-03-30T01:30Z', '2031-03-31T00:30Z'],
  ],
  [
    'every three days, with one occurrence moved to the next afternoon',
    'DAY',
    {
      repeatStartsOn: at('2031-01-01T08:00Z'),
      repeatNextOccurrence: at('2031-01-07T08:00Z'),
      repeatInterval: 3,
    },
    ['2031-01-05T14:00Z', '2031-01-07T08:00Z', '2031-01-10T08:00Z'],
  ],
  [
    'without an end',
    'DAY',
    { repeatStartsOn: at('2031-01-01T08:00Z'), repeatEndType: undefined },
    ['2031-01-02T08:00Z', '2031-01-03T08:00Z'],
  ],
  [
    'three times',
    'DAY',
    {
      repeatStartsOn: at('2031-01-01T08:00Z'),
      repeatEndType: 'REPEAT_END_OCCURRENCES',
      repeatEndsOn: at('2031-01-04T08:00Z'),
    },
    ['2031-01-02T08:00Z', '2031-01-03T08:00Z', undefined],
  ],
  [
    'until a date that has passed',
    'DAY',
    {
      repeatStartsOn: at('2021-01-01T08:00Z'),
      repeatEndType: 'REPEAT_END_ON_DATE',
      repeatEndsOn: at('2021-01-04T08:00Z'),
    },
    ['2021-01-02T08:00Z', undefined],
  ],
])('a task that repeats %s does so as a card', async (_, unit, alert, [dueDate = '', ...later]) => {
  const repeatingMethod = `TASK_REPEAT_${unit}`;
  await convert({ dueDate: at(dueDate), repeatingMethod, alert: { ...NEVER, ...alert } });
  expect(anna.get('card', 'first')).toMatchObject({ dueDate, isChecked: false });
  let card: string | undefined = 'first';
  for (const expected of later) {
    // Each round completes the card that the previous one created, so undefined can only be the
    // last expected value.
    card = await complete(card ?? '');
    expect(card && anna.get('card', card)?.dueDate).toBe(expected);
  }
});

// 23:15Z on 2 January is already 00:15 on 3 January in Berlin, hence the later day without a
// reminder.
test.each([
  ['with a reminder keeps its time', { alert: NEVER }, '2031-01-02T23:15Z'],
  ['without a reminder is due on its day in the user’s time zone', {}, '2031-01-03'],
])('a task %s', async (_, values, dueDate) => {
  await convert({ dueDate: at('2031-01-02T23:15Z'), ...values });
  expect(anna.get('card', 'first')).toMatchObject({ dueDate });
});

// Labels and tags match by name, not ID. "Private" has no tag on the board and is dropped.
test("a task's labels become the board's tags of the same names", async () => {
  await anna.push({
    label: [
      { id: 'red', name: 'Red' },
      { id: 'private', name: 'Private' },
    ],
    tag: [{ id: 'redTag', boardId: 'plan', name: 'Red' }],
  });
  await convert({ labels: ['red', 'private'] });
  expect(anna.get('card', 'first')).toMatchObject({ tags: ['redTag'], recurrence: null });
});

test('the tasks of a list that becomes a board stay in My Day', async () => {
  await anna.push({
    category: [{ id: 'house', name: 'House' }],
    task: [{ id: 'fern', categoryId: 'house', title: 'Water the fern' }],
    myDayEntry: [
      {
        id: 'entry',
        referencedObjectId: 'fern',
        referencedObjectType: MyDayObjectType.TASK,
        date: at('2031-01-02'),
      },
    ],
  });
  const request = { boardId: 'home', categoryId: 'house', position: null, spaceId: 'team' };
  await anna.post('/me/boards/create_from_category', request);
  await anna.pull();
  const [card] = anna.all('card');
  // The service chooses this card's ID, so the entry below is compared with the pulled card.
  expect(card).toMatchObject({ name: 'Water the fern' });
  expect(anna.all('myDayEntry').at(-1)).toMatchObject({
    referencedObjectId: card?.id,
    referencedObjectType: MyDayObjectType.CARD,
    date: at('2031-01-02'),
  });
});
