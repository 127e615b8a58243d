/*
 * Exercises card behaviour end to end against one service that is started once for the whole
 * module. Before each test, both devices sign in anew and the same two boards are set up. Devices
 * change data either by pushing whole records or by posting requests, and the assertions read the
 * records a device holds or the response bodies. A push also updates the pushing device, whereas
 * changes made by a request or by the other device are read from its records after a pull. Feeds
 * and notifications are compared as plain sentences through readTexts.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import {
  BasicStatus,
  BoardStatus,
  CardStatus,
  ChecklistItemStatus,
  MyDayObjectType,
  MyDayVisibility,
  SectionStatus,
} from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
/**
 * Both devices are assigned in beforeEach, after the tables of test.each have been built. Those
 * tables can therefore refer to them inside functions, but not directly.
 */
let anna: TestDevice;
let bob: TestDevice;

/** Creates two boards. Bob is a member of the first, which has two cards in one section. */
beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  // The order matters: Bob has to be signed in before his user ID can be listed, and the space has
  // to exist before members and boards can be added to it.
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  const members = [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }];
  await anna.post('/me/spaces/members/add', { spaceId: 'team', members });
  const boardMembers = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', members: boardMembers });
  // Bob is in the space but not among the members of this board. Tests that need him here add him
  // themselves, and the others rely on his absence.
  await anna.post('/me/boards/create', { id: 'other', spaceId: 'team', name: 'Other' });
  // Parents and children travel in one push and refer to each other by ID. Both boards have a tag
  // named Red under different IDs, while Green exists on the first alone, so a move to the other
  // board shows one tag translated and one dropped.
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
  // Anna's device already holds the records that it pushed, but Bob's has to fetch them.
  await bob.pull();
});

/** Returns the sentences of a card's feed or of the user's notifications, newest first. */
const readTexts = async (device: TestDevice, path: string): Promise<string[]> =>
  (await device.request('GET', path)).body.data.map(({ text }: { text: { text: string }[] }) =>
    text.map((item) => item.text).join(''),
  );

/**
 * Keeps the order in which the device lists its cards, so a comparison with toEqual checks that
 * order too.
 */
const statusesOf = (device: TestDevice) => device.all('card').map(({ id, status }) => [id, status]);

test('archiving a section archives its cards, and restoring it restores only those cards', async () => {
  // Sand is archived by itself before its section is. The restore below has to tell it from Paint,
  // which is archived merely because of the section.
  await anna.push({ card: [{ ...anna.get('card', 'sand'), status: CardStatus.ARCHIVED }] });
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  await bob.pull();
  expect(statusesOf(bob)).toEqual([
    ['paint', CardStatus.ARCHIVED],
    ['sand', CardStatus.ARCHIVED],
  ]);
  // The count of 2 includes Sand, although it was archived before the section.
  expect((await bob.request('GET', '/me/sections/archive?boardId=plan')).body).toMatchObject({
    data: [{ id: 'open', name: 'Open', cardCount: 2 }],
    is_last_page: true,
  });

  await anna.post('/me/sections/restore', { sectionId: 'open' });

  // After the clear, the device holds just what the next pull delivers. That is why Sand is absent
  // from the list below instead of appearing there as archived.
  bob.records.clear();
  await bob.pull();
  expect(bob.get('section', 'open')).toMatchObject({ status: SectionStatus.ACTIVE });
  expect(statusesOf(bob)).toEqual([['paint', CardStatus.ACTIVE]]);
});

test('the archive shows first what was archived last, and continues in the order of creation', async () => {
  // The creation dates 1, 2 and 3 put the cards in the order new, middle, old when sorted from the
  // latest. The order of archiving below differs from this, so that the two can be told apart.
  const cards = ['old', 'middle', 'new'].map((id, index) => ({
    id,
    sectionId: 'open',
    name: id,
    creationDate: index + 1,
  }));
  await anna.push({ card: cards });
  // One push per card gives the archivings a definite order, with old as the last.
  for (const id of ['middle', 'new', 'old']) {
    await anna.push({ card: [{ ...anna.get('card', id), status: CardStatus.ARCHIVED }] });
  }
  const list = async (query: string) => {
    const { body } = await anna.request('GET', `/me/cards/archive?boardId=plan${query}`);
    return body.data.map(({ id }: { id: string }) => id);
  };
  // Old has the earliest creation date, so it can lead the list only because it was archived last.
  // New (3) and middle (2) then follow by creation date.
  expect(await list('')).toEqual(['old', 'new', 'middle']);
  // The next page repeats 'old'. It begins behind the creation date of the last card.
  expect(await list('&pageSize=2')).toEqual(['old', 'new', 'middle']);
  // The page before ended with middle, whose creation date is 2, so old with 1 is all that lies
  // behind it. That page had three cards despite its size of 2, because old was put in front of
  // the two regular ones.
  expect(await list('&pageSize=2&before=2')).toEqual(['old']);
});

test('a card restored without its section moves to the first active section', async () => {
  // Open stays archived during the restore, so Paint can't return to it. Later is the one active
  // section left on the board.
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  expect(await anna.post('/me/cards/restore', { cardId: 'paint' })).toMatchObject({
    status: CardStatus.ACTIVE,
    sectionId: 'later',
  });
});

test('a card stays active if the push that archives its section also moves it out', async () => {
  // Paint is sent with its new section and the active status it had before. Sand is not in the
  // push and so shares the fate of the section.
  await anna.push({
    section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }],
    card: [{ ...anna.get('card', 'paint'), sectionId: 'later' }],
  });
  await bob.pull();
  expect(bob.get('card', 'paint')).toMatchObject({ sectionId: 'later', status: CardStatus.ACTIVE });
  expect(bob.get('card', 'sand')).toMatchObject({ status: CardStatus.ARCHIVED });
});

test('a card added to a section in the push that archives the section is stored as archived', async () => {
  await anna.push({
    section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }],
    card: [{ id: 'new', sectionId: 'open', name: 'New' }],
  });
  // The card was pushed without a status, and Anna has not pulled since. The archived status
  // therefore reached her device as a result of the push itself.
  expect(anna.get('card', 'new')).toMatchObject({ name: 'New', status: CardStatus.ARCHIVED });
});

test('a comment has the current name of its author', async () => {
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Nice' }] });
  // The name changes after the comment was written, so the feed has to look it up when it is read
  // and can't use one stored with the comment.
  await anna.request('PUT', '/me', { name: 'Anna Berg' });
  const { body } = await bob.request('GET', '/me/updates/card/paint?chatOnly=true');
  expect(body.data).toMatchObject([{ creator: { publicUserId: anna.userId, name: 'Anna Berg' } }]);
});

test('duplicating a card copies its tags, owners and checklists, but not its comments', async () => {
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Nice' }] });
  // No card ID is sent here, so the service picks one, and the test takes it from the response.
  const copy = await anna.post('/me/cards/duplicate', {
    cardId: 'paint',
    targetSectionId: 'open',
    card: { position: '8800', name: 'Paint #2' },
  });
  // The response holds the card alone. Its checklists and their items arrive with a pull.
  await anna.pull();

  expect(copy).toMatchObject({
    name: 'Paint #2',
    position: '8800',
    tags: ['red', 'green'],
    owners: [bob.userId],
  });
  // A copied checklist has an ID of its own, so it is found through the card it belongs to. The
  // item is then looked up through that checklist.
  const checklist = anna.all('cardChecklist').find(({ cardId }) => cardId === copy.id);
  expect(anna.all('checklistItem')).toContainEqual(
    expect.objectContaining({ checklistId: checklist?.id, name: 'Blue' }),
  );
  expect((await anna.request('GET', `/me/updates/card/${copy.id}?chatOnly=true`)).body.data).toEqual([]);
});

test('a copy has the checklists of a card that has meanwhile moved to another board', async () => {
  await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  const card = { position: '8800', name: 'Paint #2' };
  // Paint is by now the ID of a deleted record, and its checklist hangs on the moved card. The
  // route first resolves the old ID with findCurrentId; a copy made from the record under the old
  // ID would lack the checklist.
  const copy = await anna.post('/me/cards/duplicate', { cardId: 'paint', targetSectionId: 'open', card });
  await anna.pull();
  expect(anna.all('cardChecklist').map(({ cardId }) => cardId)).toContain(copy.id);
});

test('a copy that is requested twice with the same ID is created once, unless it was deleted since', async () => {
  const request = {
    cardId: 'paint',
    targetSectionId: 'there',
    card: { id: 'copy', position: '8800', name: 'Paint' },
  };
  // The elements are awaited one after the other, so the second request is a true repetition and
  // doesn't run in parallel with the first.
  const copyTwice = async () => [
    (await anna.post('/me/cards/duplicate', request)).id,
    (await anna.post('/me/cards/duplicate', request)).id,
  ];
  // The first request creates the card with the given ID. The second finds it on the target board,
  // not removed, and returns it without copying again.
  expect(await copyTwice()).toEqual(['copy', 'copy']);
  await anna.post('/me/cards/delete', { cardId: 'copy' });
  // The removed card still occupies its ID, so the route drops the requested ID and lets the copy
  // get another. Both responses are checked, since the repetition has no live card named copy to
  // find either.
  expect(await copyTwice()).not.toContain('copy');
});

test('a card moved to another board gets a new ID and keeps only the tags and owners valid there', async () => {
  // The pinned entry and the item with two owners give the move something to adapt beyond the card
  // itself: a reference to the old ID, and an owner who is not on the target board.
  await anna.push({
    myDayEntry: [
      {
        id: 'today',
        referencedObjectId: 'paint',
        referencedObjectType: MyDayObjectType.CARD,
        visibilityStatus: MyDayVisibility.PINNED,
      },
    ],
    checklistItem: [{ ...anna.get('checklistItem', 'blue'), owners: [anna.userId, bob.userId] }],
  });
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Nice' }] });

  // The response lists the moved cards in the order of the requested IDs, so a single card is its
  // first element.
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  await anna.pull();
  await bob.pull();

  // Red is matched by name and becomes red2, while Green has no counterpart. Bob is dropped as an
  // owner because he is not a member of the other board.
  expect(moved).toMatchObject({ name: 'Paint', sectionId: 'there', tags: ['red2'], owners: [] });
  expect(moved.id).not.toBe('paint');
  // Unlike a duplicate, a move keeps the checklist and its ID and changes the card it refers to.
  expect(anna.get('cardChecklist', 'list')).toMatchObject({ cardId: moved.id });
  expect(anna.get('checklistItem', 'blue')).toMatchObject({ owners: [anna.userId] });
  // The old ID remains as a deleted record, through which devices that still hold the card learn
  // that it is gone.
  expect(anna.get('card', 'paint')).toMatchObject({ status: CardStatus.DELETED });
  // The entry for the old ID is dismissed and not rewritten. A second entry takes over the pin for
  // the new ID.
  expect(anna.all('myDayEntry')).toMatchObject([
    { id: 'today', visibilityStatus: MyDayVisibility.DISMISSED },
    { referencedObjectId: moved.id, visibilityStatus: MyDayVisibility.PINNED },
  ]);
  expect((await anna.request('GET', `/me/updates/card/${moved.id}?chatOnly=true`)).body.data).toHaveLength(1);
  // Bob is not a member of the target board.
  expect(bob.get('card', 'paint')).toMatchObject({ status: CardStatus.DELETED });
  expect(bob.get('card', moved.id)).toBeUndefined();
});

describe('custom values', () => {
  // The field's ID is built from board and name, with spaces replaced: plan and Shade give
  // plan-Shade. The helpers below and the expected values depend on this pattern.
  const addField = (boardId: string, name: string, type = 'TEXT', options: Record<string, string> = {}) =>
    anna.post('/me/custom_fields/save', {
      id: `${boardId} ${name}`.replaceAll(' ', '-'),
      boardId,
      name,
      type,
      properties: {
        dropdownOptions: Object.entries(options).map(([id, option]) => ({ id, name: option, color: '' })),
      },
      position: '8000',
    });
  // Sets the value on Paint for a field of the first board. The value's ID depends on the field
  // name alone, so a second call for the same field would address the same record.
  const setValue = (name: string, value: object) =>
    anna.push({
      customFieldValue: [{ id: `value-${name}`, cardId: 'paint', customFieldId: `plan-${name}`, value }],
    });
  // Reads through Anna's device whoever moved the card, and pulls first because moves and copies
  // are made by request. The result maps field IDs to values, which shows on which board's field a
  // value ended up.
  const readValues = async (cardId: string) => {
    await anna.pull();
    const values = anna.all('customFieldValue').filter((value) => value.cardId === cardId);
    return Object.fromEntries(values.map(({ customFieldId, value }) => [customFieldId, value]));
  };

  test.each(['move', 'duplicate'])('%s to another board keeps those of equal fields', async (action) => {
    await addField('plan', 'Shade', 'DROPDOWN', { d: 'Dark', l: 'Light' });
    // The options have other IDs and the reverse order, so only a match by name can turn d into
    // d2.
    await addField('other', 'Shade', 'DROPDOWN', { l2: 'Light', d2: 'Dark' });
    // The two fields named Coats differ in type. An equal name is not enough, and the number is
    // expected to be left behind.
    await addField('plan', 'Coats', 'NUMBER');
    await addField('other', 'Coats', 'TEXT');
    await setValue('Shade', { dropdownOption: 'd' });
    await setValue('Coats', { number: 2 });
    const target = { targetSectionId: 'there' };
    // A move answers with an array and a duplicate with a single card, so the ID is taken from
    // different places.
    const { id } =
      action === 'move'
        ? (await anna.post('/me/cards/move', { cardIds: ['paint'], ...target }))[0]
        : await anna.post('/me/cards/duplicate', {
            cardId: 'paint',
            card: { name: 'Copy', position: null },
            ...target,
          });
    expect(await readValues(id)).toEqual({ 'other-Shade': { dropdownOption: 'd2' } });
  });

  test('and tags without a place on another board return with the card', async () => {
    // Shade exists on the first board alone and Coats on both. The same split applies to the tags,
    // with Green alone and Red on both.
    await addField('plan', 'Shade');
    await addField('plan', 'Coats');
    await addField('other', 'Coats');
    await setValue('Shade', { text: 'Dark' });
    await setValue('Coats', { text: 'Two' });
    const [away] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
    // Shade has no field to go to here and is not visible on the card, yet it has to be remembered
    // for the way back.
    expect(await readValues(away.id)).toEqual({ 'other-Coats': { text: 'Two' } });
    // What can be removed on the other board stays removed.
    await anna.push({
      card: [{ ...anna.get('card', away.id), tags: [] }],
      customFieldValue: [
        { ...anna.all('customFieldValue').find(({ cardId }) => cardId === away.id), value: null },
      ],
    });
    const [back] = await anna.post('/me/cards/move', { cardIds: [away.id], targetSectionId: 'open' });
    // Green was never visible on the other board, so nobody could remove it there and it returns.
    // Red was there as red2 and was taken off, so it stays off. The values of Shade and Coats
    // follow the same rule.
    expect(back.tags).toEqual(['green']);
    expect(await readValues(back.id)).toEqual({ 'plan-Shade': { text: 'Dark' } });
  });

  test.each([
    ['anna', { tags: ['green3'], values: { 'third-Shade': { text: 'Dark' } } }],
    ['bob, who cannot see the first board', { tags: [], values: {} }],
  ])('and tags reach a third board that has a place for them, if moved by %s', async (mover, expected) => {
    const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
    // Bob needs access to the second board in order to move the card away from it in his case.
    await anna.post('/me/boards/members/add', { boardId: 'other', members });
    await anna.post('/me/boards/create', { id: 'third', spaceId: 'team', name: 'Third', members });
    await anna.push({
      section: [{ id: 'last', boardId: 'third', name: 'Last', position: '8000' }],
      tag: [{ id: 'green3', boardId: 'third', name: 'Green' }],
    });
    // The second board gets no field for Shade, so the value can reach the third board only by
    // being remembered from the first.
    await addField('plan', 'Shade');
    await addField('third', 'Shade');
    await setValue('Shade', { text: 'Dark' });
    const [away] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
    // Bob leaves after the first move, when the tag and value have already been set aside. What
    // counts is whether the person making the second move can see the board they came from.
    if (mover !== 'anna') await bob.post('/me/boards/leave', { boardId: 'plan' });
    const device = mover === 'anna' ? anna : bob;
    const [moved] = await device.post('/me/cards/move', { cardIds: [away.id], targetSectionId: 'last' });
    // Red is missing even for Anna, because the third board has no tag of that name.
    expect({ tags: moved.tags, values: await readValues(moved.id) }).toEqual(expected);
  });
});

// The last element of each row is the edit made on the outdated device. Its key, owners or tags,
// also decides below which field is expected to change.
test.each<[string, () => Promise<unknown>, object]>([
  [
    'an owner who has left its old board',
    () => bob.post('/me/boards/leave', { boardId: 'plan' }),
    { owners: [] },
  ],
  [
    'a tag that was deleted on its old board',
    () => anna.post('/me/tags/delete', { tagId: 'red' }),
    { tags: ['green'] },
  ],
])('a device that has not heard of a move can still take %s from the card', async (_, change, edit) => {
  // Bob joins the target board so that he remains an owner after the move. Otherwise there would
  // be nothing left for the edit to take away.
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/members/add', { boardId: 'other', members });
  // This second device of Anna's signs in before the move and doesn't pull afterwards, so it still
  // knows the card as Paint with the tags of the old board.
  const phone = await TestDevice.signIn(service.origin);
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  expect(moved).toMatchObject({ owners: [bob.userId], tags: ['red2'] });
  await change();

  // The edit uses the old card ID and the old board's terms: tags of green alone means that red
  // was removed. The service has to carry this over to the moved card as the removal of red2.
  await phone.push({ card: [{ ...phone.get('card', 'paint'), ...edit }] });

  await anna.pull();
  const { owners, tags } = anna.get('card', moved.id) ?? {};
  // The field that was not edited must keep its value from after the move, so that an outdated
  // push doesn't undo what the move adapted.
  expect({ owners, tags }).toEqual({
    owners: 'owners' in edit ? [] : [bob.userId],
    tags: 'tags' in edit ? [] : ['red2'],
  });
});

test.each([
  ['/me/cards/move', { cardIds: ['paint'] }],
  ['/me/cards/duplicate', { cardId: 'paint', card: { name: 'Copy', position: null } }],
])('%s refuses an archived section', async (path, input) => {
  // Anna archives the section through her own push, so a refusal can't be due to missing access to
  // the board.
  await anna.push({ section: [{ ...anna.get('section', 'there'), status: SectionStatus.ARCHIVED }] });
  const { status } = await anna.request('POST', path, { ...input, targetSectionId: 'there' });
  await anna.pull();
  expect(status).toBe(404);
  // The unchanged list shows that the refusal left nothing behind: neither a copy nor a moved card
  // with a new ID.
  expect(anna.all('card').map(({ id }) => id)).toEqual(['paint', 'sand']);
});

test('a member hears at once about the changes on a board that they have chosen, except their own', async () => {
  const updateTypeConfig = {
    card_created: {},
    card_checked: {},
    card_moved_sections: { sectionIds: ['later'] },
    card_tag_added: { tagIds: ['green'] },
  };
  const config = { notificationInterval: 'immediate', updateTypeConfig };
  // Anna subscribes with the same settings, so her empty list at the end shows that her own
  // changes are left out, and not that she had no subscription.
  for (const device of [anna, bob])
    await device.post('/me/boards/activity/subscribe', { boardId: 'plan', config });
  await anna.push({ card: [{ id: 'dry', sectionId: 'open', name: 'Dry', position: 'a000' }] });
  await anna.push({ card: [{ id: 'wax', sectionId: 'later', name: 'Wax', position: 'b000' }] });
  // One push both moves the card and adds two tags. The settings name Later and Green, so the move
  // and one of the tags are reported, but not Red.
  await anna.push({ card: [{ ...anna.get('card', 'sand'), sectionId: 'later', tags: ['red', 'green'] }] });
  // The move back to Open is not among the chosen sections, so this push yields the sentence about
  // checking alone. Archiving, in the next push, is not among the chosen types.
  await anna.push({ card: [{ ...anna.get('card', 'sand'), sectionId: 'open', isChecked: true }] });
  await anna.push({ card: [{ ...anna.get('card', 'sand'), status: CardStatus.ARCHIVED }] });
  const path = '/me/updates/user_updates';
  // The texts come newest first and are reversed to read in the order of events. The first
  // sentence stems from the setup, where Bob was made an owner before he subscribed.
  expect((await readTexts(bob, path)).toReversed()).toEqual([
    'anna assigned you to Paint',
    'anna created Dry',
    'anna created Wax in Later',
    'anna moved Sand to Later',
    'anna tagged Sand with Green',
    'anna checked Sand',
  ]);
  expect(await readTexts(anna, path)).toEqual([]);
});

test('a member is told that a checklist item was assigned to them, but not the one who assigns it', async () => {
  // Anna assigns herself along with Bob, which lets the last assertion show that she is not
  // notified of her own assignment.
  await anna.push({
    checklistItem: [{ ...anna.get('checklistItem', 'blue'), owners: [anna.userId, bob.userId] }],
  });
  // Renaming the item sends its owners again unchanged, which must not count as a new assignment.
  await anna.push({ checklistItem: [{ ...anna.get('checklistItem', 'blue'), name: 'Navy' }] });
  // Offline, an item can be created and assigned before it is first pushed.
  await anna.push({ checklistItem: [{ id: 'red', checklistId: 'list', name: 'Red', owners: [bob.userId] }] });
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/members/add', { boardId: 'other', members });
  // The move carries owners and items to another board. The list below has no further sentences,
  // so this doesn't count as assigning them either.
  await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  const path = '/me/updates/user_updates';
  expect(await readTexts(bob, path)).toEqual([
    'anna assigned you to Red on Paint',
    'anna assigned you to Blue on Paint',
    'anna assigned you to Paint',
  ]);
  expect(await readTexts(anna, path)).toEqual([]);
});

test('a card that moves to another board keeps its feed and notifications, and does not assign its owners anew', async () => {
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  // As a member of the target board, Bob stays an owner and can read the moved card. Without this,
  // his unread marks could not be checked there.
  await anna.post('/me/boards/members/add', { boardId: 'other', members });
  const mention = { type: 'user', id: bob.userId, text: 'bob' };
  await anna.post('/me/updates/card/paint/comment', { content: [mention] });
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  await bob.pull();
  expect(bob.get('card', moved.id)).toMatchObject({ hasUnreadActivity: true, unreadChatMentionCount: 1 });
  expect(moved.owners).toEqual([bob.userId]);
  // The entries from before the move appear under the new ID, with the move itself as the newest.
  expect(await readTexts(anna, `/me/updates/card/${moved.id}`)).toEqual([
    'anna moved Paint to Other',
    'bob',
    'anna created Paint',
  ]);
  // Bob's notifications contain neither the move nor a second assignment.
  expect(await readTexts(bob, '/me/updates/user_updates')).toEqual([
    'anna mentioned you on Paint',
    'anna assigned you to Paint',
  ]);
  const [{ text, actions }] = (await bob.request('GET', '/me/updates/user_updates')).body.data;
  // A notification refers to its card in the text and again in its actions. Both have to lead to
  // the new ID, or opening the notification would point at the deleted card.
  expect([text.at(-1).id, JSON.stringify(actions)]).toEqual([moved.id, expect.stringContaining(moved.id)]);
});

test('a moved card whose ID is an ordinary word leaves the notifications about other cards alone', async () => {
  const readNotifications = async () => (await bob.request('GET', '/me/updates/user_updates')).body.data;
  const before = await readNotifications();
  // Confirms that there is a notification about Paint which the move could damage, so that the
  // comparison at the end is not between two empty lists.
  expect(before).toMatchObject([{ text: [{ text: 'anna' }, {}, { text: 'Paint' }] }]);
  // The word text is also a key inside the notifications. Replacing the moved card's old ID
  // wherever the word occurs would break the entry about Paint.
  await anna.push({ card: [{ id: 'text', sectionId: 'open', name: 'Varnish' }] });
  await anna.post('/me/cards/move', { cardIds: ['text'], targetSectionId: 'there' });
  expect(await readNotifications()).toEqual(before);
});

test("a card's feed names the day on which it is due for the user who set it", async () => {
  await anna.request('PUT', '/me', { timezone: 'Asia/Tokyo' });
  // In Tokyo, nine hours ahead of UTC, 22:00 on May 2 is 07:00 on May 3, so the second entry names
  // the next day. The first value is a plain date and is not shifted by the time zone.
  for (const dueDate of ['2024-05-02', '2024-05-02T22:00Z', null]) {
    await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate }] });
  }
  const { body } = await anna.request('GET', '/me/updates/card/paint');
  const texts = body.data.map(({ text }: { text: { text: string }[] }) => text[1]?.text);
  // The three newest entries belong to the three pushes in reverse. The slice leaves out the older
  // entry for the creation of the card.
  expect(texts.slice(0, 3)).toEqual([
    ' removed the due date from ',
    ' set the due date to May 3, 2024 on ',
    ' set the due date to May 2, 2024 on ',
  ]);
});

test("a card's feed lists its new files and completed checklist items, but not those of a copy", async () => {
  await anna.push({
    cardAttachment: [{ id: 'file', cardId: 'paint', displayName: 'plan.pdf' }],
    checklistItem: [{ ...anna.get('checklistItem', 'blue'), status: ChecklistItemStatus.CHECKED }],
  });
  const card = { name: 'Copy', position: null };
  const copy = await anna.post('/me/cards/duplicate', { cardId: 'paint', targetSectionId: 'open', card });
  // Sorted because the file and the checked item come from one push, and their order in the feed
  // is not what is tested.
  expect((await readTexts(anna, '/me/updates/card/paint')).sort()).toEqual([
    'anna added plan.pdf to Paint',
    'anna checked Blue on Paint',
    'anna created Paint',
  ]);
  // The file and the item were there before the copy was made, yet its feed starts with its
  // creation alone.
  expect(await readTexts(anna, `/me/updates/card/${copy.id}`)).toEqual(['anna created Copy']);
  await bob.pull();
  // There is no comment in this test, so other entries in the feed mark a card as unread too.
  expect(bob.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true });
});

test('a card whose name loses its date right after it was added is only listed as created', async () => {
  // Hides the outer function of the same name, as each read in this test concerns the same feed.
  const readTexts = async () => {
    const { body } = await anna.request('GET', '/me/updates/card/new');
    return body.data.map(({ text }: { text: { text: string }[] }) => text.map((item) => item.text).join(''));
  };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), id: 'new', name: 'Varnish tomorrow' }] });
  await anna.push({ card: [{ ...anna.get('card', 'new'), name: 'Varnish', dueDate: '2030-05-02' }] });
  // The change of name and date is folded into the creation entry, which shows the name without
  // its date.
  expect(await readTexts()).toEqual(['anna created Varnish']);
  // This rename comes without a new due date, so it is listed in its own right, with the former
  // name in quotation marks.
  await anna.push({ card: [{ ...anna.get('card', 'new'), name: 'Varnish twice' }] });
  expect(await readTexts()).toEqual(['anna renamed “Varnish” to Varnish twice', 'anna created Varnish']);
});

test('what else changes together with the date from a new card is listed', async () => {
  await anna.push({ card: [{ ...anna.get('card', 'paint'), id: 'new', name: 'Varnish tomorrow' }] });
  const changes = { name: 'Varnish', dueDate: '2030-05-02', isChecked: true };
  await anna.push({ card: [{ ...anna.get('card', 'new'), ...changes }] });
  const { body } = await anna.request('GET', '/me/updates/card/new');
  // The name and the date produce no entry of their own, but checking the card does, although it
  // arrived in the same push.
  expect(body.data.map(({ text }: { text: { text: string }[] }) => text[1]?.text)).toEqual([
    ' checked ',
    ' created ',
  ]);
});

test('a comment on a card that has just moved or been deleted is not lost', async () => {
  const comment = { content: [{ type: 'text', text: 'Two coats' }] };
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'there' });
  // Sent to the old ID, as a client would that has not yet heard of the move. The comment then
  // appears in the feed of the new card.
  await anna.post('/me/updates/card/paint/comment', comment);
  const feed = await anna.request('GET', `/me/updates/card/${moved.id}?chatOnly=true`);
  expect(feed.body.data).toMatchObject([{ text: comment.content }]);

  await anna.post('/me/cards/delete', { cardId: 'sand' });
  // A deleted card has no successor that could take the comment, so the client gets an error
  // instead of a false success.
  expect((await anna.request('POST', '/me/updates/card/sand/comment', comment)).status).toBe(404);
});

test('a comment that is sent twice with the same ID is added once', async () => {
  const comment = { content: [{ type: 'text', text: 'Two coats' }], commentId: 'first' };
  const url = '/me/updates/card/paint/comment';
  // The array is evaluated from left to right with an await in each element, so the second request
  // starts after the first was answered.
  const [first, repeated] = [await anna.post(url, comment), await anna.post(url, comment)];
  await anna.post(url, { ...comment, commentId: 'second' });

  expect(repeated).toEqual(first);
  const feed = await anna.request('GET', '/me/updates/card/paint?chatOnly=true');
  // The same content under another ID counts as a new comment. Repetitions are recognised by the
  // ID and not by the text.
  expect(feed.body.data.map(({ id }: { id: string }) => id)).toEqual(['second', 'first']);
});

test("a board's feed names the card of each comment, and the card's own feed doesn't", async () => {
  const content = [{ type: 'text', text: 'Two coats' }];
  await anna.post('/me/updates/card/paint/comment', { content });
  const boardId = anna.get('section', 'open')?.boardId;
  const [ofBoard] = (await anna.request('GET', `/me/updates/board/${boardId}`)).body.data;
  expect(ofBoard).toMatchObject({
    text: [
      { type: 'user', text: 'anna' },
      { type: 'text', text: ' commented on ' },
      { type: 'card', id: 'paint', text: 'Paint' },
    ],
    quoteText: content,
  });
  const [ofCard] = (await anna.request('GET', '/me/updates/card/paint')).body.data;
  // In the card's own feed the content is the text itself. The board's feed needs the text to name
  // the card, so the content moves to quoteText there.
  expect([ofCard.text, ofCard.quoteText]).toEqual([content, undefined]);
});

// Bob is addressed twice, by name and through the group of assignees, so that neither way can
// inform him about a board he is not on.
test('an assignee who is not on the board hears nothing of its cards', async () => {
  const content = [
    { type: 'user', id: bob.userId, text: 'bob' },
    { type: 'userGroup', id: 'assignees', text: 'Assignees' },
  ];
  await anna.push({ card: [{ id: 'secret', sectionId: 'there', name: 'Secret', owners: [bob.userId] }] });
  await anna.post('/me/updates/card/secret/comment', { content });
  const { body } = await bob.request('GET', '/me/updates/user_updates');
  // Searches the whole response as a string, so the card's name may not appear in any field of it.
  expect(JSON.stringify(body)).not.toContain('Secret');
});

test('converts a task to a card, and its sub-tasks to a checklist', async () => {
  await anna.request('PUT', '/me', { timezone: 'Europe/Berlin' });
  const categoryId = anna.all('category')[0]?.id;
  // The due date is midnight on May 3 in Berlin, two hours ahead of UTC in May. The card therefore
  // gets the plain date 2024-05-03, and not the day in UTC.
  await anna.push({
    task: [
      { id: 'trip', categoryId, title: 'Trip', note: 'Soon', dueDate: Date.parse('2024-05-02T22:00:00Z') },
      { id: 'bag', categoryId, parentGlobalTaskId: 'trip', title: 'Bag', status: 'CHECKED' },
    ],
    myDayEntry: [{ id: 'today', referencedObjectId: 'trip' }],
  });

  const body = { taskId: 'trip', sectionId: 'open', cardId: 'trip-card' };
  await anna.post('/me/cards/create_from_task', body);
  // The repeated request finds the card on the target board and returns early, before it would
  // convert the task again.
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
  // The task's place in My Day is taken over by an entry for the card, which comes last in the
  // list.
  expect(anna.all('myDayEntry').at(-1)).toMatchObject({
    referencedObjectId: 'trip-card',
    referencedObjectType: MyDayObjectType.CARD,
  });
});

test.each([
  ['a time', '2031-05-02T13:30:00Z', { type: 'OFFSET', offset: 0 }, ['onTime']],
  ['a day', '2031-05-01T22:00:00Z', { type: 'OFFSET', offset: 0 }, ['sameDayInMorning']],
  ['a time without a reminder', '2031-05-02T13:30:00Z', { type: 'NONE', offset: -1 }, []],
])(
  'a task that is due at %s keeps its reminder when it becomes a card',
  async (_, dueDate, alert, expected) => {
    // The time zone decides between the first two rows: 13:30 UTC is 15:30 in Berlin and counts as
    // a time, while 22:00 UTC is midnight there and counts as a whole day. The same offset of 0
    // thus gives onTime for one and sameDayInMorning for the other.
    await anna.request('PUT', '/me', { timezone: 'Europe/Berlin' });
    const categoryId = anna.all('category')[0]?.id;
    await anna.push({
      task: [{ id: 'bell', categoryId, title: 'Bell', dueDate: Date.parse(dueDate), alert }],
    });
    await anna.post('/me/cards/create_from_task', { taskId: 'bell', sectionId: 'open', cardId: 'bell-card' });
    await anna.pull();
    const reminders = anna.get('card', 'bell-card')?.userReminders as { value: string }[];
    expect(reminders.map(({ value }) => value)).toEqual(expected);
  },
);

// A tag can be deleted by the route or by pushing its status, and both ways must also clean up the
// cards that carry it.
test.each([
  ['a request', () => anna.post('/me/tags/delete', { tagId: 'red' })],
  [
    'a sync, as after a deletion offline',
    () => anna.push({ tag: [{ ...anna.get('tag', 'red'), status: BasicStatus.DELETED }] }),
  ],
])('deleting a tag by %s removes it from all cards', async (_, deleteTag) => {
  await deleteTag();
  await bob.pull();
  // The tag is kept as a deleted record, so that Bob's device learns of the deletion through a
  // pull.
  expect(bob.get('tag', 'red')).toMatchObject({ status: BasicStatus.DELETED });
  expect(bob.get('card', 'paint')).toMatchObject({ tags: ['green'] });
});

test('a comment marks the card as unread for other members until they have read it', async () => {
  await anna.post('/me/updates/card/paint/comment', {
    content: [
      { type: 'user', id: bob.userId, text: 'bob' },
      { type: 'text', text: ' look' },
    ],
  });
  await bob.pull();
  await anna.pull();
  expect(bob.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true, unreadChatMentionCount: 1 });
  // The author's own comment doesn't mark the card as unread for her.
  expect(anna.get('card', 'paint')).toMatchObject({ hasUnreadActivity: false, unreadChatMentionCount: 0 });
  expect(bob.all('user')).toMatchObject([{ hasUnreadNotifications: true }]);

  const read = { hasUnreadActivity: false, unreadChatMentionCount: 0 };
  // Taken before the second comment arrives, so this record claims that everything is read on the
  // basis of an older version.
  const stale = { ...bob.get('card', 'paint'), ...read };
  await anna.post('/me/updates/card/paint/comment', { content: [{ type: 'text', text: 'Now!' }] });
  await bob.push({ card: [stale] });
  // The second comment is newer than the version that Bob marked as read.
  expect(bob.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true });
  // Bob's device received the current version with the answer to its last push, so this time the
  // mark may be cleared.
  await bob.push({ card: [{ ...bob.get('card', 'paint'), ...read }] });
  expect(bob.get('card', 'paint')).toMatchObject(read);
});

test('pages a feed newest first, without gaps', async () => {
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
  // The five comments are read two at a time: e and d, then c and b. The limits given by before
  // and after are themselves excluded.
  const newest = await read('');
  expect(newest).toMatchObject({ texts: 'ed', is_last_page: false });
  const older = await read(`&before=${newest.data[1].creationDate}`);
  expect(older).toMatchObject({ texts: 'cb' });
  // Reading forward from b gives the two comments next to it, c and d, and not the two newest,
  // since jumping to those would leave a gap. As e is still to come, this is not the last page.
  expect(await read(`&after=${older.data[1].creationDate}`)).toMatchObject({
    texts: 'dc',
    is_last_page: false,
  });
});

test('the card feed returns 404 for a card that is not synced yet and 403 for a non-member', async () => {
  // The error code tells a card the service doesn't know yet from other cases of 404.
  expect(await anna.request('GET', '/me/updates/card/nowhere')).toMatchObject({
    status: 404,
    body: { error_code: ErrorCode.CARD_NOT_SYNCED_YET },
  });
  const otherUser = await TestDevice.signIn(service.origin, 'eve@example.com');
  expect((await otherUser.request('GET', '/me/updates/card/paint')).status).toBe(403);
});

/**
 * The rule without its trigger, which each test adds. Checklists are the one thing carried over to
 * the next card, unless a test replaces fieldsToDuplicate.
 */
const daily = {
  type: 'daily',
  repeatEvery: 1,
  terminationType: null,
  timezone: 'UTC',
  fieldsToDuplicate: { cardChecklist: true },
  createInSection: 'later',
};

test('checking a recurring card creates the next occurrence only once', async () => {
  const recurrence = { ...daily, trigger: { type: 'card_checked' } };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2099-05-01', recurrence }] });
  // The item is due one day before the card. The next occurrence has to keep that distance and
  // start with the item unchecked.
  await anna.push({
    checklistItem: [
      { ...anna.get('checklistItem', 'blue'), status: ChecklistItemStatus.CHECKED, dueDate: '2099-04-30' },
    ],
  });

  // The card is checked, unchecked and checked again, which would create two successors if the
  // rule stayed on it.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: false }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });

  const next = anna
    .all('card')
    .filter(({ name, id, status }) => name === 'Paint' && id !== 'paint' && status === CardStatus.ACTIVE);
  // The date advances by one day, from May 1 to May 2, and the card goes to the section named by
  // the rule. Owners and tags are empty because the rule doesn't list them for duplication.
  expect(next).toMatchObject([
    { sectionId: 'later', dueDate: '2099-05-02', isChecked: false, owners: [], tags: [], recurrence },
  ]);
  const items = anna.all('checklistItem').filter(({ status }) => status !== ChecklistItemStatus.DELETED);
  expect(items).toMatchObject([
    { status: ChecklistItemStatus.CHECKED, dueDate: '2099-04-30' },
    { status: ChecklistItemStatus.UNCHECKED, dueDate: '2099-05-01' },
  ]);
  // The rule has passed to the new card. This is what keeps the second check from creating another
  // one.
  expect(anna.get('card', 'paint')).toMatchObject({ recurrence: null });
});

// A tag in the trigger is translated like the tags of a card, from red to red2. The section Later
// has no counterpart on the other board, so that trigger falls back to card_checked.
test.each([
  ['tag', { type: 'card_tag_added', tagId: ['red'] }, { type: 'card_tag_added', tagId: ['red2'] }],
  ['section', { type: 'card_moved_sections', sectionId: ['later'] }, { type: 'card_checked' }],
])('a recurring card keeps its rule on another board, with a trigger by %s', async (_, trigger, expected) => {
  const recurrence = { ...daily, trigger };
  await anna.push({ card: [{ ...anna.get('card', 'sand'), dueDate: '2024-05-01', recurrence }] });
  const copy = await anna.post('/me/cards/duplicate', {
    cardId: 'sand',
    targetSectionId: 'there',
    card: { name: 'Copy', position: null },
  });
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['sand'], targetSectionId: 'there' });
  // The section for new cards has to be on the same board as the card, so it becomes the target
  // section.
  const adapted = { ...recurrence, createInSection: 'there', trigger: expected };
  expect([copy.recurrence, moved.recurrence]).toEqual([adapted, adapted]);
});

test('creates the next occurrence of a recurring card when its due date passes', async () => {
  const recurrence = { ...daily, trigger: { type: 'card_due' } };
  // The clock is set to a time before the due date, so the card is not yet due when it is pushed.
  await anna.post('/__test/config', { now: Date.parse('2099-05-01T12:00Z') });
  await anna.push({ card: [{ ...anna.get('card', 'sand'), dueDate: '2099-05-02T09:00Z', recurrence }] });

  // One minute after the due time. Moving the clock is all it takes; no client touches the card.
  await anna.post('/__test/config', { now: Date.parse('2099-05-02T09:01Z') });

  await anna.pull();
  // The next date keeps the time of day and advances by one day.
  expect(anna.all('card').at(-1)).toMatchObject({
    name: 'Sand',
    dueDate: '2099-05-03T09:00Z',
    sectionId: 'later',
  });
});

test('a member hears of a card that repeats on its due date, and not that the copy of a checked card is checked', async () => {
  const recurrence = { ...daily, trigger: { type: 'card_due' } };
  // Paint is checked before Bob subscribes, so a sentence about a checked card could only come
  // from the copy.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  await anna.push({ card: [{ ...anna.get('card', 'sand'), dueDate: '2099-05-04T09:00Z', recurrence }] });
  const config = {
    notificationInterval: 'immediate',
    updateTypeConfig: { card_created: {}, card_checked: {} },
  };
  await bob.post('/me/boards/activity/subscribe', { boardId: 'plan', config });
  const card = { name: 'Copy', position: null };
  await anna.post('/me/cards/duplicate', { cardId: 'paint', targetSectionId: 'open', card });
  await anna.post('/__test/config', { now: Date.parse('2099-05-04T09:01Z') });
  // The slice drops the oldest entry, Bob's assignment to Paint during the setup. The card made by
  // the schedule names no member as its author.
  expect((await readTexts(bob, '/me/updates/user_updates')).slice(0, -1)).toEqual([
    'The repeat schedule created Sand',
    'anna assigned you to Copy',
    'anna created Copy',
  ]);
});

test('completing a repeating card neither assigns its owners anew nor marks the next card as unread', async () => {
  const trigger = { type: 'card_checked' };
  // Replaces fieldsToDuplicate as a whole, so owners are carried over here and checklists are not.
  const recurrence = { ...daily, trigger, fieldsToDuplicate: { owners: true } };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2099-05-04', recurrence }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  await bob.pull();
  const next = bob.all('card').find(({ dueDate }) => dueDate === '2099-05-05');
  expect(next).toMatchObject({ owners: [bob.userId], hasUnreadActivity: false });
  // The single sentence is from the setup. Taking over the owners of the completed card adds none.
  expect(await readTexts(bob, '/me/updates/user_updates')).toEqual(['anna assigned you to Paint']);
});

test("converting a task can't replace another board's card", async () => {
  await anna.push({ card: [{ id: 'secret', sectionId: 'there', name: 'Secret' }] });
  // Bob converts a task of his own into a section he may edit, so the card ID is the one thing
  // wrong with the request.
  await bob.push({ task: [{ id: 'bait', categoryId: bob.all('category')[0]?.id, title: 'Bait' }] });

  const body = { taskId: 'bait', sectionId: 'open', cardId: 'secret' };
  // The card exists, but on another board than the section, so the route doesn't take the request
  // for a repetition and goes on to convert. The ID then leads to a refusal.
  expect((await bob.request('POST', '/me/cards/create_from_task', body)).status).toBe(403);

  await anna.pull();
  expect(anna.get('card', 'secret')).toMatchObject({ name: 'Secret', sectionId: 'there' });
});

// With as const, kind keeps its literal type, so that it can serve both as an argument of get and
// as the key of a push.
test.each([
  ['board', 'plan', BoardStatus],
  ['card', 'paint', CardStatus],
] as const)("a member who may not archive a %s can't restore it by a push", async (kind, id, Status) => {
  const customPermissions = { archive_card: { MEMBER: false } };
  await anna.post('/me/boards/custom_permissions', { boardId: 'plan', customPermissions });
  // The pushes below send Anna's copy of the record as a whole, so it is refreshed after the
  // request that changed the board.
  await anna.pull();
  await anna.push({ [kind]: [{ ...anna.get(kind, id), status: Status.ARCHIVED }] });

  // Bob sends the version Anna has just stored, changed in its status alone, so the push is not
  // outdated and the permission decides. The refusal shows in the stored status, not as an error.
  await bob.push({ [kind]: [{ ...anna.get(kind, id), status: Status.ACTIVE }] });

  await anna.pull();
  expect(anna.get(kind, id)?.status).toBe(Status.ARCHIVED);
});

test('the mark of unread notifications is not cleared by a client that has not seen the latest one', async () => {
  const mention = { content: [{ type: 'user', id: bob.userId, text: 'bob' }] };
  await anna.post('/me/updates/card/paint/comment', mention);
  await bob.pull();
  // Kept from before the second mention, so it clears a mark without knowing about the latest
  // notification.
  const read = { ...bob.get('user', bob.userId), hasUnreadNotifications: false };
  await anna.post('/me/updates/card/paint/comment', mention);
  await bob.push({ user: [read] });
  expect(bob.get('user', bob.userId)).toMatchObject({ hasUnreadNotifications: true });
  // The refused push has brought Bob's device up to date, so the same change is now accepted
  // without a pull in between.
  await bob.push({ user: [{ ...bob.get('user', bob.userId), hasUnreadNotifications: false }] });
  expect(bob.get('user', bob.userId)).toMatchObject({ hasUnreadNotifications: false });
});
