/*
 * Tests sync end to end, from the pushes and pulls of simulated devices to the records that they
 * end up with. The service is started once, while `beforeEach` signs in a new `laptop` and `phone`
 * for the same account. Signing in already loads the records, and a push updates the sender's copy
 * from its response. A device that hasn't pulled another's change still holds old values and
 * update times, which is how the tests set up conflicts.
 */
import { beforeEach, expect, test } from 'vitest';
import { BoardStatus, CardStatus, MyDayVisibility } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';
import { SYNC_SUCCESS } from './SyncReader';

const service = await startTestService();
let laptop: TestDevice;
let phone: TestDevice;

beforeEach(async () => {
  laptop = await TestDevice.signIn(service.origin);
  phone = await TestDevice.signIn(service.origin);
});

function defaultListId(): unknown {
  return laptop.all('category').find(({ isDefault }) => isDefault)?.id;
}

/**
 * Leaves both devices with the same version of `milk`, including its update times, as the starting
 * point for conflicting edits.
 */
async function addTask(fields: object = {}): Promise<void> {
  await laptop.push({
    task: [{ id: 'milk', categoryId: defaultListId(), title: 'Milk', note: '', ...fields }],
  });
  await phone.pull();
}

test('a new account has a user record, two lists and the priority label', () => {
  expect(laptop.all('user')).toMatchObject([{ email: 'anna@example.com', currentUserSpaces: [] }]);
  expect(laptop.all('category')).toMatchObject([
    { name: 'Personal', isDefault: true, isDeleted: false },
    { name: 'Work', isDefault: false },
  ]);
  expect(laptop.all('label')).toMatchObject([{ name: 'Priority', isPredefined: true }]);
});

test('a response lists all record kinds and has a lastUpdateDate that covers its items', async () => {
  const before = laptop.lastUpdateDate;
  const response = await laptop.push({ task: [{ id: 'milk', categoryId: defaultListId(), title: 'Milk' }] });

  expect(Object.keys(response.models)).toHaveLength(20);
  expect(response.models.task).toMatchObject({
    statusCode: SYNC_SUCCESS,
    items: [{ id: 'milk', status: 'UNCHECKED' }],
  });
  expect(response.syncId).toBe(3);
  expect(response.lastUpdateDate).toBeGreaterThan(before);
  expect(response.lastUpdateDate).toBeGreaterThanOrEqual(
    response.models.task.items[0]?.lastUpdateDate as number,
  );
});

test('merges concurrent edits of different fields, and keeps the first edit of the same field', async () => {
  await addTask();
  const seen = phone.get('task', 'milk');
  await laptop.push({ task: [{ ...laptop.get('task', 'milk'), title: 'Oat milk' }] });

  // The phone hasn't pulled, so its title is based on a version that the laptop has replaced, and
  // `Oat milk` stays. The note hasn't been edited elsewhere, so `2 litres` is accepted from the
  // same push.
  await phone.push({ task: [{ ...seen, title: 'Soy milk', note: '2 litres' }] });

  expect(phone.get('task', 'milk')).toMatchObject({ title: 'Oat milk', note: '2 litres' });
  // With an unchanged update time, the client would keep its own rejected value.
  expect(phone.get('task', 'milk')?.titleUpdateTime).not.toBe(seen?.titleUpdateTime);
  await laptop.pull();
  expect(laptop.get('task', 'milk')).toMatchObject({ title: 'Oat milk', note: '2 litres' });
});

test('accepts an edit with a stale update time if the same device made the previous edit', async () => {
  await addTask();
  const old = { ...laptop.get('task', 'milk') };
  await laptop.push({ task: [{ ...old, title: 'Oat milk' }] });

  // The title carries the same old update time as in a conflict, but the edit in between came from
  // this laptop, so `Soy milk` replaces `Oat milk`.
  await laptop.push({ task: [{ ...old, title: 'Soy milk' }] });

  expect(laptop.get('task', 'milk')).toMatchObject({ title: 'Soy milk' });
});

// Each row has a kind, the pushed item and the fields expected afterwards. A bad value doesn't
// cost the record its valid ones: the label keeps its name while the color `blue` becomes null.
test.each([
  ['label', { id: 'blue', name: 'Blue', color: 'blue' }, { name: 'Blue', color: null }],
  [
    'task',
    { id: 'odd', title: 7, status: 'LATER', labels: null },
    { title: '', status: 'UNCHECKED', labels: [] },
  ],
  ['category', { id: 'list', name: 'List', isDeleted: 1 }, { name: 'List', isDeleted: false }],
] as const)('replaces the invalid values of a pushed %s with defaults', async (kind, item, expected) => {
  await laptop.push({ [kind]: [item] });
  expect(laptop.get(kind, item.id)).toMatchObject(expected);
});

test('an omitted field gets a new update time so that the client stops resending it', async () => {
  await addTask();
  // Drops the value but keeps `dueDateUpdateTime`, so the push has a time without a due date.
  const { dueDate, ...withoutDate } = laptop.get('task', 'milk') ?? {};
  expect(dueDate).toBeNull();

  await laptop.push({ task: [withoutDate] });

  expect(laptop.get('task', 'milk')?.dueDateUpdateTime).toBeGreaterThan(
    withoutDate.dueDateUpdateTime as number,
  );
});

test('a done task is synced to existing devices, but not sent to new ones', async () => {
  await addTask();
  await laptop.push({ task: [{ ...laptop.get('task', 'milk'), status: 'DONE' }] });

  // The phone already has the task and must learn that it is done. The tablet signs in afterwards
  // and has no copy to correct.
  await phone.pull();
  const tablet = await TestDevice.signIn(service.origin);

  expect(phone.get('task', 'milk')).toMatchObject({ status: 'DONE' });
  expect(tablet.get('task', 'milk')).toBeUndefined();
});

test('moves the tasks of a deleted list to the default list, including tasks pushed later', async () => {
  await phone.push({ category: [{ id: 'trip', name: 'Trip' }] });
  await phone.push({ task: [{ id: 'tent', categoryId: 'trip', title: 'Tent' }] });

  await phone.push({ category: [{ ...phone.get('category', 'trip'), isDeleted: true }] });
  // The laptop hasn't pulled and still names the deleted list. `moveTasksOut` moved `tent` when
  // the list was deleted, while `keepInList` moves `map` as it arrives.
  await laptop.push({ task: [{ id: 'map', categoryId: 'trip', title: 'Map' }] });

  expect(laptop.all('task')).toMatchObject([{ id: 'tent' }, { id: 'map' }]);
  expect(laptop.all('task').map(({ categoryId }) => categoryId)).toEqual([defaultListId(), defaultListId()]);
});

test('sub-tasks are hidden and restored with their parent, and parent cycles are rejected', async () => {
  await addTask();
  await laptop.push({ task: [{ id: 'shop', parentGlobalTaskId: 'milk', title: 'Find a shop' }] });
  // `shop` is already a child of `milk`, so this would close the loop milk, shop, milk. The parent
  // falls back to null and `milk` stays a top-level task.
  await laptop.push({ task: [{ ...laptop.get('task', 'milk'), parentGlobalTaskId: 'shop' }] });
  expect(laptop.get('task', 'milk')).toMatchObject({ parentGlobalTaskId: null });

  await laptop.push({ task: [{ ...laptop.get('task', 'milk'), status: 'DONE' }] });
  // Only the parent was pushed as done. A new device shows what the server sends out, whereas the
  // laptop would still have its own copy of `shop`.
  expect((await TestDevice.signIn(service.origin)).get('task', 'shop')).toBeUndefined();

  await laptop.push({ task: [{ ...laptop.get('task', 'milk'), status: 'UNCHECKED' }] });
  expect((await TestDevice.signIn(service.origin)).get('task', 'shop')).toMatchObject({
    title: 'Find a shop',
  });
});

// The field that marks a removal depends on the kind, such as `deleted` for an attachment and
// `status` for a task. `toResponseItem` sets it over the pushed values, so the card still comes
// back with its name.
test.each([
  ['attachment', { id: 'file', globalTaskId: 'nowhere' }, { deleted: true }],
  ['task', { id: 'part', parentGlobalTaskId: 'nowhere' }, { status: 'DELETED' }],
  ['card', { id: 'card', sectionId: 'nowhere', name: 'Card' }, { status: CardStatus.DELETED, name: 'Card' }],
  ['board', { id: 'board', name: 'Board' }, { status: BoardStatus.ARCHIVED }],
  [
    'myDayEntry',
    { id: 'entry', referencedObjectId: 'nowhere' },
    { visibilityStatus: MyDayVisibility.DISMISSED },
  ],
] as const)('a pushed %s that cannot be stored is returned as removed', async (kind, item, expected) => {
  await laptop.push({ [kind]: [item] });
  expect(laptop.get(kind, item.id)).toMatchObject(expected);
});

test("another user can't read or change a record by pushing its ID", async () => {
  await addTask();
  const otherUser = await TestDevice.signIn(service.origin, 'eve@example.com');

  await otherUser.push({ task: [{ id: 'milk', title: 'Mine now', status: 'DELETED' }] });
  await laptop.pull();

  // The response is built from this user's own push. Returning the stored title `Milk` would
  // reveal the other account's record.
  expect(otherUser.get('task', 'milk')).toMatchObject({ title: 'Mine now', status: 'DELETED' });
  expect(laptop.get('task', 'milk')).toMatchObject({ title: 'Milk', status: 'UNCHECKED' });
});

test('responds with 401 to an invalid token, but with 400 to an invalid body', async () => {
  const otherUser = new TestDevice(service.origin, 'made-up');
  expect(await otherUser.request('GET', '/sync/job?updatedSince=0')).toMatchObject({ status: 401 });
  expect(await laptop.request('POST', '/sync?updatedSince=0', { models: 'none' })).toMatchObject({
    status: 400,
  });
});

test('a background job returns all records, and only to the user who started it', async () => {
  await addTask();
  const { body: job } = await laptop.request('GET', '/sync/job?updatedSince=0&includeNonVisible=false');
  const path = `/sync/job/result/${job.task_id}`;
  const otherUser = await TestDevice.signIn(service.origin, 'eve@example.com');

  expect(await otherUser.request('GET', path)).toMatchObject({ status: 404 });
  // The owner gets 200 for the same path, so the 404 above was due to the user and not to a wrong
  // ID.
  const { status, body } = await laptop.request('GET', path);

  expect(status).toBe(200);
  expect(body).not.toHaveProperty('syncId');
  expect(body.models.task.items).toMatchObject([{ id: 'milk' }]);
});

test('a push over a socket reaches the other devices with a matching prevLastUpdateDate', async () => {
  await laptop.connect();
  await phone.connect();
  // Read before the push, because the message has to continue from the date up to which the phone
  // is in sync.
  const seen = phone.lastUpdateDate;

  laptop.pushOverSocket({ task: [{ id: 'milk', categoryId: defaultListId(), title: 'Milk' }] });

  expect(await laptop.receive('syncFetch')).toMatchObject({ syncResponseDto: { syncId: 3 } });
  expect(await phone.receive('syncFetch')).toMatchObject({ prevLastUpdateDate: seen });
  expect(phone.get('task', 'milk')).toMatchObject({ title: 'Milk' });
  // The sender gets its answer, but no second message about its own change.
  expect(await laptop.hasNoPendingMessages()).toBe(true);
});

test('a newly connected socket receives the changes that it missed', async () => {
  await laptop.push({ task: [{ id: 'milk', categoryId: defaultListId(), title: 'Milk' }] });
  // The phone had no socket during the push and doesn't pull, so the task can only come from the
  // message sent on connecting.
  await phone.connect();
  await phone.receive('syncFetch');
  expect(phone.get('task', 'milk')).toMatchObject({ title: 'Milk' });
});

test('sends message_too_large if a response exceeds the socket limit', async () => {
  await fetch(`${service.origin}/__test/config`, { method: 'POST', body: '{"socketAnswerLimit":2000}' });
  await laptop.connect();
  // The response contains the pushed note, whose 3000 characters alone exceed the limit of 2000.
  laptop.pushOverSocket({ task: [{ id: 'milk', categoryId: defaultListId(), note: 'x'.repeat(3000) }] });
  expect(await laptop.receive('error')).toEqual({ type: 'error', error_type: 'message_too_large' });
});
