import { expect, test, vi } from 'vitest';
import { BoardStatus } from '../../src/model/enums/BoardStatus';
import { BoardViewType } from '../../src/model/enums/BoardViewType';
import { CardAttachmentStatus } from '../../src/model/enums/CardAttachmentStatus';
import { CardCheckListItemStatus } from '../../src/model/enums/CardCheckListItemStatus';
import { CardCheckListStatus } from '../../src/model/enums/CardCheckListStatus';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { CustomViewStatus } from '../../src/model/enums/CustomViewStatus';
import { GroceryCardStatus } from '../../src/model/enums/GroceryCardStatus';
import { MyDayEntryStatus } from '../../src/model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../src/model/enums/MyDayEntryVisibilityStatus';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import { TeamsTagStatus } from '../../src/model/enums/TeamsTagStatus';
import type { StoreKind } from '../../src/model/store/StoreRecords';
import { SyncScene } from './SyncScene';

vi.mock('ws', () => import('./SimulatedSocket'));

type Case = [kind: StoreKind, initial: object, change: object, removal: object | null];

/**
 * Parents are listed first, and each record has the ID `new-<kind>`. Records with empty initial fields are
 * created through REST requests.
 */
const CASES: Case[] = [
  ['category', { name: 'Trip' }, { name: 'Journey' }, { isDeleted: 1 }],
  ['label', { name: 'Soon' }, { color: '#ff3d56' }, { isDeleted: true }],
  ['task', { categoryId: 'new-category' }, { alert: { type: 'OFFSET' } }, { status: 'DONE', deleted: 1 }],
  ['attachment', { globalTaskId: 'new-task', url: 'file' }, { displayName: 'Map' }, { deleted: 1 }],
  [
    'myDayEntry',
    { referencedObjectId: 'new-task' },
    { status: MyDayEntryStatus.CHECKED },
    { visibilityStatus: MyDayEntryVisibilityStatus.DISMISSED },
  ],
  ['space', {}, { metadata: { seen: true } }, null],
  [
    'userCustomView',
    { spaceId: 'new-space' },
    { metadata: { type: 'PEOPLE' } },
    { status: CustomViewStatus.DELETED },
  ],
  [
    'board',
    {},
    { webPreferredView: BoardViewType.Table, activityNotificationConfig: { all: true } },
    { status: BoardStatus.ARCHIVED },
  ],
  ['section', { boardId: 'new-board' }, { position: '9000' }, { status: SectionStatus.ARCHIVED }],
  ['tag', { boardId: 'new-board' }, { color: '#0da5f3' }, { status: TeamsTagStatus.ARCHIVED }],
  [
    'card',
    { sectionId: 'new-section' },
    { dueDate: '2026-06-02', tags: ['new-tag'] },
    { status: CardStatus.ARCHIVED },
  ],
  ['customFieldValue', { cardId: 'new-card', customFieldId: 'field', value: 1 }, { value: 2 }, null],
  ['cardChecklist', { cardId: 'new-card' }, { hideCheckedItems: 1 }, { status: CardCheckListStatus.DELETED }],
  [
    'checklistItem',
    { checklistId: 'new-cardChecklist' },
    { status: CardCheckListItemStatus.CHECKED },
    { status: CardCheckListItemStatus.DELETED },
  ],
  [
    'cardAttachment',
    { cardId: 'new-card', url: 'file' },
    { embedUrl: 'preview' },
    { status: CardAttachmentStatus.DELETED },
  ],
  ['groceryBoard', {}, { name: 'Market' }, { status: BoardStatus.ARCHIVED }],
  ['grocerySection', { groceryBoardId: 'new-groceryBoard' }, { name: 'Fruit' }, null],
  [
    'groceryCard',
    { grocerySectionId: 'new-grocerySection' },
    { status: GroceryCardStatus.Checked },
    { status: GroceryCardStatus.Deleted },
  ],
];

test('creates, changes and removes records of every kind, each with a single push', async () => {
  const scene = await SyncScene.create({ isWebSocketDisabled: true });
  const { phone } = scene;
  await phone.post('/me/spaces/create', { id: 'new-space', name: 'Home' });
  await phone.post('/me/boards/create', {
    id: 'new-board',
    spaceId: 'new-space',
    name: 'Plan',
    position: '8000',
  });
  await phone.post('/me/grocery_boards/create', {
    id: 'new-groceryBoard',
    spaceId: 'new-space',
    name: 'Shop',
  });
  await phone.post('/me/custom_fields/save', {
    id: 'field',
    boardId: 'new-board',
    name: 'Cost',
    type: 'NUMBER',
  });
  scene.laptop.engine.syncWithoutActivate();
  await scene.advance(1);
  const push = async () => {
    scene.requests.length = 0;
    await scene.advance(10_000);
    expect(scene.requests).toHaveLength(1);
  };

  for (const [kind, initial] of CASES) scene.write(kind, `new-${kind}`, initial);
  scene.write('user', phone.userId, { hasUnreadNotifications: false });
  await push();
  for (const [kind, , change] of CASES) scene.write(kind, `new-${kind}`, change);
  await push();
  await phone.pull();
  for (const [kind, initial, change] of CASES) {
    expect(phone.get(kind, `new-${kind}`), kind).toMatchObject({ ...initial, ...change });
    expect(scene.shown(kind, `new-${kind}`), kind).toMatchObject({ ...initial, ...change, dirty: 0 });
  }

  for (const [kind, , , removal] of CASES.toReversed()) {
    if (!removal) continue;
    scene.write(kind, `new-${kind}`, removal);
    await push();
    expect(scene.shown(kind, `new-${kind}`), kind).toBeUndefined();
  }
  expect(CASES.filter(([kind]) => scene.shown(kind, `new-${kind}`)).map(([kind]) => kind)).toEqual(['space']);
});

test('leaving a board removes its contents and unsynced edits, and rejoining restores the contents', async () => {
  const scene = await SyncScene.create();
  const { phone, bob } = scene;
  await phone.post('/me/boards/members/update', {
    boardId: 'board',
    members: [{ memberPuid: bob.userId, permission: 'ADMIN' }],
  });
  await scene.advance(1);
  scene.write('board', 'board', { name: 'Too late' });
  scene.write('card', 'card-a', { name: 'Too late' });
  scene.write('checklistItem', 'new', { checklistId: 'checklist-b' });
  const count = () => {
    const { board, section, card, cardChecklist, checklistItem } = scene.window.read();
    return [board, section, card, cardChecklist, checklistItem].map(({ size }) => size);
  };

  await phone.post('/me/boards/leave', { boardId: 'board' });
  await scene.advance(1000);
  expect(count()).toEqual([0, 0, 0, 0, 0]);
  expect(scene.window.isDirty()).toBe(false);

  await phone.post('/me/boards/join', { boardId: 'board' });
  await scene.advance(1);
  expect(count()).toEqual([1, 3, 4, 4, 4]);
  expect(scene.shown('card', 'card-a')).toMatchObject({ name: 'a' });
});
