/*
 * Checks what happens when two people, or two devices of one person, change the same records at
 * nearly the same time. scene.write and scene.shown act on a laptop window, scene.phone works for
 * the same account and scene.bob for another one. Many tests let the other side's change arrive
 * first and then compare the window or the stored record. A text that loses comes back to its
 * writer as a refusal, read with readRefusals. Changes travel while scene.advance lets time pass,
 * so it has to run before their effect is expected.
 */
import { describe, expect, test, vi } from 'vitest';
import { DEFAULT_TABLE_VIEW_SETTINGS } from '../../src/model/config/TABLE_VIEW_CONFIG';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { attachUploadedFile } from '../../src/pages/data/uploads/attachUploadedFile';
import { addMembers, createMember } from '../../src/service/boards/members';
import { MyDayEntryStatus, MyDayObjectType, MyDayVisibility } from '../../src/service/kinds/enums';
import type { KindName } from '../../src/service/kinds/RecordKind';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { readRefusals } from './readRefusals';
import { SyncScene } from './SyncScene';
import { writeRecord } from './writeRecord';

vi.mock('ws', () => import('./SimulatedSocket'));

/** Pushes a change of the device's copy, however stale that is. */
function edit(device: TestDevice, kind: KindName, id: string, changes: object) {
  // Later spreads win: the device's copy fills in the fields that the caller leaves out, and
  // changes override it. For a record that the device does not have, the id and the changes make
  // up the whole push.
  return device.push({ [kind]: [{ id, ...device.get(kind, id), ...changes }] });
}

/**
 * Has to run before moveCard, whose target section it creates. The board comes before the member
 * and the section that refer to it. Both boards get a tag called Urgent, so a test can see a moved
 * card swap old-urgent for new-urgent.
 */
async function addBoard(scene: SyncScene, bobsLevel = 'MEMBER'): Promise<void> {
  const members = [{ memberPuid: scene.bob.userId, permission: bobsLevel }];
  await scene.phone.post('/me/boards/create', {
    id: 'next',
    spaceId: 'space',
    name: 'Next',
    position: '9000',
  });
  await scene.phone.post('/me/boards/members/add', { boardId: 'next', members });
  await scene.phone.push({
    section: [{ id: 'inbox', boardId: 'next', name: 'Inbox' }],
    tag: [
      { id: 'old-urgent', boardId: 'board', name: 'Urgent' },
      { id: 'new-urgent', boardId: 'next', name: 'Urgent' },
    ],
  });
}

/**
 * Returns the id that the card has on the new board. The move replaces card-a with a card under
 * another id, so callers need this value to find it again.
 */
async function moveCard(device: TestDevice): Promise<string> {
  const [moved] = await device.post('/me/cards/move', { cardIds: ['card-a'], targetSectionId: 'inbox' });
  return moved.id;
}

function addCostField(device: TestDevice) {
  return device.post('/me/custom_fields/save', {
    id: 'cost',
    boardId: 'board',
    name: 'Cost',
    type: 'NUMBER',
  });
}

test('a text and a file that are saved after their card has moved to another board reach the moved card', async () => {
  const scene = await SyncScene.create();
  await addBoard(scene);
  // Taken before the move, because the window drops card-a once it hears of it. It plays the copy
  // that an open page would still hold.
  const held = scene.shown('card', 'card-a') as object;
  const cardId = await moveCard(scene.bob);
  await scene.advance(1000);
  expect(scene.shown('card', 'card-a')).toBeUndefined();

  // Starts from the held copy, as the window has no card-a left. The write still carries the old
  // id and has to be redirected to the moved card.
  writeRecord(scene.window, 'card', held, { note: 'Late' });
  scene.write('cardAttachment', 'file', { cardId: 'card-a', url: 'file' });
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  expect(scene.shown('card', cardId)).toMatchObject({ note: 'Late' });
  expect(scene.shown('cardAttachment', 'file')).toMatchObject({ cardId });
  expect(scene.shown('card', 'card-a')).toBeUndefined();
});

test('a file that is still being uploaded when its task becomes a card is attached to the card', async () => {
  const scene = await SyncScene.create();
  const card = { taskId: 'task-a', sectionId: 'section-a', cardId: 'new-card' };
  await scene.phone.post('/me/cards/create_from_task', card);
  await scene.advance(1000);
  expect(scene.shown('task', 'task-a')).toBeUndefined();

  // The upload began while the record was still a task, so it names task-a although the window no
  // longer has that task.
  const updates = attachUploadedFile(scene.window.read(), {
    fileId: 'file',
    taskId: 'task-a',
    kind: 'task_attachment',
    startedAt: 1,
    originalFileName: 'Plan.pdf',
    url: 'https://files/plan',
    fileSize: 1,
    mimeType: 'application/pdf',
    duration: null,
  });
  scene.window.update(updates ?? {});
  scene.laptop.pages.deliverAll();
  await scene.advance(1000);

  const attached = [...scene.window.read().cardAttachment.values()];
  // For an array toMatchObject also compares the length, so this demands exactly one attachment.
  expect(attached).toMatchObject([{ cardId: 'new-card', displayName: 'Plan.pdf' }]);
});

/** The laptop learns of the other change either before it has pushed its own, or from the response. */
describe.each([
  ['while its own edit waits to be pushed', false],
  ['after an outage', true],
])('a device that hears of another change %s', (_, isOffline) => {
  // Plays one conflict. own runs first, so it starts from a state without the other change; other
  // is awaited, so it reaches the service before the laptop's edit. If isOffline is true, the
  // laptop is cut off meanwhile and meets the change when it pushes. At the end the window must
  // have nothing dirty left, whether its edit was kept or refused.
  async function meet(scene: SyncScene, own: () => void, other: () => Promise<unknown>): Promise<void> {
    // Gives the laptop time to receive what the test has set up, so that both sides start from the
    // same records.
    await scene.advance(10);
    scene.connection.setDown(isOffline);
    own();
    await other();
    await scene.advance(1000);
    scene.connection.setDown(false);
    await scene.advance(5000);
    expect(scene.window.isDirty()).toBe(false);
  }

  test.each([
    ['card', 'card-a', 'owners'],
    ['card', 'card-a', 'tags'],
    ['checklistItem', 'item-a', 'owners'],
    ['task', 'task-a', 'labels'],
  ] as const)('merges the elements of %s %s.%s', async (kind, id, field) => {
    const scene = await SyncScene.create();
    // Only members can be owners.
    scene.cloud.service.records.write(null, (changes) => {
      const users = ['kept', 'removed-here', 'removed-there', 'added-here', 'added-there'];
      const members = users.map((user) => createMember(changes, user, 'MEMBER'));
      addMembers(changes, changes.get('board', 'board'), members);
    });
    // The common base of both edits. Against it the laptop drops removed-here and adds added-here,
    // while the phone drops removed-there and adds added-there.
    await scene.writeOnPhone(kind, id, { [field]: ['kept', 'removed-here', 'removed-there'] });

    await meet(
      scene,
      () => scene.write(kind, id, { [field]: ['kept', 'removed-there', 'added-here'] }),
      () => scene.writeOnPhone(kind, id, { [field]: ['kept', 'removed-here', 'added-there'] }),
    );

    for (const record of [scene.shown(kind, id), scene.stored(kind, id)]) {
      // Both removals and both additions count. The phone's result, kept and added-there, comes
      // first and the laptop's added-here follows, in the window as well as in the stored record.
      expect(record).toMatchObject({ [field]: ['kept', 'added-there', 'added-here'] });
    }
  });

  // The last column is how the notification names the record. Where the lost field is the name
  // itself, the winning text appears there: a task whose title First beat Second is announced as
  // First. Items and attachments also name their card.
  test.each([
    ['card', 'card-a', 'note', 'a'],
    ['checklistItem', 'item-a', 'name', 'First in a'],
    ['task', 'task-a', 'title', 'First'],
    ['space', 'space', 'name', 'First'],
    ['card', 'card-a', 'description', 'a'],
    ['board', 'board', 'description', 'Plan'],
    ['cardAttachment', 'file', 'displayName', 'First in a'],
  ] as const)('gets its losing %s %s.%s back as a notification', async (kind, id, field, name) => {
    const scene = await SyncScene.create();
    await scene.writeOnPhone('cardAttachment', 'file', { cardId: 'card-a', url: 'file' });

    await meet(
      scene,
      () => scene.write(kind, id, { [field]: 'Second' }),
      () => scene.writeOnPhone(kind, id, { [field]: 'First' }),
    );

    expect(scene.shown(kind, id)).toMatchObject({ [field]: 'First' });
    expect(scene.shown('user', scene.phone.userId)).toMatchObject({ hasUnreadNotifications: true });
    // The phone can read the laptop's refusal because both use the same account. There must be
    // exactly one entry, with the lost text as its quote.
    expect(await readRefusals(scene.phone)).toEqual([
      [`Your change to ${name} came after another one and was not kept`, 'Second'],
    ]);
  });

  test('gets a text back once that was still being typed when it lost', async () => {
    const scene = await SyncScene.create();
    await meet(
      scene,
      () => scene.write('card', 'card-a', { note: 'Seco' }),
      () => scene.writeOnPhone('card', 'card-a', { note: 'First' }),
    );
    // A field sends the rest with the update time of the text that its user started from.
    scene.write('card', 'card-a', { note: 'Second', noteUpdateTime: 1 });
    await scene.advance(5000);

    expect(scene.shown('card', 'card-a')).toMatchObject({ note: 'First' });
    // The unfinished Seco had lost before, yet the list holds one entry with the complete text, so
    // the two refusals must not add up.
    expect(await readRefusals(scene.phone)).toEqual([
      ['Your change to a came after another one and was not kept', 'Second'],
    ]);
  });

  // Columns: field type, value before the conflict, the winner's value, the laptop's losing value
  // and its quote in the notification. A null means that no record exists yet, so both sides
  // create it under the same id. A dropdown is quoted by the option's name, so l becomes Large.
  test.each<[string, object | null, object, object, string]>([
    ['TEXT', null, { text: 'First' }, { text: 'Second' }, 'Second'],
    ['TEXT', { text: 'Old' }, { text: 'First' }, { text: 'Second' }, 'Second'],
    ['NUMBER', { number: 0 }, { number: 1 }, { number: 2 }, '2'],
    ['RATING', { rating: 3 }, { rating: 4 }, { rating: 5 }, '5'],
    ['PROGRESS', null, { progress: 5 }, { progress: 10 }, '10'],
    ['DATE', null, { date: '2027-01-01' }, { date: '2027-01-02' }, '2027-01-02'],
    ['DROPDOWN', { dropdownOption: 's' }, { dropdownOption: 'm' }, { dropdownOption: 'l' }, 'Large'],
  ])('gets its losing %s back that replaced %o', async (type, before, first, second, quote) => {
    const scene = await SyncScene.create();
    const dropdownOptions = [
      { id: 's', name: 'Small' },
      { id: 'm', name: 'Medium' },
      { id: 'l', name: 'Large' },
    ];
    const field = { id: 'size', boardId: 'board', name: 'Size', type, properties: { dropdownOptions } };
    await scene.phone.post('/me/custom_fields/save', field);
    const key = { cardId: 'card-a', customFieldId: 'size' };
    if (before) await scene.writeOnPhone('customFieldValue', 'value', { ...key, value: before });

    await meet(
      scene,
      () => scene.write('customFieldValue', 'value', { ...key, value: second }),
      async () => {
        // edit pushes bob's whole copy, so he first fetches the value that the phone may have
        // written before the conflict.
        await scene.bob.pull();
        await edit(scene.bob, 'customFieldValue', 'value', { ...key, value: first });
      },
    );

    expect(scene.shown('customFieldValue', 'value')).toMatchObject({ value: first });
    expect(await readRefusals(scene.phone)).toEqual([
      ['Your change to Size in a came after another one and was not kept', quote],
    ]);
  });

  test('keeps what it wrote on a card that has moved to another board', async () => {
    const scene = await SyncScene.create();
    await addBoard(scene);
    let cardId = '';

    await meet(
      scene,
      () => {
        // The laptop has not heard of the move, so these records refer to card-a or to things on
        // it. The tag, too, belongs to the old board and has to be translated.
        scene.write('card', 'card-a', { note: 'Late', tags: ['old-urgent'], owners: [scene.bob.userId] });
        scene.write('cardChecklist', 'list', { cardId: 'card-a', name: 'Late' });
        scene.write('checklistItem', 'item', { checklistId: 'list', name: 'Late' });
        scene.write('checklistItem', 'item-a', { name: 'Renamed' });
        scene.write('cardAttachment', 'file', { cardId: 'card-a', url: 'file' });
        scene.write('myDayEntry', 'entry', {
          referencedObjectId: 'card-a',
          referencedObjectType: MyDayObjectType.CARD,
        });
      },
      async () => {
        cardId = await moveCard(scene.bob);
      },
    );

    expect(scene.shown('card', 'card-a')).toBeUndefined();
    expect(scene.shown('card', cardId)).toMatchObject({
      sectionId: 'inbox',
      note: 'Late',
      tags: ['new-urgent'],
      owners: [scene.bob.userId],
    });
    expect(scene.shown('cardChecklist', 'list')).toMatchObject({ cardId });
    expect(scene.shown('checklistItem', 'item')).toMatchObject({ name: 'Late' });
    expect(scene.shown('checklistItem', 'item-a')).toMatchObject({ name: 'Renamed' });
    expect(scene.shown('cardAttachment', 'file')).toMatchObject({ cardId });
    expect(scene.shown('myDayEntry', 'entry')).toMatchObject({ referencedObjectId: cardId });
    const { body } = await scene.bob.request('GET', '/me/updates/user_updates');
    // The laptop's write made bob an owner. He has a single update in all, so carrying the changes
    // over to the new card must not produce another.
    expect(body.data).toHaveLength(1);
  });

  test.each([CardStatus.ARCHIVED, CardStatus.DELETED])(
    'applies status %i to a card that has moved',
    async (status) => {
      const scene = await SyncScene.create();
      await addBoard(scene);
      let cardId = '';

      await meet(
        scene,
        () => scene.write('card', 'card-a', { status }),
        async () => {
          cardId = await moveCard(scene.bob);
        },
      );

      expect(scene.stored('card', cardId)?.status).toBe(status);
    },
  );

  test.each([
    { status: MyDayEntryStatus.CHECKED, position: '9000', date: 86_400_000 },
    { visibilityStatus: MyDayVisibility.PINNED },
    { visibilityStatus: MyDayVisibility.DISMISSED },
  ])('applies %o to the My Day entry of a card that has moved', async (change) => {
    const scene = await SyncScene.create();
    await addBoard(scene);
    const object = { referencedObjectId: 'card-a', referencedObjectType: MyDayObjectType.CARD };
    await scene.writeOnPhone('myDayEntry', 'entry', object);
    let entryId = '';

    await meet(
      scene,
      () => scene.write('myDayEntry', 'entry', change),
      async () => {
        const cardId = await moveCard(scene.bob);
        // Moving the card also gives its My Day entry a new id. The phone has to pull before it
        // can look that entry up by the card that it now refers to.
        await scene.phone.pull();
        entryId = String(
          scene.phone.all('myDayEntry').find((entry) => entry.referencedObjectId === cardId)?.id,
        );
      },
    );

    expect(scene.shown('myDayEntry', 'entry')).toBeUndefined();
    expect(scene.stored('myDayEntry', entryId)).toMatchObject(change);
  });

  test.each([
    ['task', { referencedObjectId: 'task-a', referencedObjectType: MyDayObjectType.TASK }],
    ['calendar event', { referencedObjectId: 'event', referencedObjectType: MyDayObjectType.EXTERNAL }],
  ])('ends up with one My Day entry for a %s that both have added', async (_, object) => {
    const scene = await SyncScene.create();

    // The two entries have different ids but refer to the same object. The phone's arrives first
    // and stays, while the laptop has to drop its own.
    await meet(
      scene,
      () => scene.write('myDayEntry', 'second', object),
      () => scene.writeOnPhone('myDayEntry', 'first', object),
    );

    expect([...scene.window.read().myDayEntry.keys()]).toEqual(['first']);
  });

  test('shows the first value of a custom field that both have filled', async () => {
    const scene = await SyncScene.create();
    await addCostField(scene.phone);
    const key = { cardId: 'card-a', customFieldId: 'cost' };

    // Neither side knows of the other's value, and both use the same id. Bob's push holds the
    // number 1 and wins over the laptop's 2 by arriving first.
    await meet(
      scene,
      () => scene.write('customFieldValue', 'value', { ...key, value: { number: 2 } }),
      () => edit(scene.bob, 'customFieldValue', 'value', { ...key, value: { number: 1 } }),
    );

    expect([...scene.window.read().customFieldValue.values()]).toMatchObject([{ value: { number: 1 } }]);
  });

  test("keeps its table columns when the other one's first push carries the default", async () => {
    const scene = await SyncScene.create();
    const tableViewConfig = { columns: [{ name: 'title', visible: true, width: 500 }] };

    // Bob's push arrives first but carries the default table columns. His new name is taken over,
    // while the laptop's title column keeps its width of 500.
    await meet(
      scene,
      () => scene.write('board', 'board', { tableViewConfig }),
      () =>
        edit(scene.bob, 'board', 'board', { name: 'Renamed', tableViewConfig: DEFAULT_TABLE_VIEW_SETTINGS }),
    );

    expect(scene.shown('board', 'board')).toMatchObject({ name: 'Renamed', tableViewConfig });
    // The default must still be accepted when it is written on purpose, so it cannot simply be
    // ignored wherever it appears.
    scene.write('board', 'board', { tableViewConfig: DEFAULT_TABLE_VIEW_SETTINGS });
    await scene.advance(1000);
    expect(scene.stored('board', 'board')?.tableViewConfig).toEqual(DEFAULT_TABLE_VIEW_SETTINGS);
  });

  test.each([
    ['a new', null],
    ['an existing', { number: 1 }],
  ])('does not keep its change of %s custom value after being demoted to viewer', async (_, value) => {
    const scene = await SyncScene.create();
    await addCostField(scene.phone);
    const key = { cardId: 'card-a', customFieldId: 'cost' };
    if (value) await scene.writeOnPhone('customFieldValue', 'value', { ...key, value });
    const setLevel = (actor: TestDevice, member: TestDevice, permission: string) =>
      actor.post('/me/boards/members/update', {
        boardId: 'board',
        members: [{ memberPuid: member.userId, permission }],
      });
    // Bob needs a higher level before he can demote the phone's user, who is also the laptop's
    // user.
    await setLevel(scene.phone, scene.bob, 'ADMIN');

    await meet(
      scene,
      () => scene.write('customFieldValue', 'value', { ...key, value: { number: 2 } }),
      () => setLevel(scene.bob, scene.phone, 'VIEWER'),
    );

    // For a new value this expects a record whose value is null, not a missing record. For an
    // existing one the number 1 has to return in place of 2.
    expect(scene.shown('customFieldValue', 'value')).toMatchObject({ value });
  });
});

test.each([
  ['may only view the new board', 'VIEWER', '', 'was not kept, because you can no longer edit it'],
  ['comes after a change on the new board', 'MEMBER', 'First', 'came after another one and was not kept'],
])('a note for a moved card is given back if its writer %s', async (_, level, note, reason) => {
  const scene = await SyncScene.create();
  await addBoard(scene, level);
  const cardId = await moveCard(scene.phone);
  await scene.writeOnPhone('card', cardId, { note });

  // Bob has not pulled since the move, so he still pushes his copy under the old id card-a.
  await edit(scene.bob, 'card', 'card-a', { note: 'Late' });

  expect(scene.stored('card', cardId)?.note).toBe(note);
  expect(await readRefusals(scene.bob)).toEqual([[`Your change to a ${reason}`, 'Late']]);
});

test('a stale copy of an older text causes no notification, and a repeated refusal only one', async () => {
  const { phone, bob } = await SyncScene.create();
  // Copied before the phone's edits, so that the same push can be sent twice. edit would read the
  // device's copy again, which may have changed after the first push.
  const stale = { ...bob.get('card', 'card-a'), id: 'card-a' };
  await edit(phone, 'card', 'card-a', { name: 'One', note: 'One' });
  await edit(phone, 'card', 'card-a', { name: 'Two', note: 'Two' });

  await bob.push({ card: [{ ...stale, note: 'Mine' }] });
  await bob.push({ card: [{ ...stale, note: 'Mine' }] });

  // The outdated name lost to Two as well, but bob had not changed it, so just his note is given
  // back.
  expect((await readRefusals(bob)).map(([, quote]) => quote)).toEqual(['Mine']);
});

test('a second record for one card and custom field is not stored', async () => {
  const scene = await SyncScene.create();
  await addCostField(scene.phone);
  const item = { cardId: 'card-a', customFieldId: 'cost', value: { number: 1 } };

  await edit(scene.phone, 'customFieldValue', 'first', item);
  await edit(scene.bob, 'customFieldValue', 'second', item);

  expect(scene.stored('customFieldValue', 'second')).toBeUndefined();
});

test.each([
  ['label', { name: 'Soon' }, { isDeleted: true }],
  ['attachment', { globalTaskId: 'task-a', url: 'file' }, { deleted: true }],
] as const)('a repeated create does not revive a %s that was deleted since', async (kind, item, removal) => {
  const scene = await SyncScene.create();
  await scene.phone.push({ [kind]: [{ id: 'new', ...item }] });
  const tablet = await TestDevice.signIn(scene.phone.origin);
  await edit(tablet, kind, 'new', removal);

  // The same push as before, as if the device had missed its response. It lacks the removal flag,
  // and that must not count as a wish to clear it.
  await scene.phone.push({ [kind]: [{ id: 'new', ...item }] });

  expect(scene.stored(kind, 'new')).toMatchObject(removal);
});

test('a response carries the dates that a later pull returns', async () => {
  const { phone, bob } = await SyncScene.create();
  await addCostField(phone);
  await edit(phone, 'customFieldValue', 'value', { cardId: 'card-a', customFieldId: 'cost', value: 1 });
  await edit(phone, 'card', 'card-a', { status: CardStatus.ARCHIVED });
  await edit(phone, 'card', 'card-b', { name: 'First' });

  await edit(phone, 'customFieldValue', 'value', {});
  await edit(bob, 'card', 'card-b', { name: 'Second', isChecked: 'invalid' });

  // Taken before the next requests, so these are the copies as the pushes above left them.
  const returned = [phone.get('customFieldValue', 'value'), bob.get('card', 'card-b')];
  await phone.post('/me/cards/restore', { cardId: 'card-a' });
  const fresh = await TestDevice.signIn(bob.origin, 'bob@example.com');
  // The new device has no earlier copies, so its records show what the service returns now.
  // toEqual compares them whole, dates included.
  expect([fresh.get('customFieldValue', 'value'), fresh.get('card', 'card-b')]).toEqual(returned);
});
