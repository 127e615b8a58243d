import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import {
  BasicStatus,
  CardStatus,
  ChecklistItemStatus,
  MyDayObjectType,
  MyDayVisibility,
  SectionStatus,
} from '../kinds/enums';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

let service: RunningService;
let anna: TestDevice;
let bob: TestDevice;

beforeAll(async () => {
  service = await startService({ hasTestControls: true });
});
afterAll(() => service.close());

/** Two boards; Bob is on the first, where two cards lie in one section. */
beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  const members = [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }];
  await anna.post('/me/spaces/members/add', { spaceId: 'team', members });
  const people = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', members: people });
  await anna.post('/me/boards/create', { id: 'other', spaceId: 'team', name: 'Other' });
  await anna.push({
    section: [
      { id: 'open', boardId: 'plan', name: 'Open', position: '8000' },
      { id: 'later', boardId: 'plan', name: 'Later', position: '9000' },
      { id: 'there', boardId: 'other', name: 'There', position: '8000' },
    ],
    tag: [
      { id: 'red', boardId: 'plan', name: 'Red' },
      { id: 'green', boardId: 'plan', name: 'Green' },
      { id: 'red2', boardId: 'other', name: 'Red' },
    ],
    card: [
      {
        id: 'paint',
        sectionId: 'open',
        name: 'Paint',
        position: '8000',
        tags: ['red', 'green'],
        owners: [bob.userId],
      },
      { id: 'sand', sectionId: 'open', name: 'Sand', position: '9000' },
    ],
    cardChecklist: [{ id: 'list', cardId: 'paint', name: 'Colours' }],
    checklistItem: [{ id: 'blue', checklistId: 'list', name: 'Blue' }],
  });
  await bob.pull();
});

const statusesOf = (device: TestDevice) => device.all('card').map(({ id, status }) => [id, status]);

test('a section takes its cards to the archive and brings exactly those back', async () => {
  await anna.push({ card: [{ ...anna.get('card', 'sand'), status: CardStatus.ARCHIVED }] });
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  await bob.pull();
  expect(statusesOf(bob)).toEqual([
    ['paint', CardStatus.ARCHIVED],
    ['sand', CardStatus.ARCHIVED],
  ]);
  expect((await bob.request('GET', '/me/sections/archive?boardId=plan')).body).toMatchObject({
    data: [{ id: 'open', name: 'Open', cardCount: 2 }],
    is_last_page: true,
  });

  await anna.post('/me/sections/restore', { sectionId: 'open' });

  bob.records.clear();
  await bob.pull();
  expect(bob.get('section', 'open')).toMatchObject({ status: SectionStatus.ACTIVE });
  expect(statusesOf(bob)).toEqual([['paint', CardStatus.ACTIVE]]);
});

test('a card restored alone goes to the first section that is left', async () => {
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  expect(await anna.post('/me/cards/restore', { cardId: 'paint' })).toMatchObject({
    status: CardStatus.ACTIVE,
    sectionId: 'later',
  });
});

test('a card moved out of a section that is archived in the same push stays', async () => {
  await anna.push({
    section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }],
    card: [{ ...anna.get('card', 'paint'), sectionId: 'later' }],
  });
  await bob.pull();
  expect(bob.get('card', 'paint')).toMatchObject({ sectionId: 'later', status: CardStatus.ACTIVE });
  expect(bob.get('card', 'sand')).toMatchObject({ status: CardStatus.ARCHIVED });
});

test('a card added to a section that the same push archives is archived, not lost', async () => {
  await anna.push({
    section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }],
    card: [{ id: 'new', sectionId: 'open', name: 'New' }],
  });
  expect(anna.get('card', 'new')).toMatchObject({ name: 'New', status: CardStatus.ARCHIVED });
});

test('a copy has everything but the comments', async () => {
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Nice' }] });
  const copy = await anna.post('/me/cards/duplicate', {
    cardId: 'paint',
    targetSectionId: 'open',
    card: { position: '8800', name: 'Paint #2' },
  });
  await anna.pull();

  expect(copy).toMatchObject({
    name: 'Paint #2',
    position: '8800',
    tags: ['red', 'green'],
    owners: [bob.userId],
  });
  const checklist = anna.all('cardChecklist').find(({ cardId }) => cardId === copy.id);
  expect(anna.all('checklistItem')).toContainEqual(
    expect.objectContaining({ checklistId: checklist?.id, name: 'Blue' }),
  );
  expect((await anna.request('GET', `/me/updates/card/${copy.id}?chatOnly=true`)).body.data).toEqual([]);
});

test('a card moved to another board is a new one there, with what fits', async () => {
  await anna.push({
    myDayEntry: [{ id: 'today', referencedObjectId: 'paint', referencedObjectType: MyDayObjectType.CARD }],
  });
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Nice' }] });

  const [moved] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  await anna.pull();
  await bob.pull();

  expect(moved).toMatchObject({ name: 'Paint', sectionId: 'there', tags: ['red2'], owners: [] });
  expect(moved.id).not.toBe('paint');
  expect(anna.get('cardChecklist', 'list')).toMatchObject({ cardId: moved.id });
  expect(anna.get('card', 'paint')).toMatchObject({ status: CardStatus.DELETED });
  expect(anna.all('myDayEntry')).toMatchObject([
    { id: 'today', visibilityStatus: MyDayVisibility.DISMISSED },
    { referencedObjectId: moved.id },
  ]);
  expect((await anna.request('GET', `/me/updates/card/${moved.id}?chatOnly=true`)).body.data).toHaveLength(1);
  // Bob does not belong there.
  expect(bob.get('card', 'paint')).toMatchObject({ status: CardStatus.DELETED });
  expect(bob.get('card', moved.id)).toBeUndefined();
});

test('a task becomes a card with its sub-tasks', async () => {
  await anna.request('PUT', '/me', { timezone: 'Europe/Berlin' });
  const categoryId = anna.all('category')[0]?.id;
  await anna.push({
    task: [
      { id: 'trip', categoryId, title: 'Trip', note: 'Soon', dueDate: Date.parse('2024-05-02T22:00:00Z') },
      { id: 'bag', categoryId, parentGlobalTaskId: 'trip', title: 'Bag', status: 'CHECKED' },
    ],
    myDayEntry: [{ id: 'today', referencedObjectId: 'trip' }],
  });

  const body = { taskId: 'trip', sectionId: 'open', cardId: 'trip-card' };
  await anna.post('/me/cards/create_from_task', body);
  await anna.post('/me/cards/create_from_task', body);
  await anna.pull();

  expect(anna.get('card', 'trip-card')).toMatchObject({
    name: 'Trip',
    note: 'Soon',
    dueDate: '2024-05-03',
    owners: [anna.userId],
  });
  expect(anna.get('task', 'trip')).toMatchObject({ status: 'DELETED' });
  expect(anna.all('checklistItem')).toContainEqual(
    expect.objectContaining({ name: 'Bag', status: ChecklistItemStatus.CHECKED }),
  );
  expect(anna.all('myDayEntry').at(-1)).toMatchObject({
    referencedObjectId: 'trip-card',
    referencedObjectType: MyDayObjectType.CARD,
  });
});

test('a deleted tag leaves all cards', async () => {
  await anna.post('/me/tags/delete', { tagId: 'red' });
  await bob.pull();
  expect(bob.get('tag', 'red')).toMatchObject({ status: BasicStatus.DELETED });
  expect(bob.get('card', 'paint')).toMatchObject({ tags: ['green'] });
});

test('a comment reaches those whom it concerns, until they have read it', async () => {
  await anna.post('/me/updates/card/paint/comment', {
    content: [
      { type: 'user', id: bob.userId, text: 'Bob' },
      { type: 'text', text: ' look' },
    ],
  });
  await bob.pull();
  await anna.pull();
  expect(bob.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true, unreadChatMentionCount: 1 });
  expect(anna.get('card', 'paint')).toMatchObject({ hasUnreadActivity: false, unreadChatMentionCount: 0 });
  expect(bob.all('user')).toMatchObject([{ hasUnreadNotifications: true }]);

  const read = { hasUnreadActivity: false, unreadChatMentionCount: 0 };
  const stale = { ...bob.get('card', 'paint'), ...read };
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Now!' }] });
  await bob.push({ card: [stale] });
  // The second comment came after what Bob has read.
  expect(bob.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true });
  await bob.push({ card: [{ ...bob.get('card', 'paint'), ...read }] });
  expect(bob.get('card', 'paint')).toMatchObject(read);
});

test('feeds are paged without holes, newest first', async () => {
  for (const text of ['a', 'b', 'c', 'd', 'e']) {
    await anna.post('/me/updates/card/sand/comment', { content: [{ type: 'text', text }] });
  }
  const read = async (query: string) => {
    const { body } = await anna.request('GET', `/me/updates/card/sand?chatOnly=true&pageSize=2${query}`);
    return {
      ...body,
      texts: body.data.map(({ text }: { text: { text: string }[] }) => text[0]?.text).join(''),
    };
  };
  const newest = await read('');
  expect(newest).toMatchObject({ texts: 'ed', is_last_page: false });
  const older = await read(`&before=${newest.data[1].creationDate}`);
  expect(older).toMatchObject({ texts: 'cb' });
  expect(await read(`&after=${older.data[1].creationDate}`)).toMatchObject({
    texts: 'dc',
    is_last_page: false,
  });
});

test('the feed of a card that has yet to come says so', async () => {
  expect(await anna.request('GET', '/me/updates/card/nowhere')).toMatchObject({
    status: 404,
    body: { error_code: ErrorCode.CARD_NOT_SYNCED_YET },
  });
  const stranger = await TestDevice.signIn(service.origin, 'eve@example.com');
  expect((await stranger.request('GET', '/me/updates/card/paint')).status).toBe(403);
});

const daily = {
  type: 'daily',
  repeatEvery: 1,
  terminationType: null,
  timezone: 'UTC',
  fieldsToDuplicate: { cardChecklist: true },
  createInSection: 'later',
};

test('a repeating card makes the next one when it is checked, once', async () => {
  const recurrence = { ...daily, trigger: { type: 'card_checked' } };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2024-05-01', recurrence }] });
  await anna.push({
    checklistItem: [{ ...anna.get('checklistItem', 'blue'), status: ChecklistItemStatus.CHECKED }],
  });

  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: false }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });

  const next = anna.all('card').filter(({ name, id }) => name === 'Paint' && id !== 'paint');
  expect(next).toMatchObject([
    { sectionId: 'later', dueDate: '2024-05-02', isChecked: false, owners: [], tags: [], recurrence },
  ]);
  expect(anna.all('checklistItem').map(({ status }) => status)).toEqual([
    ChecklistItemStatus.CHECKED,
    ChecklistItemStatus.UNCHECKED,
  ]);
  expect(anna.get('card', 'paint')).toMatchObject({ recurrence: null });
});

test('a card that repeats when it is due does so by itself', async () => {
  const recurrence = { ...daily, trigger: { type: 'card_due' } };
  const day = (offset: number) => new Date(Date.now() + offset * 86_400_000).toISOString().slice(0, 10);
  await anna.push({ card: [{ ...anna.get('card', 'sand'), dueDate: `${day(1)}T09:00Z`, recurrence }] });

  await anna.post('/__test/config', { now: Date.now() + 2 * 86_400_000 });

  await anna.pull();
  expect(anna.all('card').at(-1)).toMatchObject({
    name: 'Sand',
    dueDate: `${day(2)}T09:00Z`,
    sectionId: 'later',
  });
});
