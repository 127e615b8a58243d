import { pick } from 'es-toolkit';
import { describe, expect, test, vi } from 'vitest';
import type { WebSocket } from 'ws';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { MyDayEntryVisibilityStatus } from '../../src/model/enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../../src/model/enums/MyDayReferencedObjectType';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import type { CardRecord } from '../../src/model/records/CardRecord';
import { toModel } from '../../src/model/store/logics/toModel';
import type { StoreKind } from '../../src/model/store/StoreRecords';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { SyncScene, wait } from './SyncScene';
import { writeRecord } from './writeRecord';

vi.mock('ws', () => import('./SimulatedSocket'));

const overHttp = () => SyncScene.create({ isWebSocketDisabled: true });

async function pull(scene: SyncScene): Promise<void> {
  scene.laptop.engine.syncWithoutActivate();
  await scene.advance(1000);
}

/** Returns the record as the main process and each of the windows hold it. */
function getCopies({ laptop }: SyncScene, kind: StoreKind, id: string): (object | undefined)[] {
  return [laptop.engine, ...laptop.windows].map((holder) => holder.read()[kind].get(id));
}

describe('deleted records stay deleted', () => {
  test.each([
    ['label', { name: 'Soon' }, { isDeleted: true }],
    ['attachment', { globalTaskId: 'task-a', url: 'file' }, { deleted: true }],
  ] as const)(
    'when the creation of a %s is repeated after a lost response',
    async (kind, values, removal) => {
      const scene = await overHttp();
      scene.interceptors.push(async (forward) => {
        await forward();
        return new Response('{}', { status: 503 });
      });
      scene.write(kind, 'new', values);
      await scene.advance(600);
      await scene.writeOnPhone(kind, 'new', removal);

      await scene.advance(6000);

      expect(scene.stored(kind, 'new')).toMatchObject(removal);
      expect(scene.shown(kind, 'new')).toBeUndefined();
    },
  );

  test.each([
    ['card', 'card-a', { status: CardStatus.DELETED }],
    ['section', 'section-a', { status: SectionStatus.ARCHIVED }],
  ] as const)('when a window writes to a copy of a %s that it held on to', async (kind, id, removal) => {
    const scene = await SyncScene.create();
    const held = scene.shown(kind, id) as object;
    scene.write(kind, id, removal);
    await scene.advance(1000);

    writeRecord(scene.window, kind, held, { name: 'Late' });
    scene.laptop.pages.deliverAll();
    await scene.advance(1000);

    expect(scene.stored(kind, id)).toMatchObject({ ...removal, name: 'Late' });
    expect(scene.shown(kind, id)).toBeUndefined();
  });
});

test.each([
  ['changed', { name: 'Newer' }, expect.objectContaining({ name: 'Newer' })],
  ['deleted', { status: CardStatus.DELETED }, undefined],
])('a late REST response does not bring back a card that was %s since', async (_, change, expected) => {
  const scene = await SyncScene.create();
  const fetched = toModel('card', scene.phone.get('card', 'card-a') as object);
  await scene.writeOnPhone('card', 'card-a', change);
  await scene.advance(1);

  scene.window.update({ card: [fetched] });
  scene.laptop.pages.deliverAll();

  expect(getCopies(scene, 'card', 'card-a')).toEqual([expected, expected, expected]);
});

test.each([
  ['section', 'section-a', { status: SectionStatus.ARCHIVED }, { name: 'Second' }, {}],
  ['board', 'board', { name: 'First' }, { description: 'Second' }, {}],
  ['task', 'task-a', { repeatingMethod: 'TASK_REPEAT_DAY' }, { title: 'Second' }, {}],
  ['card', 'card-a', { tags: ['first'] }, { tags: ['second'] }, { tags: ['first', 'second'] }],
] as const)('two windows that write to one %s at once keep both edits', async (kind, id, a, b, merged) => {
  const scene = await SyncScene.create();
  for (const [index, changes] of [a, b].entries()) {
    const window = scene.laptop.windows[index] as DesktopSyncPrerender;
    writeRecord(window, kind, window.read()[kind].get(id) as object, changes);
  }

  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.stored(kind, id)).toMatchObject({ ...a, ...b, ...merged });
});

test('a custom value that was pushed while its card was archived can be written again', async () => {
  const scene = await overHttp();
  await scene.phone.post('/me/custom_fields/save', {
    id: 'cost',
    boardId: 'board',
    name: '',
    type: 'NUMBER',
  });
  await scene.writeOnPhone('customFieldValue', 'value', {
    cardId: 'card-a',
    customFieldId: 'cost',
    value: 1,
  });
  await pull(scene);
  scene.write('customFieldValue', 'value', { value: 2 });
  scene.write('card', 'card-a', { status: CardStatus.ARCHIVED });
  await scene.advance(1000);
  await scene.phone.post('/me/cards/restore', { cardId: 'card-a' });
  await pull(scene);
  scene.requests.length = 0;

  scene.write('customFieldValue', 'value', { value: 2 });
  await scene.advance(10_000);

  expect(scene.requests).toHaveLength(1);
  expect(scene.window.isDirty()).toBe(false);
});

test.each([
  ['custom value', 'customFieldValue', { cardId: 'card-a', customFieldId: 'cost', value: 1 }, 'boards'],
  ['grocery section', 'grocerySection', { groceryBoardId: 'market', name: 'Fruit' }, 'grocery_boards'],
] as const)('a %s survives if its board is archived before the push', async (_, kind, values, boards) => {
  const scene = await SyncScene.create();
  const { phone } = scene;
  await phone.post('/me/custom_fields/save', { id: 'cost', boardId: 'board', name: '', type: 'NUMBER' });
  await phone.post('/me/grocery_boards/create', { id: 'market', spaceId: 'space', name: '', members: [] });
  await scene.advance(1);
  const board = { boardId: 'board', groceryBoardId: 'market' };
  scene.write(kind, 'new', values);
  await phone.post(`/me/${boards}/archive`, board);
  await scene.advance(1000);

  expect(scene.stored(kind, 'new')).toMatchObject(values);
  expect(getCopies(scene, kind, 'new')).toEqual([undefined, undefined, undefined]);

  await phone.post(`/me/${boards}/restore`, board);
  await scene.advance(1);
  expect(scene.shown(kind, 'new')).toMatchObject(values);
});

test.each([
  ['hears that it has left', pull],
  ['is offline', async () => {}],
])('rejoining a board removes deleted cards and restores My Day if the device %s', async (_, meanwhile) => {
  const scene = await overHttp();
  const { phone, bob } = scene;
  const members = [{ memberPuid: bob.userId, permission: 'ADMIN' }];
  await phone.post('/me/boards/members/update', { boardId: 'board', members });
  const referencedObjectType = MyDayReferencedObjectType.VELMO_CARD;
  scene.write('myDayEntry', 'entry', { referencedObjectId: 'card-b', referencedObjectType });
  await scene.advance(1000);
  await phone.post('/me/boards/leave', { boardId: 'board' });
  await meanwhile(scene);
  await bob.post('/me/cards/delete', { cardId: 'card-a' });

  await phone.post('/me/boards/join', { boardId: 'board' });
  await pull(scene);

  expect([...scene.window.read().card.keys()].sort()).toEqual(['card-b', 'card-c', 'card-d']);
  expect(scene.shown('myDayEntry', 'entry')).toBeDefined();
});

describe('after leaving a board', () => {
  async function createScene(): Promise<SyncScene> {
    const scene = await SyncScene.create();
    const members = [{ memberPuid: scene.bob.userId, permission: 'ADMIN' }];
    await scene.phone.post('/me/boards/members/update', { boardId: 'board', members });
    await scene.advance(1);
    return scene;
  }

  test('a slow HTTP response does not bring back one of its cards', async () => {
    const scene = await createScene();
    scene.socket?.terminate();
    await scene.writeOnPhone('card', 'card-a', { name: 'Changed' });
    scene.interceptors.push(async (forward) => {
      const response = await forward();
      await wait(5000);
      return response;
    });
    scene.laptop.engine.setApplicationIsDeactivated();
    scene.laptop.engine.setApplicationIsActiveted();
    await scene.advance(100);

    await scene.phone.post('/me/boards/leave', { boardId: 'board' });
    await scene.advance(6000);

    expect(scene.shown('card', 'card-a')).toBeUndefined();
  });

  test('two late server pushes do not bring back one of its cards', async () => {
    const scene = await createScene();
    const socket = scene.socket as WebSocket;
    const late: string[] = [];
    const hold = (text: unknown) => void late.push(String(text));
    vi.spyOn(socket, 'send').mockImplementationOnce(hold).mockImplementationOnce(hold);
    await scene.phone.push({ category: [{ id: 'list', name: 'First' }] });
    await scene.writeOnPhone('card', 'card-a', { name: 'Second' });
    await scene.phone.post('/me/boards/leave', { boardId: 'board' });
    await scene.advance(100);

    for (const text of late) socket.send(text);
    await scene.advance(1000);

    expect(late).toHaveLength(2);
    expect(late[1]).toContain('Second');
    expect(scene.shown('card', 'card-a')).toBeUndefined();
  });

  test('a card that an unsynced section kept in the store goes if it was deleted before rejoining', async () => {
    const scene = await createScene();
    scene.write('section', 'section-a', { name: 'Unsynced' });
    await scene.phone.post('/me/boards/leave', { boardId: 'board' });
    await scene.bob.post('/me/cards/delete', { cardId: 'card-a' });
    await scene.phone.post('/me/spaces/create', { id: 'home', name: 'Advances the date of the last sync' });

    await scene.phone.post('/me/boards/join', { boardId: 'board' });
    await scene.advance(1000);

    expect(scene.shown('card', 'card-a')).toBeUndefined();
  });

  test('a card from a late REST response does not stay in a window', async () => {
    const scene = await createScene();
    scene.socket?.terminate();
    const card = { name: 'Copy', position: null };
    const input = { cardId: 'card-a', targetSectionId: 'section-a', card };
    const copy = toModel('card', await scene.phone.post('/me/cards/duplicate', input));
    await scene.phone.post('/me/boards/leave', { boardId: 'board' });
    scene.laptop.engine.syncWithoutActivate();
    await scene.cloud.advance(1000);

    scene.window.update({ card: [copy] });
    scene.laptop.pages.deliverAll();

    expect(scene.shown('card', copy.id)).toBeUndefined();
  });
});

test('moving a card that somebody has just moved to another board moves its successor', async () => {
  const scene = await SyncScene.create();
  const { phone } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: ['first', 'second'].map((id) => ({ id, boardId: 'other' })) });
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'first' });

  const again = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'second' });

  expect(again).toMatchObject([{ id: moved.id, sectionId: 'second', status: CardStatus.ACTIVE }]);
});

test('renaming the copy of a section that another window has archived does not restore it', async () => {
  const scene = await SyncScene.create();
  const { laptop } = scene;
  const second = laptop.windows[1] as DesktopSyncPrerender;
  const id = 'section-a';
  writeRecord(second, 'section', second.read().section.get(id) as object, { status: SectionStatus.ARCHIVED });
  writeRecord(scene.window, 'section', scene.shown('section', id) as object, { position: '9000' });
  const held = scene.shown('section', id) as object;
  laptop.pages.deliverWritesOf(1);
  laptop.pages.deliverAll();
  await scene.advance(1000);

  writeRecord(scene.window, 'section', held, { name: 'Late' });
  laptop.pages.deliverAll();
  await scene.advance(2000);

  expect(scene.stored('section', id)).toMatchObject({ name: 'Late', status: SectionStatus.ARCHIVED });
});

test('an old copy of a moved card neither archives it again nor dismisses its My Day entry', async () => {
  const scene = await SyncScene.create();
  const { phone, bob } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: [{ id: 'first', boardId: 'other' }] });
  await phone.post('/me/boards/members/add', {
    boardId: 'other',
    members: [{ memberPuid: bob.userId, permission: 'MEMBER' }],
  });
  const object = { referencedObjectId: 'card-a', referencedObjectType: MyDayReferencedObjectType.VELMO_CARD };
  scene.write('myDayEntry', 'entry', object);
  await scene.advance(1000);
  const dismissed = { visibilityStatus: MyDayEntryVisibilityStatus.DISMISSED };
  await scene.writeOnPhone('myDayEntry', 'entry', dismissed);
  await scene.writeOnPhone('card', 'card-a', { status: CardStatus.ARCHIVED });
  await bob.pull();
  const oldCard = scene.stored('card', 'card-a');
  const oldEntry = scene.stored('myDayEntry', 'entry');
  await phone.post('/me/cards/restore', { cardId: 'card-a' });
  const again = { ...oldEntry, visibilityStatus: MyDayEntryVisibilityStatus.DEFAULT, date: Date.now() };
  const second = await TestDevice.signIn(phone.origin, 'anna@example.com');
  await second.push({ myDayEntry: [again] });
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'first' });

  await bob.push({ card: [{ ...oldCard, name: 'Late' }] });
  await phone.push({ myDayEntry: [{ ...oldEntry, position: '9000' }] });
  await scene.advance(1000);

  expect(scene.shown('card', moved.id)).toMatchObject({ name: 'Late', status: CardStatus.ACTIVE });
  const entries = [...scene.window.read().myDayEntry.values()];
  expect(entries).toMatchObject([{ referencedObjectId: moved.id }]);
});

test('an edit of a moved card is not blocked by that of a member who cannot edit its new board', async () => {
  const scene = await SyncScene.create();
  const { phone, bob } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: [{ id: 'first', boardId: 'other' }] });
  scene.write('card', 'card-a', { note: 'Anna' });
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'first' });
  await bob.push({ card: [{ ...bob.get('card', 'card-a'), note: 'Bob' }] });

  await scene.advance(1000);

  expect(scene.stored('card', moved.id)?.note).toBe('Anna');
});

test('the later of two windows’ edits of a label survives a forced sign-out', async () => {
  const scene = await overHttp();
  const { laptop, phone } = scene;
  const id = String(phone.all('label')[0]?.id);
  const second = laptop.windows[1] as DesktopSyncPrerender;
  writeRecord(scene.window, 'label', scene.shown('label', id) as object, { color: '#111111' });
  laptop.pages.deliverWritesOf(0);
  await scene.cloud.advance(1000);
  writeRecord(second, 'label', second.read().label.get(id) as object, { color: '#222222' });
  laptop.pages.deliverAll();
  const token = laptop.session.getAuthToken() as string;

  await laptop.session.logout();
  laptop.session.login(token);
  await scene.advance(2000);

  expect(scene.stored('label', id)?.color).toBe('#222222');
});

test('a label name that lost to another device is given back to its writer', async () => {
  const scene = await SyncScene.create();
  const id = String(scene.phone.all('label')[0]?.id);
  const notify = vi.spyOn(scene.cloud.service.updates, 'notify');
  scene.write('label', id, { name: 'Laptop' });
  await scene.writeOnPhone('label', id, { name: 'Phone' });

  await scene.advance(1000);

  expect(scene.shown('label', id)).toMatchObject({ name: 'Phone', dirty: 0 });
  expect(notify.mock.calls).toMatchObject([[{}, scene.phone.userId, { quoteText: [{ text: 'Laptop' }] }]]);
});

test('a new My Day entry that followed its card to another board outlives the old card', async () => {
  const scene = await SyncScene.create();
  const { phone, bob } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: [{ id: 'first', boardId: 'other' }] });
  const referencedObjectType = MyDayReferencedObjectType.VELMO_CARD;
  scene.write('myDayEntry', 'entry', { referencedObjectId: 'card-a', referencedObjectType });
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'first' });
  await scene.advance(1000);

  await bob.push({ card: [{ ...bob.get('card', 'card-a'), note: 'Resends the old card' }] });
  await scene.advance(1000);

  expect(scene.shown('myDayEntry', 'entry')).toMatchObject({ referencedObjectId: moved.id });
});

test.each([
  ['stays pinned after a late move', { position: '9000' }, MyDayEntryVisibilityStatus.PINNED],
  [
    'takes a late unpinning',
    { visibilityStatus: MyDayEntryVisibilityStatus.DEFAULT, date: 2000 },
    MyDayEntryVisibilityStatus.DEFAULT,
  ],
])('a pinned My Day entry that followed its card to another board %s', async (_, edit, visibilityStatus) => {
  const scene = await SyncScene.create();
  const { phone } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: [{ id: 'first', boardId: 'other' }] });
  scene.write('myDayEntry', 'entry', {
    referencedObjectId: 'card-a',
    referencedObjectType: MyDayReferencedObjectType.VELMO_CARD,
    visibilityStatus: MyDayEntryVisibilityStatus.PINNED,
    date: 1000,
  });
  await scene.advance(1000);

  scene.write('myDayEntry', 'entry', edit);
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'first' });
  await scene.advance(1000);

  expect([...scene.window.read().myDayEntry.values()]).toMatchObject([
    { referencedObjectId: moved.id, visibilityStatus },
  ]);
});

test('a checklist that left for a board the user cannot see is removed, whichever card took it there', async () => {
  const scene = await overHttp();
  const { bob } = scene;
  await bob.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await bob.push({
    section: [{ id: 'first', boardId: 'other' }],
    cardChecklist: [{ ...bob.get('cardChecklist', 'checklist-a'), cardId: 'card-b' }],
  });

  await bob.post('/me/cards/move', { cardIds: ['card-b'], targetSectionId: 'first' });
  await pull(scene);

  expect([...scene.window.read().cardChecklist.keys()].sort()).toEqual(['checklist-c', 'checklist-d']);
});

test('a deleted card cannot be moved', async () => {
  const { phone } = await SyncScene.create();
  await phone.post('/me/cards/delete', { cardId: 'card-a' });
  const move = { cardIds: ['card-a'], targetSectionId: 'section-b' };
  expect(await phone.request('POST', '/me/cards/move', move)).toMatchObject({ status: 404 });
});

test('a card from a REST response does not outlive a first sync that lacks it', async () => {
  const scene = await SyncScene.create({ interceptors: [() => new Response('{}', { status: 503 })] });
  scene.window.update({ card: [toModel('card', scene.phone.get('card', 'card-a') as object)] });
  scene.laptop.pages.deliverAll();
  await scene.phone.post('/me/cards/delete', { cardId: 'card-a' });

  await scene.advance(6000);

  expect(getCopies(scene, 'card', 'card-a')).toEqual([undefined, undefined, undefined]);
});

test('unticking a card is not lost if a remote change arrives before the tick has reached the service', async () => {
  const scene = await SyncScene.create();
  const socket = scene.socket as NonNullable<SyncScene['socket']>;
  const emit = socket.emit.bind(socket);
  vi.spyOn(socket, 'emit').mockImplementationOnce((...message) => {
    setTimeout(() => emit(...message), 300);
    return true;
  });
  scene.write('card', 'card-a', { isChecked: true });
  await scene.advance(600);
  scene.write('card', 'card-a', { isChecked: false });

  await scene.writeOnPhone('card', 'card-a', { note: 'Phone' });
  await scene.advance(2000);

  expect(scene.stored('card', 'card-a')).toMatchObject({ isChecked: false, note: 'Phone' });
});

test('a card that is reopened gets the reminders that another device has set since this one completed it', async () => {
  const [onTime, hourBefore] = ['onTime', 'oneHourBefore'].map((value) => [
    { id: value, type: 'preset', value },
  ]);
  const completed = { isChecked: true, userReminders: null };
  const scene = await SyncScene.create();
  scene.write('card', 'card-a', { userReminders: onTime });
  await scene.advance(1000);
  const removed = pick(scene.shown('card', 'card-a') as CardRecord, [
    'userReminders',
    'userRemindersUpdateTime',
  ]);
  scene.write('card', 'card-a', completed);
  await scene.advance(1000);
  await scene.writeOnPhone('card', 'card-a', { isChecked: false });
  await scene.writeOnPhone('card', 'card-a', { userReminders: hourBefore });
  await scene.writeOnPhone('card', 'card-a', completed);
  await scene.advance(1000);

  scene.write('card', 'card-a', { isChecked: false, ...removed });
  await scene.advance(1000);

  expect(scene.shown('card', 'card-a')).toMatchObject({ isChecked: false, userReminders: hourBefore });
});

test('renaming a copy that a window held on to does not undo the edits made since', async () => {
  const scene = await SyncScene.create();
  const held = scene.shown('card', 'card-a') as object;
  const { clientSyncCounter } = scene.window.read();
  scene.write('card', 'card-a', { description: 'Newer' });
  scene.write('card', 'card-a', { name: 'First' });
  await scene.advance(1000);

  const renamed = { ...held, name: 'Second', nameSyncCounter: clientSyncCounter, dirty: 1 };
  scene.window.update({ card: [toModel('card', renamed)] });
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.stored('card', 'card-a')).toMatchObject({ name: 'Second', description: 'Newer' });
});

test('renaming a very old copy of a card that somebody else has renamed returns the text to its writer', async () => {
  const scene = await SyncScene.create();
  const notify = vi.spyOn(scene.cloud.service.updates, 'notify');
  const held = scene.shown('card', 'card-a') as object;
  for (let edits = 0; edits < 50; edits++) {
    await scene.writeOnPhone('card', 'card-a', { name: `Phone ${edits}` });
    await scene.advance(10);
  }

  writeRecord(scene.window, 'card', held, { name: 'Laptop' });
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.shown('card', 'card-a')).toMatchObject({ name: 'Phone 49', dirty: 0 });
  expect(notify.mock.calls).toMatchObject([[{}, scene.phone.userId, { quoteText: [{ text: 'Laptop' }] }]]);
});

test('renaming the copy of a card from when it was archived does not archive it again on its new board', async () => {
  const scene = await SyncScene.create();
  const { phone } = scene;
  await phone.post('/me/boards/create', { id: 'other', spaceId: 'space', name: 'Other', position: '9000' });
  await phone.push({ section: [{ id: 'inbox', boardId: 'other', name: 'Inbox' }] });
  await scene.advance(1);
  scene.write('card', 'card-a', { status: CardStatus.ARCHIVED });
  const held = scene.shown('card', 'card-a') as object;
  await scene.advance(1000);
  await phone.post('/me/cards/restore', { cardId: 'card-a' });
  // The engine remembers only the latest versions of a record.
  for (let edits = 0; edits < 25; edits++) {
    await scene.writeOnPhone('card', 'card-a', { description: `Phone ${edits}` });
    await scene.advance(10);
  }
  const [moved] = await phone.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'inbox' });
  await scene.advance(1000);

  writeRecord(scene.window, 'card', held, { name: 'Old window' });
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.stored('card', moved.id)).toMatchObject({ name: 'Old window', status: CardStatus.ACTIVE });
});

test('two writes to copies of a card that a window no longer shows both arrive', async () => {
  const scene = await SyncScene.create();
  const held = scene.shown('card', 'card-a') as object;
  await scene.writeOnPhone('card', 'card-a', { status: CardStatus.ARCHIVED });
  await scene.cloud.advance(1);

  writeRecord(scene.window, 'card', held, { description: 'First' });
  scene.laptop.pages.deliver(() => 1);
  writeRecord(scene.window, 'card', held, { name: 'Second' });
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.stored('card', 'card-a')).toMatchObject({ description: 'First', name: 'Second' });
});

test('an outdated rename of a label does not undo a new colour', async () => {
  const scene = await SyncScene.create();
  const id = String(scene.phone.all('label')[0]?.id);
  const held = scene.shown('label', id) as object;
  await scene.writeOnPhone('label', id, { name: 'Phone', color: '#111111' });
  await scene.advance(100);

  scene.write('label', id, { color: '#222222' });
  writeRecord(scene.window, 'label', held, { name: 'Outdated' });
  scene.laptop.pages.deliverAll();
  await scene.advance(3000);

  expect(scene.stored('label', id)).toMatchObject({ name: 'Phone', color: '#222222' });
  expect(scene.shown('label', id)).toMatchObject({ name: 'Phone', color: '#222222', dirty: 0 });
});

test('a new colour in a window that knows the latest name does not let an outdated rename pass', async () => {
  const scene = await SyncScene.create();
  const { laptop } = scene;
  const id = String(scene.phone.all('label')[0]?.id);
  const second = laptop.windows[1] as DesktopSyncPrerender;
  const held = scene.shown('label', id) as object;
  await scene.writeOnPhone('label', id, { name: 'Phone', color: '#111111' });
  await scene.advance(100);

  writeRecord(scene.window, 'label', held, { name: 'Outdated', color: '#333333' });
  laptop.pages.deliverWritesOf(0);
  writeRecord(second, 'label', second.read().label.get(id) as object, { color: '#222222' });
  laptop.pages.deliverWritesOf(1);
  await scene.advance(3000);

  expect(scene.stored('label', id)).toMatchObject({ name: 'Phone', color: '#222222' });
});

test('a name that lost to another device does not take a later colour with it', async () => {
  const scene = await SyncScene.create();
  const id = String(scene.phone.all('label')[0]?.id);
  scene.write('label', id, { name: 'Laptop' });
  await scene.writeOnPhone('label', id, { name: 'Phone', color: '#111111' });
  await scene.advance(100);
  expect(scene.shown('label', id)).toMatchObject({ name: 'Laptop', color: '#111111' });

  scene.write('label', id, { color: '#222222' });
  await scene.advance(3000);

  expect(scene.stored('label', id)).toMatchObject({ name: 'Phone', color: '#222222' });
});

test('the second edit in a window that lags behind does not undo a colour that it has not shown', async () => {
  const scene = await SyncScene.create();
  const { cloud, laptop, phone, window } = scene;
  const id = String(phone.all('label')[0]?.id);
  const edit = async (changes: object) => {
    writeRecord(window, 'label', window.read().label.get(id) as object, changes);
    laptop.pages.deliverWritesOf(0);
    await cloud.advance(600);
  };
  await scene.writeOnPhone('label', id, { name: 'Phone', color: '#111111' });
  await cloud.advance(100);
  const socket = scene.socket as NonNullable<SyncScene['socket']>;
  const emit = socket.emit.bind(socket);
  vi.spyOn(socket, 'emit').mockImplementationOnce((...message) => {
    setTimeout(() => emit(...message), 300);
    return true;
  });

  await edit({ name: 'Outdated' });
  await edit({ color: '#222222' });
  await scene.advance(3000);

  expect(scene.stored('label', id)).toMatchObject({ name: 'Phone', color: '#111111' });
});
