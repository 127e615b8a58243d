import { describe, expect, test, vi } from 'vitest';
import type { DesktopSyncPrerender } from '../../src/bridge/DesktopSyncPrerender';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { MyDayReferencedObjectType } from '../../src/model/enums/MyDayReferencedObjectType';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import { toModel } from '../../src/model/store/logics/toModel';
import type { StoreKind } from '../../src/model/store/StoreRecords';
import { SyncScene } from './SyncScene';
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
