/*
 * Tests automations from the outside: a device saves them through the routes, pushes a changed
 * card and compares its own copy with what the service made of it. Each test starts with the board
 * `plan`, its sections `open` and `done`, the tag `red` and the unchecked card `paint` in `open`.
 * Pushed cards are mostly spread from the device's current copy, so that only the fields named
 * after it change. The order of saving and pushing matters throughout, because an automation
 * reacts only to changes that come after it was saved.
 */
import { sortBy } from 'es-toolkit';
import { beforeEach, describe, expect, test } from 'vitest';
import { CardStatus, MyDayEntryStatus, MyDayObjectType, SectionStatus } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  // The card has no tags, owners or dates of its own, so whatever a test finds there later was
  // pushed by the test or set by an automation.
  await anna.push({
    section: [
      { id: 'open', boardId: 'plan', name: 'Open' },
      { id: 'done', boardId: 'plan', name: 'Done' },
    ],
    tag: [{ id: 'red', boardId: 'plan', name: 'Red' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint' }],
  });
});

/**
 * Sends no `revision`, as for a new automation. The actions run in the order of the arguments.
 */
const save = (automationId: string, trigger: object, ...actions: object[]) =>
  anna.post('/me/boards/automations/save', { boardId: 'plan', automationId, trigger, actions });

const whenMovedTo = (sectionId: string) => ({
  type: 'card_moved_sections',
  filterConfig: { sectionId: [sectionId] },
});

/** Repeats a card every day as soon as it is completed. */
const recurrence = {
  type: 'daily',
  repeatEvery: 1,
  terminationType: null,
  timezone: 'UTC',
  trigger: { type: 'card_checked' },
  fieldsToDuplicate: { owners: true },
  createInSection: 'open',
};

test('runs an automation, and lists it with fallback names after a referenced tag is deleted', async () => {
  await save(
    'a1',
    { type: 'card_checked', filterConfig: {} },
    { type: 'move_section', sectionId: 'done' },
    { type: 'add_tags', tags: ['red'] },
  );

  // The card goes from unchecked to checked, which is the change that the trigger compares for.
  // Both actions have been applied when the push returns.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  expect(anna.get('card', 'paint')).toMatchObject({ sectionId: 'done', tags: ['red'] });

  // The automation still refers to the tag, but the ID no longer leads to a current name. The list
  // therefore reports it as broken and shows the name stored by `save`.
  await anna.post('/me/tags/delete', { tagId: 'red' });
  expect((await anna.request('GET', '/me/boards/automations?boardId=plan')).body).toMatchObject([
    {
      id: 'a1',
      isBroken: true,
      publicUserId: anna.userId,
      type: 'card_checked',
      handlerConfig: {
        actions: [
          { type: 'move_section', sectionId: { id: 'done', fallback: 'Done' } },
          { type: 'add_tags', tags: [{ id: 'red', fallback: 'Red' }] },
        ],
      },
    },
  ]);
});

test('a card that moves in from another board counts as moved to its section, but a copy does not', async () => {
  await save('a1', whenMovedTo('done'), { type: 'add_tags', tags: ['red'] });
  await anna.post('/me/boards/create', { id: 'other', spaceId: 'team', name: 'Other' });
  await anna.push({
    section: [{ id: 'there', boardId: 'other', name: 'There' }],
    card: [{ id: 'sand', sectionId: 'there', name: 'Sand' }],
  });
  const card = { name: 'Copy', position: null };
  // Both requests create a new record in `done`. Only the moved card has a former card on the
  // other board, and that is what makes it count as moved.
  const copy = await anna.post('/me/cards/duplicate', { cardId: 'sand', targetSectionId: 'done', card });
  const [moved] = await anna.post('/me/cards/move', { cardIds: ['sand'], targetSectionId: 'done' });
  expect([copy.tags, moved.tags]).toEqual([[], ['red']]);
});

test('a card that an automation completes is also checked in the My Day of the user who triggered it', async () => {
  // The entry belongs to Anna, who also makes the push below. Entries in the My Day of other users
  // would stay as they are.
  const entry = { referencedObjectType: MyDayObjectType.CARD, referencedObjectId: 'paint', position: '8000' };
  await anna.push({ myDayEntry: [{ ...entry, id: 'today' }] });
  await save('a1', whenMovedTo('done'), { type: 'check' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  expect(anna.get('myDayEntry', 'today')).toMatchObject({ status: MyDayEntryStatus.CHECKED });
});

test('two automations that trigger each other run once each', async () => {
  await save('a1', whenMovedTo('done'), { type: 'move_section', sectionId: 'open' });
  await save('a2', whenMovedTo('open'), { type: 'move_section', sectionId: 'done' });
  // The push to `done` starts `a1`, which moves the card to `open`. That starts `a2`, which moves
  // it back to `done`, where `a1` would be due again but has already run for this card and
  // transaction.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  expect(anna.get('card', 'paint')).toMatchObject({ sectionId: 'done' });
});

test('an action triggers other automations, and a moved card comes first in its section', async () => {
  // Gives `done` a first card whose position is already low, so the moved card needs an even lower
  // one: `00008000` sorts before `0001`.
  await anna.push({ card: [{ id: 'old', sectionId: 'done', name: 'Old', position: '0001' }] });
  await save('a1', { type: 'card_checked', filterConfig: {} }, { type: 'move_section', sectionId: 'done' });
  await save('a2', whenMovedTo('done'), { type: 'remove_all_tags' }, { type: 'remove_all_owners' });
  // Only `a1` reacts to the check itself. Its move then starts `a2`, so empty tags and owners show
  // that the chain went on.
  await anna.push({
    card: [{ ...anna.get('card', 'paint'), isChecked: true, tags: ['red'], owners: [anna.userId] }],
  });
  expect(anna.get('card', 'paint')).toMatchObject({
    sectionId: 'done',
    position: '00008000',
    tags: [],
    owners: [],
  });
});

describe('an automatic assignment', () => {
  let ben: TestDevice;
  beforeEach(async () => {
    // Ben signs in before he is added, so the board knows him by his ID and not by his e-mail
    // address.
    ben = await TestDevice.signIn(service.origin, 'ben@example.com');
    const permission = 'MEMBER';
    await anna.post('/me/spaces/members/add', {
      spaceId: 'team',
      members: [{ memberEmail: 'ben@example.com', permission }],
    });
    await anna.post('/me/boards/members/add', {
      boardId: 'plan',
      members: [{ memberPuid: ben.userId, permission }],
    });
  });
  // An update consists of several pieces of text, which are joined into one sentence for the
  // comparison.
  const readTexts = async (device: TestDevice, path: string): Promise<string[]> => {
    const { body } = await device.request('GET', `/me/updates/${path}`);
    return body.data.map(({ text }: { text: { text: string }[] }) => text.map((item) => item.text).join(''));
  };
  // Leaves out Ben's other notifications, so that the tests depend only on the assignments.
  const readAssignments = async () =>
    (await readTexts(ben, 'user_updates')).filter((text) => text.includes('assigned'));

  test('is recorded and notified once, after the change that caused it', async () => {
    const trigger = { type: 'card_checked', filterConfig: {} };
    await save(
      'a1',
      trigger,
      { type: 'add_owners', owners: [ben.userId] },
      { type: 'move_section', sectionId: 'done' },
    );
    await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
    expect(await readAssignments()).toEqual(['anna assigned you to Paint']);
    // The updates arrive with the newest first and are reversed to read in order of time. The move
    // is expected before the assignment although the actions are saved the other way round.
    expect((await readTexts(anna, 'card/paint')).reverse()).toEqual([
      'anna created Paint',
      'anna checked Paint',
      'anna moved Paint from Open to Done',
      'anna assigned Paint to ben',
    ]);
  });

  test("is recorded and notified for a card made from a visitor's answers", async () => {
    const trigger = { type: 'card_created', filterConfig: {} };
    const move = { type: 'move_section', sectionId: 'done' };
    // The form puts its card into `open`, so the move to `done` can only come from the automation.
    await save('a1', trigger, { type: 'add_owners', owners: [ben.userId] }, move);
    const config = { nameField: { id: 'title', alias: 'What?' }, targetSectionId: 'open', layout: [] };
    await anna.post('/me/boards/forms/save', {
      id: 'form',
      boardId: 'plan',
      name: 'Order',
      status: 1,
      config,
    });
    await anna.post('/me/boards/forms/toggle_publish', { formId: 'form', isActive: false });
    const body = new FormData();
    // The name of the field is the ID of the form's `nameField`, so its value becomes the name of
    // the card.
    body.append('title', 'Bowl');
    const url = `${service.origin}/forms/?id=form&submission=bowl`;
    // The request is a plain `fetch` without Anna's device, so no user is acting. The texts below
    // therefore name the form, or nobody, in place of a person.
    expect((await fetch(url, { method: 'POST', body })).status).toBe(200);
    expect(await readAssignments()).toEqual(['Bowl was assigned to you']);
    expect((await readTexts(anna, 'card/bowl')).reverse()).toEqual([
      'The form “Order” created Bowl',
      'The form “Order” moved Bowl from Open to Done',
      'The form “Order” assigned Bowl to ben',
    ]);
  });
});

test('an automation for an invited member still works after they have created an account', async () => {
  const email = 'dora@example.com';
  await anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: email, permission: 'MEMBER' }],
  });
  // Dora has no account yet, so her e-mail address takes the place of the user ID here and in the
  // owners and the filter below.
  await anna.post('/me/boards/members/add', {
    boardId: 'plan',
    members: [{ memberPuid: email, permission: 'MEMBER' }],
  });
  // The assignment comes before the automation is saved, so it can't trigger it. It is needed for
  // the check that replacing the address later doesn't count as a new assignment.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), owners: [email] }] });
  const trigger = { type: 'card_owner_added', filterConfig: { owner: [email] } };
  await save('a1', trigger, { type: 'move_section', sectionId: 'done' });

  const dora = await TestDevice.signIn(service.origin, email);
  await anna.pull();
  // The owner has changed from the address to the ID, yet the card is still in `open`: an ID
  // counts as known if the address of the same member was there before.
  expect(anna.get('card', 'paint')).toMatchObject({ owners: [dora.userId], sectionId: 'open' });
  // The filter was saved with the address. It matches this card only because the address in the
  // automation has been replaced with the ID as well.
  await anna.push({ card: [{ id: 'new', sectionId: 'open', name: 'New', owners: [dora.userId] }] });
  expect(anna.get('card', 'new')).toMatchObject({ sectionId: 'done' });
});

describe('triggers', () => {
  // Each row has a title, a trigger, the values of the new card and whether the automation should
  // run. A card that is created in a section hasn't been moved there, so the third row expects
  // nothing.
  test.each([
    ['a new card', { type: 'card_created', filterConfig: {} }, {}, true],
    ['a card that was checked before its first sync', { type: 'card_checked' }, { isChecked: true }, true],
    ['a new card in the section', whenMovedTo('open'), {}, false],
    [
      'a new card with the tag',
      { type: 'card_tag_added', filterConfig: { tagId: ['red'] } },
      { tags: ['red'] },
      true,
    ],
    ['a new card without the tag', { type: 'card_tag_added', filterConfig: { tagId: ['red'] } }, {}, false],
  ])('%s', async (_, trigger, values, isTriggered) => {
    // The empty filter is a default for the row that has none, and a filter in the row replaces
    // it. The due date serves as the visible sign that the automation has run, since no row sets
    // one itself.
    await save('a1', { filterConfig: {}, ...trigger }, { type: 'add_due_date', dueInterval: 'same_day' });
    await anna.push({ card: [{ id: 'new', sectionId: 'open', name: 'New', ...values }] });
    expect(Boolean(anna.get('card', 'new')?.dueDate)).toBe(isTriggered);
  });

  test('an assignment to one of the members', async () => {
    // One match is enough: Anna is assigned, while the other address in the filter isn't among the
    // owners.
    const trigger = { type: 'card_owner_added', filterConfig: { owner: ['ben@example.com', anna.userId] } };
    await save('a1', trigger, { type: 'check' });
    await anna.push({ card: [{ ...anna.get('card', 'paint'), owners: [anna.userId] }] });
    expect(anna.get('card', 'paint')).toMatchObject({ isChecked: true });
  });
});

describe('due dates', () => {
  // In Tokyo it is already 31 January.
  const NOW = Date.parse('2031-01-30T20:00Z');
  // The columns are the interval, the expected due date and the start date of the card. One month
  // after 31 January is 28 February, because the day is cut to the length of the month.
  test.each([
    ['same_day', '2031-01-31', '2031-01-31'],
    ['next_day', '2031-02-01', '2031-01-31'],
    ['in_2_days', '2031-02-02', '2031-01-31'],
    ['following_week', '2031-02-07', '2031-01-31'],
    ['in_2_weeks', '2031-02-14', '2031-01-31'],
    ['following_month', '2031-02-28', '2031-01-31'],
    // A card can't start after it is due. This start is 1 February in Tokyo.
    ['same_day', '2031-01-31', '2031-01-31T16:00Z'],
  ])(
    "%s is %s in the user's time zone, for a card that starts on %s",
    async (dueInterval, dueDate, startDate) => {
      // The automation takes the time zone from the user who makes the push, so it has to be set
      // before that.
      await anna.request('PUT', '/me', { timezone: 'Asia/Tokyo' });
      await anna.post('/__test/config', { now: NOW });
      await save('a1', whenMovedTo('done'), { type: 'add_due_date', dueInterval });
      await anna.push({ card: [{ ...anna.get('card', 'paint'), startDate, sectionId: 'done' }] });
      // Only the start with a time of day falls after the due date, so it is expected to be
      // removed. A start on the due date itself, as in the first row, stays.
      const expectedStart = startDate.includes('T') ? null : startDate;
      expect(anna.get('card', 'paint')).toMatchObject({ dueDate, startDate: expectedStart });
    },
  );
});

test('cards that are created together keep their order when an automation moves them to the top', async () => {
  await save('a1', { type: 'card_created', filterConfig: {} }, { type: 'move_section', sectionId: 'done' });
  // Makes one card per letter, all in a single push and so in one transaction, with rising
  // positions from 9000.
  const add = (ids: string) =>
    anna.push({
      card: [...ids].map((id, index) => ({ id, sectionId: 'open', name: id, position: `900${index}` })),
    });
  await add('abcd');
  await add('efg');
  const done = anna.all('card').filter(({ sectionId }) => sectionId === 'done');
  // The second push goes on top as a group, and each group keeps its own order, which gives `efg`
  // before `abcd`. Positions are compared as strings of digits, and the zeros at the end bring
  // them to a common length.
  expect(sortBy(done, [({ position }) => String(position).padEnd(12, '0')]).map(({ id }) => id)).toEqual([
    ...'efgabcd',
  ]);
});

test.each(['card_created', 'card_tag_added'])('%s: a new card keeps its own due date', async (type) => {
  const filterConfig = type === 'card_created' ? {} : { tagId: ['red'] };
  await save('a1', { type, filterConfig }, { type: 'add_due_date', dueInterval: 'same_day' });
  const dates = { startDate: '2031-02-01', dueDate: '2031-02-15' };
  // The tag is sent in both cases, so that either trigger applies. The automation does run, but
  // skips its action because the new card already has a due date.
  await anna.push({ card: [{ id: 'new', sectionId: 'open', name: 'New', tags: ['red'], ...dates }] });
  expect(anna.get('card', 'new')).toMatchObject(dates);
});

test('an automation for assigned or tagged cards leaves the next card of a series alone', async () => {
  const owners = [anna.userId];
  // The next card takes over the owners and the tags, which would look like an assignment and a
  // tagging if it were compared with an empty card.
  const series = { ...recurrence, fieldsToDuplicate: { owners: true, tags: true } };
  await anna.push({
    card: [{ ...anna.get('card', 'paint'), dueDate: '2032-01-03', owners, recurrence: series }],
  });
  const whenAssigned = { type: 'card_owner_added', filterConfig: { owner: owners } };
  await save('a1', whenAssigned, { type: 'add_due_date', dueInterval: 'next_day' });
  await save('a2', { type: 'card_tag_added', filterConfig: { tagId: ['red'] } }, { type: 'check' });
  // The tag makes `a2` check the card, which completes it and creates the next one of the series.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), tags: ['red'] }] });
  expect(anna.get('card', 'paint')).toMatchObject({ isChecked: true });
  // The date is one day after 3 January, as the series says. If `a1` had run for this card, the
  // date would count from the current day, and `a2` would have checked it.
  expect(anna.all('card').filter(({ id }) => id !== 'paint')).toMatchObject([
    { dueDate: '2032-01-04', isChecked: false, owners, tags: ['red'] },
  ]);
});

test('a card that is restored into another section does not count as moved by the user', async () => {
  // The series also waits for a move to `done`, so a restore that counted as a move would both
  // repeat the card and let `a1` replace its due date.
  const recurrence = {
    type: 'daily',
    repeatEvery: 1,
    terminationType: null,
    timezone: 'UTC',
    trigger: { type: 'card_moved_sections', sectionId: ['done'] },
    fieldsToDuplicate: {},
    createInSection: 'open',
  };
  const dates = { dueDate: '2031-01-03', recurrence };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), ...dates }] });
  await save('a1', whenMovedTo('done'), { type: 'add_due_date', dueInterval: 'next_day' });
  // Archiving `open` leaves `done` as the only section to restore the card into. The section
  // therefore changes, but the card wasn't active before, and so the trigger doesn't apply.
  await anna.push({ section: [{ ...anna.get('section', 'open'), status: SectionStatus.ARCHIVED }] });
  await anna.post('/me/cards/restore', { cardId: 'paint' });
  // The restore is a request of its own and not a push, so the device fetches the result before
  // comparing.
  await anna.pull();
  expect(anna.get('card', 'paint')).toMatchObject({ sectionId: 'done', ...dates });
});

test('a repeating card goes on repeating, with its assignees, when automations empty and complete it', async () => {
  const owners = [anna.userId];
  await anna.push({
    card: [{ ...anna.get('card', 'paint'), dueDate: '2032-01-03', owners, recurrence }],
  });
  // The two automations start from the same move. Together they take away the due date and the
  // owners before the card is checked, although the next card needs both.
  await save('a1', whenMovedTo('done'), { type: 'remove_due_date' });
  await save('a2', whenMovedTo('done'), { type: 'remove_all_owners' }, { type: 'check' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  expect(anna.get('card', 'paint')).toMatchObject({ isChecked: true, dueDate: null, owners: [] });
  // The next card is due a day after 3 January and still has its owner, so it was made from the
  // card as it was before the actions ran.
  expect(anna.all('card').filter(({ id }) => id !== 'paint')).toMatchObject([
    { sectionId: 'open', dueDate: '2032-01-04', owners, isChecked: false },
  ]);
});

test('a card that repeats when it is due goes on repeating after an automation has removed its due date', async () => {
  // This series waits for the due date instead of the check. Once an automation removes the date,
  // that moment would never come, so the next card has to be created first.
  const series = { ...recurrence, trigger: { type: 'card_due' } };
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2032-01-03', recurrence: series }] });
  await save('a1', whenMovedTo('done'), { type: 'remove_due_date' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true, sectionId: 'done' }] });
  // The series has passed to the next card. The old one keeps neither the date nor the recurrence,
  // so it can't repeat a second time.
  expect(anna.get('card', 'paint')).toMatchObject({ dueDate: null, recurrence: null });
  expect(anna.all('card').filter(({ id }) => id !== 'paint')).toMatchObject([
    { sectionId: 'open', dueDate: '2032-01-04', isChecked: false, recurrence: series },
  ]);
});

test('a repeating card that an automation has completed by mistake can be reopened without a second card', async () => {
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2032-01-03', recurrence }] });
  await save('a1', whenMovedTo('done'), { type: 'check' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  // The first push completed the card and so created the next one. This one takes the completion
  // back, which is expected to return the recurrence to the card and leave no second active card.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'open', isChecked: false }] });
  expect(anna.get('card', 'paint')?.recurrence).toMatchObject({ type: 'daily' });
  expect(anna.all('card').filter(({ status }) => status === CardStatus.ACTIVE)).toHaveLength(1);
});

test('a repeating card goes on repeating when it moves from another board to a section that completes it', async () => {
  await save('a1', whenMovedTo('done'), { type: 'check' });
  await anna.post('/me/boards/create', { id: 'other', spaceId: 'team', name: 'Other' });
  // The next card is meant for a section of the board that the card leaves, so the series has to
  // cope with the change of board as well.
  const daily = { ...recurrence, createInSection: 'there' };
  await anna.push({
    section: [{ id: 'there', boardId: 'other', name: 'There' }],
    card: [{ id: 'sweep', sectionId: 'there', name: 'Sweep', dueDate: '2099-05-01', recurrence: daily }],
  });
  await anna.post('/me/cards/move', { cardIds: ['sweep'], targetSectionId: 'done' });
  await anna.pull();
  // The moved card is a new record with another ID, so the cards are found by name. The status
  // leaves out records that are no longer active.
  const cards = anna
    .all('card')
    .filter(({ name, status }) => name === 'Sweep' && status === CardStatus.ACTIVE);
  // Sorted by due date, the first is the moved card, completed and without a recurrence. The
  // second is the next of the series, one day later and still open.
  expect(sortBy(cards, ['dueDate'])).toMatchObject([
    { dueDate: '2099-05-01', isChecked: true, recurrence: null },
    { dueDate: '2099-05-02', isChecked: false },
  ]);
});

test('an automation that completes every new card does not repeat a series forever', async () => {
  await anna.push({ card: [{ ...anna.get('card', 'paint'), dueDate: '2032-01-03', recurrence }] });
  // Saved after `paint` was created, so it first applies to the next card. That one is completed
  // at once, which could create another card, and so on without end.
  await save('a1', { type: 'card_created', filterConfig: {} }, { type: 'check' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  // The comparison covers the whole list, so it also fails if the series has gone on to a third
  // card.
  expect(anna.all('card').filter(({ id }) => id !== 'paint')).toMatchObject([
    { dueDate: '2032-01-04', isChecked: true },
  ]);
});

test('a member who is still editing an automation that another one has deleted does not bring it back', async () => {
  await save('a1', whenMovedTo('done'), { type: 'move_section', sectionId: 'open' });
  await anna.post('/me/boards/automations/delete', { automationId: 'a1' });
  // The second save uses the ID of the deleted automation and is refused with status 410. The
  // empty list below shows that nothing was stored either.
  await expect(save('a1', whenMovedTo('done'), { type: 'move_section', sectionId: 'open' })).rejects.toThrow(
    '410',
  );
  expect((await anna.request('GET', '/me/boards/automations?boardId=plan')).body).toEqual([]);
});
