/*
 * Checks how cards follow their section, their board's members and its tags, also while they are
 * archived. Every test starts with two users on one board, and each device works on its own copy
 * of the records. A device that hasn't pulled since a change therefore pushes from an outdated
 * view, which several tests set up on purpose.
 */
import { beforeEach, expect, test } from 'vitest';
import { BasicStatus, CardStatus, SectionStatus } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
let anna: TestDevice;
let bob: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }],
  });
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', members });
  await anna.push({
    section: ['open', 'done'].map((id) => ({ id, boardId: 'plan', name: id })),
    tag: [{ id: 'red', boardId: 'plan', name: 'Red' }],
    card: ['live', 'archived'].map((id) => ({
      id,
      sectionId: 'open',
      name: id,
      owners: [anna.userId, bob.userId],
      tags: ['red'],
    })),
    cardChecklist: [{ id: 'list', cardId: 'archived', name: 'List' }],
    checklistItem: [{ id: 'item', checklistId: 'list', name: 'Item', owners: [bob.userId] }],
  });
  // Archived by itself in a second push, when its checklist and item already exist. The restore
  // test relies on this card not having been archived through its section.
  await anna.push({ card: [{ ...anna.get('card', 'archived'), status: CardStatus.ARCHIVED }] });
});

test('the archive lists the checklists of its cards', async () => {
  const { body } = await anna.request('GET', '/me/cards/archive?boardId=plan');
  expect(body.data).toMatchObject([
    { id: 'archived', cardChecklist: [{ id: 'list' }], checklistItem: [{ id: 'item' }] },
  ]);
});

async function listArchive(): Promise<string[]> {
  const { body } = await anna.request('GET', '/me/cards/archive?boardId=plan');
  // Sorting keeps the expected lists independent of the order in the response.
  return body.data.map(({ id }: { id: string }) => id).sort();
}

test('a card made in a section that was archived meanwhile is archived and restored with it', async () => {
  // Gives Bob's device the section while it is still active. He doesn't pull again before he adds
  // the card.
  await bob.pull();
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });

  await bob.push({ card: [{ id: 'late', sectionId: 'open', name: 'Late' }] });

  expect(await listArchive()).toEqual(['archived', 'late', 'live']);
  await anna.post('/me/sections/restore', { sectionId: 'open' });
  await anna.pull();
  // `live` and `late` return with their section, but `archived` was archived on its own before
  // that and stays.
  expect(await listArchive()).toEqual(['archived']);
  expect(anna.get('card', 'late')).toMatchObject({ name: 'Late', status: CardStatus.ACTIVE });
});

test('who adds a card to an archived section is told, and nobody is said to have archived it', async () => {
  await bob.pull();
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  await bob.push({ card: [{ id: 'late', sectionId: 'open', name: 'Late' }] });

  const read = async (path: string) => {
    const { body } = await bob.request('GET', `/me/updates/${path}`);
    // The text of an update is a list of fragments, joined here into one sentence.
    return body.data.map(({ text }: { text: { text: string }[] }) => text.map((item) => item.text).join(''));
  };
  // The latest update comes first. It names the section and no person, unlike the update of
  // `live`, which was already in the section when Anna archived it.
  expect(await read('card/late')).toEqual(['Late was archived with open', 'bob created Late']);
  expect((await read('user_updates'))[0]).toBe('Late was archived with open');
  expect(await read('card/live')).toContain('anna archived live');
  await anna.post('/me/cards/restore', { cardId: 'live' });
  expect(await read('card/live')).toContain('anna restored live');
});

test('a member who leaves and a deleted tag disappear from archived cards too', async () => {
  await bob.post('/me/boards/leave', { boardId: 'plan' });
  await anna.post('/me/tags/delete', { tagId: 'red' });

  await anna.post('/me/cards/restore', { cardId: 'archived' });
  await anna.pull();

  for (const id of ['live', 'archived']) {
    expect(anna.get('card', id)).toMatchObject({ owners: [anna.userId], tags: [] });
  }
  // Bob was the item's only owner, so an empty list remains.
  expect(anna.get('checklistItem', 'item')).toMatchObject({ owners: [] });
});

test('a push assigns neither a former member nor a deleted tag', async () => {
  // Another device of Anna's, signed in before Bob leaves and the tag is deleted. It doesn't pull
  // afterwards, so its push still assigns both.
  const phone = await TestDevice.signIn(service.origin);
  await bob.post('/me/boards/leave', { boardId: 'plan' });
  await anna.pull();
  await anna.push({ tag: [{ ...anna.get('tag', 'red'), status: BasicStatus.DELETED }] });
  const assigned = { owners: [anna.userId, bob.userId] };

  await phone.push({
    card: [{ id: 'late', sectionId: 'open', name: 'Late', tags: ['red'], ...assigned }],
    cardChecklist: [{ id: 'late-list', cardId: 'late', name: 'List' }],
    checklistItem: [{ id: 'late-item', checklistId: 'late-list', name: 'Item', ...assigned }],
  });

  // Read without a pull, so the push itself must have corrected the phone's copy.
  expect(phone.get('card', 'late')).toMatchObject({ owners: [anna.userId], tags: [] });
  expect(phone.get('checklistItem', 'late-item')).toMatchObject({ owners: [anna.userId] });
});
