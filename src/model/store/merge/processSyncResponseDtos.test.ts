/*
 * Checks what `processSyncResponseDtos` makes of a response before anything is committed. The
 * tests build a store, process some items and inspect the returned deletions and updates. They
 * cover conflicts between local and incoming values, repeated items, recovery syncs, the cascade
 * of deletions through nested records, and invalid statuses.
 */
import { expect, test } from 'vitest';
import { createSyncResponse } from '../../../../test/sync/createSyncResponse';
import { BoardStatus } from '../../enums/BoardStatus';
import { CardStatus } from '../../enums/CardStatus';
import { SectionStatus } from '../../enums/SectionStatus';
import { TaskStatus } from '../../enums/TaskStatus';
import { SyncStore } from '../SyncStore';
import { processSyncResponseDtos } from './processSyncResponseDtos';

/**
 * Without a sync ID, the response stands for a server push.
 */
function process(store: SyncStore, items: object, syncId?: number, isRecoverySync = false) {
  const syncResponseDtos = createSyncResponse(items, syncId === undefined ? {} : { syncId });
  return processSyncResponseDtos({ store, syncResponseDtos, isRecoverySync });
}

/**
 * Sorting makes the result independent of insertion order. An empty set gives an empty string.
 */
const ids = (set: ReadonlySet<string>) => [...set].sort().join(' ');

// The columns are the case, the local stamps, the incoming update time, the response's sync ID,
// and the expected title and dirty flag. In the first row, stamp 3 is below sync ID 4 and time 7
// is newer than 5, so the service wins. In the second, stamp 4 is not below 4, so the local title
// stays despite the newer time. A push has no sync ID, so stamp 9 doesn't matter and only the
// times decide.
test.each([
  ['the service changed it later', { titleUpdateTime: 5, titleSyncCounter: 3 }, 7, 4, ['theirs', 0]],
  [
    'it was edited locally after the request was built',
    { titleUpdateTime: 5, titleSyncCounter: 4 },
    7,
    4,
    ['mine', 1],
  ],
  ['the service has not seen the change', { titleUpdateTime: 5, titleSyncCounter: 3 }, 5, 4, ['mine', 1]],
  ['neither side has an update time', { titleUpdateTime: 0, titleSyncCounter: 3 }, 0, 4, ['theirs', 0]],
  ['a server push changed it', { titleUpdateTime: 5, titleSyncCounter: 9 }, 7, undefined, ['theirs', 0]],
  ['a server push has the old value', { titleUpdateTime: 5, titleSyncCounter: 9 }, 5, undefined, ['mine', 1]],
] as const)(
  'merges a conflicting title when %s',
  (_name, stamps, titleUpdateTime, syncId, [title, dirty]) => {
    const store = new SyncStore();
    store.set('task', { id: 'milk', title: 'mine', dirty: 1, ...stamps });

    // The incoming counter of 99 must be ignored, since sync counters belong to the client. The
    // result keeps the local one.
    const item = { id: 'milk', status: 'UNCHECKED', title: 'theirs', titleUpdateTime, titleSyncCounter: 99 };
    const { updates } = process(store, { task: [item] }, syncId);

    const { titleSyncCounter } = stamps;
    expect(updates.task.get('milk')).toMatchObject({ title, dirty, titleSyncCounter });
    // Processing must leave the store alone; the changes are written only by the commit.
    expect(store.task.get('milk')).toMatchObject({ title: 'mine', dirty: 1 });
  },
);

test('clears the dirty flag when the local and remote values are equal', () => {
  const store = new SyncStore();
  // Stamp 9 is above sync ID 4, so the local value would win. Both arrays have the same content,
  // though, so nothing is left to send.
  store.set('card', { id: 'card', owners: ['ann'], ownersSyncCounter: 9, dirty: 1 });
  const { updates } = process(store, { card: [{ id: 'card', owners: ['ann'] }] }, 4);
  expect(updates.card.get('card')?.dirty).toBe(0);
});

// One response can hold the same card twice. In a normal sync an archived copy wins in either
// position, while in a recovery sync the last copy decides.
test.each([
  [[CardStatus.ARCHIVED, CardStatus.ACTIVE], false, false],
  [[CardStatus.ACTIVE, CardStatus.ARCHIVED], false, false],
  [[CardStatus.ARCHIVED, CardStatus.ACTIVE], true, true],
  [[CardStatus.ACTIVE, CardStatus.ARCHIVED], true, false],
])('a card received with the statuses %j (recovery: %s) is kept: %s', (statuses, isRecoverySync, stays) => {
  const card = statuses.map((status) => ({ id: 'card', status }));
  const { deletions, updates } = process(new SyncStore(), { card }, undefined, isRecoverySync);
  expect([updates.card.has('card'), deletions.card.has('card')]).toEqual([stays, !stays]);
});

test('a recovery sync removes records that the response lacks and discards local changes', () => {
  const store = new SyncStore();
  store.set('label', { id: 'old' });
  // Stamp 9 would protect this edit from response 4 in a normal sync. A recovery sync drops it and
  // resets the counter to null.
  store.set('task', { id: 'milk', title: 'mine', titleSyncCounter: 9, dirty: 1 });

  const { deletions, updates } = process(
    store,
    { task: [{ id: 'milk', status: 'UNCHECKED', title: 'theirs' }] },
    4,
    true,
  );

  expect([ids(deletions.label), ids(deletions.task)]).toEqual(['old', '']);
  expect(updates.task.get('milk')).toMatchObject({ title: 'theirs', titleSyncCounter: null, dirty: 0 });
});

/**
 * Builds two workspaces with the same structure. The removal tests change `club`, and `work` shows
 * that a cascade doesn't spread to unrelated records.
 */
function createWorkspaces(): SyncStore {
  const store = new SyncStore();
  store.set('user', { id: 'me', currentUserSpaces: ['work', 'club'] });
  for (const space of ['work', 'club']) {
    store.set('space', { id: space });
    store.set('board', { id: `${space}-board`, spaceId: space });
    store.set('section', { id: `${space}-section`, boardId: `${space}-board` });
    store.set('tag', { id: `${space}-tag`, boardId: `${space}-board` });
    store.set('customField', { id: `${space}-field`, boardId: `${space}-board` });
    store.set('customFieldValue', {
      id: `${space}-value`,
      customFieldId: `${space}-field`,
      cardId: `${space}-card`,
    });
    store.set('card', { id: `${space}-card`, sectionId: `${space}-section` });
    store.set('myDayEntry', { id: `${space}-entry`, referencedObjectId: `${space}-card` });
    store.set('cardAttachment', { id: `${space}-file`, cardId: `${space}-card` });
    store.set('cardChecklist', { id: `${space}-checklist`, cardId: `${space}-card` });
    store.set('checklistItem', { id: `${space}-item`, checklistId: `${space}-checklist` });
    store.set('groceryBoard', { id: `${space}-shop`, spaceId: space });
    store.set('grocerySection', { id: `${space}-shelf`, groceryBoardId: `${space}-shop` });
    store.set('groceryCard', { id: `${space}-milk`, grocerySectionId: `${space}-shelf` });
  }
  return store;
}

/**
 * `club-value` can be reached through both its field and its card, but is listed once because
 * deletions are sets.
 */
const BOARD_CONTENT =
  'club-board club-card club-checklist club-entry club-field club-file club-item club-section club-tag club-value';
const GROCERY_CONTENT = 'club-milk club-shelf club-shop';

// Leaving a workspace removes the workspace record too, while leaving a board keeps it. In the
// third case the grocery boards are missing from the item, which counts as having none. The
// archived card shows a cascade over two levels, from card to checklist to checklist item.
test.each([
  [
    'a workspace that the user left',
    { user: [{ id: 'me', currentUserSpaces: ['work'] }] },
    `club ${BOARD_CONTENT} ${GROCERY_CONTENT}`,
  ],
  [
    'a board that the user left',
    { space: [{ id: 'club', currentUserBoards: {}, currentUserGroceryBoards: { 'club-shop': true } }] },
    BOARD_CONTENT,
  ],
  [
    'a grocery board that the user left',
    { space: [{ id: 'club', currentUserBoards: { 'club-board': true } }] },
    GROCERY_CONTENT,
  ],
  [
    'an archived board',
    { board: [{ id: 'club-board', spaceId: 'club', status: BoardStatus.ARCHIVED }] },
    BOARD_CONTENT,
  ],
  [
    'an archived card',
    { card: [{ id: 'club-card', sectionId: 'club-section', status: CardStatus.ARCHIVED }] },
    'club-card club-checklist club-entry club-file club-item club-value',
  ],
])('removes %s together with its descendants', (_name, items, expected) => {
  const { deletions } = process(createWorkspaces(), items);
  // Collecting the deletions of all kinds makes the test fail for an unexpected removal as well as
  // for a missing one.
  const removed = Object.values(deletions).flatMap((set) => [...set]);
  expect(removed.sort()).toEqual(expected.split(' ').sort());
});

// A card that moves to a section that stays is kept. If its new section is deleted by the same
// response, or the card never moved, it goes with its section.
test.each([
  ['another section', 'work-section', SectionStatus.ACTIVE, ''],
  ['another archived section', 'work-section', SectionStatus.ARCHIVED, 'club-card'],
  ['no other section', 'club-section', SectionStatus.ACTIVE, 'club-card'],
])('handles an archived section whose card moved to %s', (_name, sectionId, workStatus, removedCards) => {
  const { deletions } = process(createWorkspaces(), {
    card: [{ id: 'club-card', sectionId }],
    section: [
      { id: 'club-section', boardId: 'club-board', status: SectionStatus.ARCHIVED },
      { id: 'work-section', boardId: 'work-board', status: workStatus },
    ],
  });
  // In the second case `work-section` is archived too, which also deletes `work-card`. That ID is
  // cut out so that only the moved card is compared.
  expect(ids(deletions.card).replace('work-card', '').trim()).toBe(removedCards);
  // The response doesn't mention the checklist, so it must share the fate of its card.
  expect(deletions.cardChecklist.has('club-checklist')).toBe(removedCards !== '');
});

test('throws for a response with an error status', () => {
  const syncResponseDtos = createSyncResponse({});
  const errorStatusCode = 3;
  // A single kind with an error status is enough to reject the response, even though the others
  // succeeded.
  syncResponseDtos.models.tag.statusCode = errorStatusCode;
  expect(() =>
    processSyncResponseDtos({ store: new SyncStore(), syncResponseDtos, isRecoverySync: false }),
  ).toThrow("Shouldn't be called when sync response status is `3` for 'tag'");
});

test('removes a task with a DONE or unknown status', () => {
  const store = new SyncStore();
  // Each ID equals its status, so the result shows which statuses count as removed. The store is
  // empty, so a deletion is recorded even for a task that it never had.
  const task = [TaskStatus.DONE, 'POSTPONED'].map((status) => ({ id: status, status }));
  expect(ids(process(store, { task }).deletions.task)).toBe('DONE POSTPONED');
});
