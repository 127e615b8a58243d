/*
 * Checks what happens to edits that a device makes to a task or card after another device of the
 * same user has replaced it. The phone loads the records, the laptop turns the task into a card or
 * moves the card to another board, and the phone then pushes without pulling. The laptop pulls to
 * see whether the edit has reached the new record. An edit that can't be applied comes back to the
 * user as a notification, so several tests count those too.
 */
import { beforeEach, expect, test } from 'vitest';
import { readRefusals } from '../../../test/sync/readRefusals';
import { ChecklistItemStatus, MyDayObjectType } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
let laptop: TestDevice;
let phone: TestDevice;

/** The phone has not heard yet that the laptop has turned the task into a card. */
beforeEach(async () => {
  laptop = await TestDevice.signIn(service.origin);
  await laptop.post('/me/spaces/create', { id: 'team', name: 'Team' });
  // Only the last test needs `next`, as the board that the card moves to.
  for (const id of ['plan', 'next']) {
    await laptop.post('/me/boards/create', { id, spaceId: 'team', name: id });
    await laptop.push({ section: [{ id: `${id}-open`, boardId: id, name: 'Open' }] });
  }
  const categoryId = laptop.all('category')[0]?.id;
  await laptop.push({
    task: [
      { id: 'task', categoryId, title: 'Paint' },
      { id: 'sub-task', categoryId, parentGlobalTaskId: 'task', title: 'Buy paint' },
    ],
  });
  // The order matters: the phone signs in when the tasks exist but before the card does, so it
  // holds the tasks and knows nothing of the card.
  phone = await TestDevice.signIn(service.origin);
  await laptop.post('/me/cards/create_from_task', {
    taskId: 'task',
    sectionId: 'plan-open',
    cardId: 'card',
  });
});

async function countNotifications(): Promise<number> {
  // Zero means that every edit found its place, while a refused edit adds one.
  return (await laptop.request('GET', '/me/updates/user_updates')).body.data.length;
}

test('what is written for a task that has become a card goes to the card', async () => {
  const categoryId = phone.all('category')[0]?.id;
  // A function, because the same push is sent twice. It reads the phone's tasks anew on each call,
  // so they must be back in their old state before the second one.
  const push = () =>
    phone.push({
      task: [
        {
          ...phone.get('task', 'task'),
          note: 'In blue',
          dueDate: Date.parse('2031-01-06T08:00Z'),
          alert: { type: 'OFFSET', offset: 0 },
        },
        { ...phone.get('task', 'sub-task'), title: 'Buy blue paint', status: 'CHECKED' },
        { id: 'new', categoryId, parentGlobalTaskId: 'task', title: 'Buy a brush' },
      ],
      attachment: [{ id: 'file', globalTaskId: 'task', displayName: 'Plan.pdf', url: 'file' }],
      myDayEntry: [
        { id: 'entry', referencedObjectId: 'task', referencedObjectType: MyDayObjectType.TASK, date: 1 },
      ],
    });
  // A copy, because the push changes the phone's own map.
  const records = new Map(phone.records);
  await push();
  // The response was lost.
  phone.records.clear();
  // Puts the phone back to where it was before the first push, so that it sends the same records
  // again.
  for (const [key, record] of records) phone.records.set(key, record);
  await push();
  await laptop.pull();

  expect(laptop.get('card', 'card')).toMatchObject({ note: 'In blue', dueDate: '2031-01-06T08:00Z' });
  // The list must match in length too, so an item that the repeated push had added twice would
  // fail here. Sorting by name is needed because the test doesn't know the IDs of the items.
  expect(
    laptop.all('checklistItem').sort((a, b) => String(a.name).localeCompare(String(b.name))),
  ).toMatchObject([
    { name: 'Buy a brush', status: ChecklistItemStatus.UNCHECKED },
    { name: 'Buy blue paint', status: ChecklistItemStatus.CHECKED },
  ]);
  expect(laptop.all('cardAttachment')).toMatchObject([{ cardId: 'card', displayName: 'Plan.pdf' }]);
  // The entry keeps its ID but now refers to the card, although the phone sent it with the task's
  // ID and type.
  expect(laptop.get('myDayEntry', 'entry')).toMatchObject({
    referencedObjectId: 'card',
    referencedObjectType: MyDayObjectType.CARD,
  });
  expect(await countNotifications()).toBe(0);
});

test('labels and a repetition that a task gets after it has become a card go to the card', async () => {
  await laptop.pull();
  // The label and the board's tag share only their name, which is how the label of a task finds
  // its tag on the card.
  await laptop.push({
    label: [{ id: 'label', name: 'Urgent', color: '#ff0000' }],
    tag: [{ id: 'tag', boardId: 'plan', name: 'Urgent' }],
  });

  await phone.push({
    task: [
      {
        ...phone.get('task', 'task'),
        labels: ['label'],
        dueDate: Date.parse('2031-01-06T08:00Z'),
        alert: { type: 'OFFSET', offset: 0, repeatEndType: 'REPEAT_END_NEVER' },
        repeatingMethod: 'TASK_REPEAT_DAY',
      },
    ],
  });

  await laptop.pull();
  // The task's own repeating method arrives as a rule of the card: TASK_REPEAT_DAY becomes
  // `daily`.
  expect(laptop.get('card', 'card')).toMatchObject({ tags: ['tag'], recurrence: { type: 'daily' } });
});

test('a new name for a file of a task that has become a card goes to the file on the card', async () => {
  const { categoryId } = phone.get('task', 'task') ?? {};
  // A second task is needed, because the first one is already a card by now.
  await laptop.push({
    task: [{ id: 'other', categoryId, title: 'Sand' }],
    attachment: [{ id: 'file', globalTaskId: 'other', displayName: 'Plan.pdf', url: 'file' }],
  });
  // The phone must get the file while it still belongs to the task.
  await phone.pull();
  await laptop.post('/me/cards/create_from_task', {
    taskId: 'other',
    sectionId: 'plan-open',
    cardId: 'other-card',
  });

  await phone.push({ attachment: [{ ...phone.get('attachment', 'file'), displayName: 'Sketch.pdf' }] });

  await laptop.pull();
  // A single attachment is expected, so the new name must not create a second file.
  expect(laptop.all('cardAttachment')).toMatchObject([{ cardId: 'other-card', displayName: 'Sketch.pdf' }]);
  expect(await countNotifications()).toBe(0);
});

test('a new name for a sub-task that was completed before its task became a card comes back', async () => {
  const { categoryId } = phone.get('task', 'task') ?? {};
  const subTask = { id: 'rake', categoryId, parentGlobalTaskId: 'other', title: 'Rake' };
  await laptop.push({ task: [{ id: 'other', categoryId, title: 'Sand' }, subTask] });
  await phone.pull();
  // Completed after the phone's pull, so the phone still holds the sub-task as it was before.
  await laptop.push({ task: [{ ...laptop.get('task', 'rake'), status: 'DONE' }] });
  await laptop.post('/me/cards/create_from_task', {
    taskId: 'other',
    sectionId: 'plan-open',
    cardId: 'other-card',
  });

  await phone.push({ task: [{ ...phone.get('task', 'rake'), title: 'Shovel' }] });

  // The message uses the stored name, and the refused name follows it so that the user's text
  // isn't lost.
  expect(await readRefusals(phone)).toEqual([
    ['Your change to Rake was not kept, because its task has become a card', 'Shovel'],
  ]);
});

test('a note for a task comes back if somebody has changed the note of its card', async () => {
  await laptop.pull();
  // From here on the card's note differs from the one the task had, so the phone's note would
  // overwrite somebody's text.
  await laptop.push({ card: [{ ...laptop.get('card', 'card'), note: 'In red' }] });

  await phone.push({ task: [{ ...phone.get('task', 'task'), note: 'In blue' }] });

  await laptop.pull();
  expect(laptop.get('card', 'card')).toMatchObject({ note: 'In red' });
  expect(await countNotifications()).toBe(1);
});

// Each row holds the verb for the title, the repetition before the move and the one that the phone
// pushes. Null stands for no repetition.
test.each([
  ['sets', null, 'daily'],
  ['changes', 'weekly', 'daily'],
  ['removes', 'weekly', null],
])(
  'a device that %s the repetition of a card that has moved does so on the new board',
  async (_, old, type) => {
    // Passes null through, and otherwise names a section of the old board, as a device does that
    // hasn't heard of the move.
    const toRule = (ruleType: string | null) =>
      ruleType && {
        type: ruleType,
        repeatEvery: 1,
        timezone: 'UTC',
        terminationType: null,
        trigger: { type: 'card_checked' },
        fieldsToDuplicate: {},
        createInSection: 'plan-open',
      };
    await laptop.pull();
    await laptop.push({
      card: [{ ...laptop.get('card', 'card'), dueDate: '2031-01-06', recurrence: toRule(old) }],
    });
    await phone.pull();
    // The move gives the card a new ID, so the result is looked up by `moved.id`, while the phone
    // still pushes to `card`.
    const [moved] = await laptop.post('/me/cards/move', { cardIds: ['card'], targetSectionId: 'next-open' });

    await phone.push({ card: [{ ...phone.get('card', 'card'), recurrence: toRule(type) }] });

    await laptop.pull();
    // If the card were missing, `recurrence` would be undefined, which fails both expectations
    // below.
    const { recurrence } = laptop.get('card', moved.id) ?? {};
    if (type) expect(recurrence).toMatchObject({ type, createInSection: 'next-open' });
    else expect(recurrence).toBeNull();
  },
);
