/*
 * Checks that the board operations leave the page's store in the state that the service has
 * reached. The tests call the hooks' functions directly: `Operations` renders nothing and only
 * publishes them in a module variable. `readPage` and a freshly pulled device are reduced to the
 * same summary, so the two sides can be compared field by field. The device has to pull after each
 * change and before the comparison, because it doesn't see the page's requests by itself.
 */
import { act } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { BoardStatus } from '../../src/model/enums/BoardStatus';
import type { BoardRecord } from '../../src/model/records/BoardRecord';
import {
  useSyncBoardActivitySubscribe,
  useSyncBoardActivityUnsubscribe,
} from '../../src/pages/data/boards/boardActivitySubscription';
import { useSyncArchiveBoard } from '../../src/pages/data/boards/useSyncArchiveBoard';
import { useSyncBoardPublicView } from '../../src/pages/data/boards/useSyncBoardPublicView';
import { useSyncConvertCategoryToBoard } from '../../src/pages/data/boards/useSyncConvertCategoryToBoard';
import { useSyncCreateBoard } from '../../src/pages/data/boards/useSyncCreateBoard';
import { useSyncCreateMultipleBoards } from '../../src/pages/data/boards/useSyncCreateMultipleBoards';
import { useSyncToggleBoardEmail } from '../../src/pages/data/boards/useSyncToggleBoardEmail';
import { useSyncTogglePrivateBoard } from '../../src/pages/data/boards/useSyncTogglePrivateBoard';
import { useSyncUpdateBoardCustomPermissions } from '../../src/pages/data/boards/useSyncUpdateBoardCustomPermissions';
import {
  useSyncAddBoardMembers,
  useSyncRemoveBoardMembers,
  useSyncUpdateBoardMembers,
} from '../../src/pages/data/members/boardMemberChanges';
import type { TestDevice } from '../../src/service/testing/TestDevice';
import { TeamScene } from './TeamScene';

const { MEMBER, VIEWER } = BoardPermissionLevel;
const PLAN = { id: 'plan' };
const SUBSCRIPTION = { notificationInterval: 'daily', updateTypeConfig: { card_due: {} } };
const spaceRecord = { id: 'team' };

let scene: TeamScene;
let page: Awaited<ReturnType<TeamScene['render']>>;
let operations: ReturnType<typeof useOperations>;

/**
 * Hooks may be called only during a render, so all of them are gathered here and called by the
 * `Operations` component.
 */
function useOperations() {
  return {
    ...useSyncBoardPublicView(),
    email: useSyncToggleBoardEmail(),
    create: useSyncCreateBoard(),
    createSeveral: useSyncCreateMultipleBoards(),
    convert: useSyncConvertCategoryToBoard(),
    archive: useSyncArchiveBoard(),
    setPrivate: useSyncTogglePrivateBoard(),
    setPermissions: useSyncUpdateBoardCustomPermissions(),
    subscribe: useSyncBoardActivitySubscribe(),
    unsubscribe: useSyncBoardActivityUnsubscribe(),
    add: useSyncAddBoardMembers(),
    setLevels: useSyncUpdateBoardMembers(),
    remove: useSyncRemoveBoardMembers(),
  };
}

function Operations() {
  // Assigned again on every render, so tests should read `operations` at the moment of the call
  // and not keep an old copy.
  operations = useOperations();
  return null;
}

const person = ({ userId }: TestDevice) => ({ publicUserId: userId, email: '' });
/**
 * Builds the change format of the member hooks: an object from user id to a pair of person and
 * level.
 */
const withLevel = (device: TestDevice, level: BoardPermissionLevel) => ({
  [device.userId]: [person(device), level] as const,
});

// Prepares something to undo or change for each operation: Bob can be demoted or removed, and the
// e-mail address can be turned off. The section is pushed before it is named as the default, and
// the page is rendered last, so that its store starts with all of this.
beforeEach(async () => {
  scene = await TeamScene.create();
  await scene.addToBoard(scene.bob, 'MEMBER');
  await scene.anna.push({ section: [{ id: 'open', boardId: 'plan', name: 'Open' }] });
  await scene.anna.post('/me/boards/enable_email_to_board', { boardId: 'plan', defaultSectionId: 'open' });
  page = await scene.render(<Operations />);
});

/**
 * Covers just the fields that the operations below change. A missing value becomes null for
 * several of them, because `toEqual` tells undefined from null inside an array. The members keep
 * their order, so a different order counts as a difference.
 */
function summarize(board: Partial<BoardRecord> | undefined) {
  return [
    Object.values(board?.members ?? {}).map((member) => `${member.publicUserId} ${member.permissionLevel}`),
    board?.isPrivate,
    board?.publicViewUrl ?? null,
    board?.emailToBoardAddress ?? null,
    board?.emailToBoardDefaultSection,
    board?.customPermissions ?? null,
    board?.activityNotificationConfig ?? null,
  ];
}

const readPage = () => summarize(page.sync.read().board.get('plan'));

// The operations are wrapped in functions because this table is built before `beforeEach` has
// assigned `scene` and `operations`.
test.each<[string, () => Promise<unknown>]>([
  ['adding a member', () => operations.add(PLAN, withLevel(scene.cleo, MEMBER))],
  ['changing a level', () => operations.setLevels(PLAN, withLevel(scene.bob, VIEWER))],
  ['removing a member', () => operations.remove(PLAN, [person(scene.bob)])],
  ['making the board private', () => operations.setPrivate(PLAN, true)],
  ['saving permissions', () => operations.setPermissions(PLAN, { delete_card: { MEMBER: false } })],
  ['publishing the board', () => operations.syncEnablePublicView(PLAN)],
  ['turning the e-mail address off', () => operations.email.disable(PLAN)],
  ['subscribing', () => operations.subscribe(PLAN, SUBSCRIPTION)],
])('%s changes the store as it changes the service, and only if the request succeeds', async (_, operate) => {
  const before = readPage();
  // The failing attempt comes first, while the store is untouched. It must reject and leave no
  // trace, and the same operation is then repeated with the network back.
  scene.failOffline();
  await expect(operate()).rejects.toThrow();
  expect(readPage()).toEqual(before);

  await act(operate);
  await scene.anna.pull();
  // Without this check, an operation that did nothing on either side would pass the comparison
  // that follows.
  expect(readPage()).not.toEqual(before);
  expect(readPage()).toEqual(summarize(scene.anna.get('board', 'plan')));
});

test('the public link, the e-mail address and the subscription can be switched back', async () => {
  // The steps are awaited in turn, since each second one undoes the first. The e-mail address is
  // already on after the setup, so its pair begins with `disable`, while the other two begin by
  // switching on.
  await act(async () => {
    await operations.syncEnablePublicView(PLAN);
    await operations.syncDisablePublicView(PLAN);
    await operations.subscribe(PLAN, SUBSCRIPTION);
    await operations.unsubscribe(PLAN);
    await operations.email.disable(PLAN);
    await operations.email.enable(PLAN, 'open');
  });
  await scene.anna.pull();
  expect(readPage()).toEqual(summarize(scene.anna.get('board', 'plan')));
});

test('overlapping operations on the same copy of a board all take effect', async () => {
  // All three operations receive this one record, which is out of date for the others as soon as
  // one has finished. An operation that wrote back the whole copy with its own change would erase
  // theirs, for example Cleo's membership.
  const copy = page.sync.read().board.get('plan') as BoardRecord;
  await act(() =>
    Promise.all([
      operations.add(copy, withLevel(scene.cleo, MEMBER)),
      operations.setLevels(copy, withLevel(scene.bob, VIEWER)),
      operations.setPrivate(copy, true),
    ]),
  );
  await scene.anna.pull();
  expect(readPage()).toEqual(summarize(scene.anna.get('board', 'plan')));
});

test('archiving marks a stored board, and does not add a board that is not stored', async () => {
  // Created on the service after the page was rendered and never synced, so the page's store
  // doesn't know this board.
  await scene.anna.post('/me/boards/create', { id: 'unsynced', spaceId: 'team', name: 'Unsynced' });
  await act(() => Promise.all([operations.archive(PLAN), operations.archive({ id: 'unsynced' })]));
  // The comparison also checks the length of the list, so an added record for "unsynced" would
  // fail it.
  expect([...page.sync.read().board.values()]).toMatchObject([{ id: 'plan', status: BoardStatus.ARCHIVED }]);
});

test('a new board comes first in its workspace, and an invalid name is refused before the request', async () => {
  const values = { spaceRecord, id: 'new', members: new Map() };
  // The name consists of a space only. The request list at the end of the test shows that this
  // call never reached the service.
  await expect(operations.create({ ...values, name: ' ' })).rejects.toThrow('createBoard(): ');
  const board = await act(() => operations.create({ ...values, name: 'New' }));
  // "7ffc" sorts before "8000", the position of the board "plan", which puts the new board first.
  expect(board).toMatchObject({ id: 'new', position: '7ffc', createdByCurrentUser: true });
  expect(page.sync.read().space.get('team')?.currentUserBoards).toHaveProperty('new');
  // "Plan" comes from the setup of the scene. Only the valid name has added a request.
  expect((await scene.readRequestBodies('/me/boards/create')).map(({ name }) => name)).toEqual([
    'Plan',
    'New',
  ]);
});

test('boards that are created in bulk or from a list arrive with their cards', async () => {
  const categoryId = 'errands';
  // Gives the service a list with one task, which the conversion should turn into a board with one
  // card.
  await scene.anna.push({
    category: [{ id: categoryId, name: 'Errands' }],
    task: [{ id: 'milk', title: 'Milk', categoryId }],
  });
  const data = [
    {
      id: 'bulk',
      name: 'Bulk',
      sections: [{ id: 'to-do', name: 'To do' }],
      cards: [{ sectionId: 'to-do', name: 'Paint' }],
    },
  ];
  // The array's elements are awaited from left to right, so the conversion is finished before the
  // bulk creation starts. The expected order of boards and cards relies on this.
  const boards = await act(async () => [
    await operations.convert({ spaceRecord, categoryId }),
    ...(await operations.createSeveral({ spaceRecord, data })),
  ]);
  expect(boards.map(({ name }) => name)).toEqual(['Errands', 'Bulk']);
  // The cards are read from the store without a sync, so they must have come with the operations'
  // own results.
  expect([...page.sync.read().card.values()].map(({ name }) => name)).toEqual(['Milk', 'Paint']);
});
