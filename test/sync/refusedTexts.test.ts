/*
 * Checks that texts the service does not keep come back to their writer as notifications, each
 * with a sentence about the place and a quote of the lost texts. The tests have one side write
 * while another changes permissions, deletes, moves or overwrites something, let both meet at the
 * service, and then read the notifications. The phone and the laptop share an account, so what the
 * laptop loses is read on the phone. Names such as 'a in a' arise because the seeded cards,
 * checklists and items are named by their letter.
 */
import { describe, expect, test, vi } from 'vitest';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { BasicStatus, ChecklistItemStatus } from '../../src/service/kinds/enums';
import type { TestDevice } from '../../src/service/testing/TestDevice';
import { readRefusals } from './readRefusals';
import { SyncScene } from './SyncScene';

// Vitest hoists this above the imports, so the sync code gets the simulated socket when it loads
// ws.
vi.mock('ws', () => import('./SimulatedSocket'));

const BOARD = { boardId: 'board' };

/**
 * The actor changes the level of another member of the board, so the actor's own rights matter
 * too.
 */
function setLevel(actor: TestDevice, member: TestDevice, permission: string): Promise<unknown> {
  const members = [{ memberPuid: member.userId, permission }];
  return actor.post('/me/boards/members/update', { ...BOARD, members });
}

async function edit(device: TestDevice, kind: 'card' | 'cardChecklist' | 'checklistItem', changes: object) {
  // Pulls first, because the push below sends the whole record. An outdated copy would carry old
  // values along with the intended change.
  await device.pull();
  const id = { card: 'card-a', cardChecklist: 'checklist-a', checklistItem: 'item-a' }[kind];
  await device.push({ [kind]: [{ ...device.get(kind, id), id, ...changes }] });
}

/** Writes something of each kind on the laptop, below Anna and Bob's board. */
function writeEverywhere(scene: SyncScene): void {
  // The three write functions nest: this one includes all writes on the card, and those include
  // the writes in the checklist. Each scenario can so start just at the level that it takes away.
  scene.write('section', 'new-section', { ...BOARD, name: 'New section' });
  scene.write('tag', 'new-tag', { ...BOARD, name: 'New tag' });
  scene.write('card', 'new-card', { sectionId: 'section-a', name: 'New card', note: 'Its note' });
  writeOnCard(scene);
}

function writeOnCard(scene: SyncScene): void {
  scene.write('card', 'card-a', { note: 'Note' });
  // The value belongs to the custom field 'size', which a test has to save first for the quote to
  // read 'Size: Large'.
  scene.write('customFieldValue', 'size-a', {
    cardId: 'card-a',
    customFieldId: 'size',
    value: { text: 'Large' },
  });
  scene.write('cardChecklist', 'new-list', { cardId: 'card-a', name: 'New list' });
  writeInChecklist(scene);
}

function writeInChecklist(scene: SyncScene): void {
  // One new item and one renamed item, because additions and changes are reported in separate
  // notifications.
  scene.write('checklistItem', 'new-item', { checklistId: 'checklist-a', name: 'New item' });
  scene.write('checklistItem', 'item-a', { name: 'Renamed item' });
}

/**
 * These endings follow the name of the place in a notification and tell the scenarios apart by
 * their reason.
 */
const READ_ONLY = 'was not kept, because you can no longer edit it';
const CLOSED = 'was not kept, because you can no longer open it';
const DELETED = 'was not kept, because it was deleted';
const OVERTAKEN = 'came after another one and was not kept';
/**
 * After a removal from the board, all additions share one notification, in the order in which they
 * were written. The custom value appears here without the name of its field.
 */
const ALL_NEW = 'New section\nNew tag\nNew card\nIts note\nLarge\nNew list\nNew item';

/** The laptop hears of the other change either before it has pushed its own, or from the response. */
describe.each([
  ['while they wait to be pushed', false],
  ['during an outage', true],
])('texts that lose their place %s', (_, isOffline) => {
  // Each row holds a title, what the laptop writes, what happens meanwhile, and the expected pairs
  // of sentence and quote. The pairs must be listed in sorted order, since the result is sorted
  // before the comparison: 'What' comes before 'Your', and 'Renamed' before a lowercase 'a'.
  test.each<[string, (scene: SyncScene) => void, (scene: SyncScene) => Promise<unknown>, string[][]]>([
    [
      'their writer becomes a viewer',
      writeEverywhere,
      ({ bob, phone }) => setLevel(bob, phone, 'VIEWER'),
      [
        [`What you added to Plan ${READ_ONLY}`, 'New section\nNew tag\nNew card\nIts note'],
        [`What you added to a ${READ_ONLY}`, 'Size: Large\nNew list\nNew item'],
        [`Your change to a in a ${READ_ONLY}`, 'Renamed item'],
        [`Your change to a ${READ_ONLY}`, 'Note'],
      ],
    ],
    [
      'their writer is removed from the board',
      writeEverywhere,
      ({ bob, phone }) =>
        bob.post('/me/boards/members/remove', { ...BOARD, members: [{ memberPuid: phone.userId }] }),
      [
        [`What you added to Plan ${CLOSED}`, ALL_NEW],
        [`Your change to Renamed item ${CLOSED}`, 'Renamed item'],
        [`Your change to a ${CLOSED}`, 'Note'],
      ],
    ],
    [
      'the card is deleted',
      writeOnCard,
      ({ bob }) => edit(bob, 'card', { status: CardStatus.DELETED }),
      [
        [`What you added to a ${DELETED}`, 'Size: Large\nNew list\nNew item'],
        [`Your change to a in a ${DELETED}`, 'Renamed item'],
        [`Your change to a ${DELETED}`, 'Note'],
      ],
    ],
    [
      'the checklist is deleted',
      writeInChecklist,
      ({ bob }) => edit(bob, 'cardChecklist', { status: BasicStatus.DELETED }),
      [
        [`What you added to a in a ${DELETED}`, 'New item'],
        [`Your change to a in a ${DELETED}`, 'Renamed item'],
      ],
    ],
    [
      'the item is deleted',
      (scene) => scene.write('checklistItem', 'item-a', { name: 'Renamed item' }),
      ({ bob }) => edit(bob, 'checklistItem', { status: ChecklistItemStatus.DELETED }),
      [[`Your change to a in a ${DELETED}`, 'Renamed item']],
    ],
    [
      'the board is archived, where they are found after it is restored',
      writeEverywhere,
      ({ bob }) => bob.post('/me/boards/archive', BOARD),
      [],
    ],
  ])('come back to their writer if %s', async (__, write, change, expected) => {
    const scene = await SyncScene.create();
    // Bob is seeded as a plain member. He becomes an admin before he changes the other account's
    // level, removes it or archives the board.
    await setLevel(scene.phone, scene.bob, 'ADMIN');
    await scene.phone.post('/me/custom_fields/save', { id: 'size', ...BOARD, name: 'Size', type: 'TEXT' });
    await scene.advance(1000);
    // In the rows without an outage this changes nothing, and the laptop can hear of the change
    // while its own texts still wait.
    scene.connection.setDown(isOffline);
    // The writes come before the change, while the laptop still shows the board as open to edits.
    write(scene);
    await change(scene);
    await scene.advance(1000);
    scene.connection.setDown(false);
    // Leaves time to reconnect after an outage, push the texts and have them refused.
    await scene.advance(10_000);

    // The laptop must have let go of the refused changes, or it would keep trying to push them.
    expect(scene.window.isDirty()).toBe(false);
    expect((await readRefusals(scene.phone)).sort()).toEqual(expected);
  });
});

test.each([
  ['card', (device: TestDevice) => device.post('/me/cards/delete', { cardId: 'card-a' })],
  ['custom field', (device: TestDevice) => device.post('/me/custom_fields/delete', { id: 'size' })],
])('changed custom text comes back if its %s is deleted before it is sent', async (_, remove) => {
  const scene = await SyncScene.create();
  await setLevel(scene.phone, scene.bob, 'ADMIN');
  await scene.phone.post('/me/custom_fields/save', { id: 'size', ...BOARD, name: 'Size', type: 'TEXT' });
  const key = { cardId: 'card-a', customFieldId: 'size' };
  // The value exists before the laptop writes, so that this tests a changed text and not an added
  // one.
  await scene.writeOnPhone('customFieldValue', 'size-a', { ...key, value: { text: 'Small' } });
  await scene.advance(1000);

  scene.write('customFieldValue', 'size-a', { value: { text: 'Large' } });
  // No time passes between the laptop's write and the deletion, so the text has not been sent yet.
  await remove(scene.bob);
  await scene.advance(5000);

  expect(scene.window.isDirty()).toBe(false);
  // Compares only the quotes and leaves the sentences open.
  expect((await readRefusals(scene.phone)).map(([, quote]) => quote)).toEqual(['Large']);
});

test('the text of a custom field comes back if somebody else filled it during an outage', async () => {
  const scene = await SyncScene.create();
  await scene.phone.post('/me/custom_fields/save', { id: 'size', ...BOARD, name: 'Size', type: 'TEXT' });
  const key = { cardId: 'card-a', customFieldId: 'size' };
  await scene.advance(1000);
  scene.connection.setDown(true);
  scene.write('customFieldValue', 'size-a', { ...key, value: { text: 'Large' } });
  // Bob's value reaches the service while the laptop is cut off, so the laptop's own value arrives
  // second and loses. Both use the same record ID.
  await scene.bob.push({ customFieldValue: [{ id: 'size-a', ...key, value: { text: 'Small' } }] });
  scene.connection.setDown(false);
  await scene.advance(10_000);

  expect(scene.shown('customFieldValue', 'size-a')).toMatchObject({ value: { text: 'Small' } });
  expect(await readRefusals(scene.phone)).toEqual([[`Your change to Size in a ${OVERTAKEN}`, 'Large']]);
});

// The write is a function because one of the rows copies the tag from Bob's device, which is
// possible only once the scene exists.
test.each<[string, (scene: SyncScene) => Promise<unknown>, (scene: SyncScene) => object, string[]]>([
  [
    'a custom value of a deleted workspace',
    ({ phone }) => phone.post('/me/spaces/delete', { spaceId: 'space' }),
    () => ({
      customFieldValue: [{ id: 'size-a', cardId: 'card-a', customFieldId: 'size', value: { text: 'Large' } }],
    }),
    [`Your change to a workspace ${DELETED}`, 'Large'],
  ],
  [
    'the name of a tag that had none',
    ({ phone, bob }) => setLevel(phone, bob, 'VIEWER'),
    ({ bob }) => ({ tag: [{ ...bob.get('tag', 'tag'), id: 'tag', name: 'Urgent' }] }),
    [`Your change to Plan ${READ_ONLY}`, 'Urgent'],
  ],
])('%s comes back with the name of its place', async (_, change, write, expected) => {
  const scene = await SyncScene.create();
  // Without a name of its own, the tag cannot be named in the notification, which therefore speaks
  // of its board, Plan.
  await scene.phone.push({ tag: [{ id: 'tag', boardId: 'board', name: '' }] });
  // Bob pulls before the change, so his later push builds on what he saw while he still had
  // access.
  await scene.bob.pull();
  await change(scene);

  await scene.bob.push(write(scene));

  expect(await readRefusals(scene.bob)).toEqual([expected]);
});

test.each([
  ['comes back if its writer may not delete the card, which then stays', 'VIEWER', ['Mine']],
  ['is not missed if its writer has deleted the card', 'MEMBER', []],
])('a note %s', async (_, level, expected) => {
  const { phone, bob } = await SyncScene.create();
  // Bob's copy of the card dates from before the other note, so his push conflicts with 'Theirs'.
  await bob.pull();
  await edit(phone, 'card', { note: 'Theirs' });
  await setLevel(phone, bob, level);

  // The note and the deletion travel in one record. A viewer's deletion is refused and the note is
  // quoted, whereas a member's deletion succeeds and nobody needs the note.
  await bob.push({ card: [{ ...bob.get('card', 'card-a'), note: 'Mine', status: CardStatus.DELETED }] });

  expect((await readRefusals(bob)).map(([, quote]) => quote)).toEqual(expected);
});

describe.each([
  ['before it hears of the move', false],
  ['after it has heard of the move', true],
])('texts in a checklist whose card their writer deletes, pushed %s,', (_, isPulled) => {
  test.each([
    [
      'come back if somebody else had moved the checklist there',
      'card-b',
      ['New item', 'Renamed\nRenamed item'],
    ],
    ['are not missed if the checklist was there before', 'card-a', []],
  ])('%s', async (__, cardId, expected) => {
    const { phone, bob } = await SyncScene.create();
    await bob.pull();
    // For card-b this moves the checklist away from card-a, where it was seeded. For card-a it
    // writes the parent that the checklist already has, so nothing moves.
    await edit(phone, 'cardChecklist', { cardId });
    if (isPulled) await bob.pull();

    // Deletes the card that holds the checklist at the service. If Bob has not pulled, his copy of
    // the checklist still names card-a, even when the deleted card is card-b.
    await bob.push({
      card: [{ ...bob.get('card', cardId), id: cardId, status: CardStatus.DELETED }],
      cardChecklist: [{ ...bob.get('cardChecklist', 'checklist-a'), id: 'checklist-a', name: 'Renamed' }],
      checklistItem: [
        { ...bob.get('checklistItem', 'item-a'), id: 'item-a', name: 'Renamed item' },
        { id: 'new-item', checklistId: 'checklist-a', name: 'New item' },
      ],
    });

    expect((await readRefusals(bob)).map(([, quote]) => quote)).toEqual(expected);
  });
});
