/*
 * Runs the page's sync hooks against a running service and checks what they leave in the page's
 * store. Device `anna` shares the page's account, so it can read back the service's state and also
 * change it behind the page's back. One table of operations feeds four tests: success, an error
 * response, a late response, and a change of user before the response arrives. Page and service
 * are compared through the same summary function. Setup order matters: reset, sign in, create
 * records, and only then open the page.
 */
import { act, cleanup, waitFor } from '@testing-library/react';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SERVICE_PATHS } from '../../src/model/config/servicePaths';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { BoardStatus } from '../../src/model/enums/BoardStatus';
import { CustomFieldType } from '../../src/model/enums/CustomFieldType';
import { WorkspacePermissionLevel } from '../../src/model/enums/WorkspacePermissionLevel';
import { HttpError } from '../../src/model/errors/HttpError';
import { mapKinds } from '../../src/model/store/mapKinds';
import { useSyncBoards } from '../../src/pages/data/boards/useSyncBoards';
import { useSyncCards } from '../../src/pages/data/cards/useSyncCards';
import { useSyncCustomFields } from '../../src/pages/data/customFields/useSyncCustomFields';
import { useSyncAddGroceryBoardMembers } from '../../src/pages/data/grocery/useSyncAddGroceryBoardMembers';
import { useSyncArchiveGroceryBoard } from '../../src/pages/data/grocery/useSyncArchiveGroceryBoard';
import { useSyncCreateGroceryBoard } from '../../src/pages/data/grocery/useSyncCreateGroceryBoard';
import { useSyncRemoveGroceryBoardMembers } from '../../src/pages/data/grocery/useSyncRemoveGroceryBoardMembers';
import {
  ERROR_MAX_MEMBERS_LIMIT,
  ERROR_MAX_SHARED_BOARDS,
} from '../../src/pages/data/rest/serviceErrorCodes';
import type { SyncUpdates } from '../../src/pages/data/updates/SyncUpdates';
import { useAttachmentUploads } from '../../src/pages/data/uploads/AttachmentsContext';
import { useSyncAddWorkspaceMembers } from '../../src/pages/data/workspaces/useSyncAddWorkspaceMembers';
import { useSyncCreateWorkspace } from '../../src/pages/data/workspaces/useSyncCreateWorkspace';
import { useSyncRemoveWorkspaceMember } from '../../src/pages/data/workspaces/useSyncRemoveWorkspaceMember';
import { useSyncSpaces } from '../../src/pages/data/workspaces/useSyncSpaces';
import { useSyncUpdateSpaces } from '../../src/pages/data/workspaces/useSyncUpdateSpaces';
import { useSyncUpdateWorkspaceMembers } from '../../src/pages/data/workspaces/useSyncUpdateWorkspaceMembers';
import type { RunningService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { renderWithRecords } from '../pages/renderWithRecords';
import { startServiceForPage } from './startServiceForPage';

// The simulated DOM has no browser database.
vi.mock('idb-keyval', () => ({ set: async () => {}, del: async () => {} }));

/**
 * The order counts: the test of board positions expects the first template to be placed before the
 * second.
 */
const TEMPLATES = ['data/board_team_management.json', 'data/board_content_calendar.json'];

let service: RunningService;
/** The same account as the page's, on another device. */
let anna: TestDevice;
let bob: TestDevice;
/**
 * Replaced before each test. The helpers below read it when they are called, so they work only
 * after `openPage` has resolved.
 */
let page: Awaited<ReturnType<typeof openPage>>;

/**
 * Puts the hooks into one object, so that a single rendered component offers them through
 * `page.result.current`. The first three are spread, so a key they share with a later entry would
 * be overwritten without notice. The workspace member hooks are bound to the space 'team', which
 * `beforeEach` creates.
 */
function useHooks() {
  return {
    ...useSyncBoards(),
    ...useSyncCustomFields(),
    ...useAttachmentUploads(),
    spaces: useSyncSpaces(),
    cards: useSyncCards().syncCards,
    updateSpaces: useSyncUpdateSpaces(),
    createWorkspace: useSyncCreateWorkspace(),
    addMembers: useSyncAddWorkspaceMembers('team'),
    updateMembers: useSyncUpdateWorkspaceMembers('team'),
    removeMember: useSyncRemoveWorkspaceMember('team'),
    createGroceryBoard: useSyncCreateGroceryBoard(),
    archiveGroceryBoard: useSyncArchiveGroceryBoard(),
    addShoppers: useSyncAddGroceryBoardMembers(),
    removeShoppers: useSyncRemoveGroceryBoardMembers(),
  };
}

/**
 * Returns the service's records for the page's account. The pull has to come first, because
 * `anna.all` would otherwise miss what the page or another device has just changed.
 */
async function readService(): Promise<SyncUpdates> {
  await anna.pull();
  return mapKinds<SyncUpdates>((kind) => anna.all(kind));
}

/**
 * Fills the page's store with the service's current records and then signs the page in as Anna.
 * The token is stored before the event is emitted, so that whatever reacts to 'loggedIn' can
 * already read it. Both happen inside `act`, so React has applied the resulting updates before a
 * test starts.
 */
async function openPage() {
  const opened = await renderWithRecords(await readService(), useHooks);
  await act(async () => {
    opened.desktop.stored.set(AUTH_TOKEN_LS_KEY, anna.token);
    opened.desktop.emitAuthEvent('loggedIn');
  });
  return opened;
}

beforeAll(async () => {
  service = await startServiceForPage();
});
afterAll(() => service.close());

// The service is started only once for these tests, so it is reset before the accounts and records
// are built again. The space comes before its members and boards because they refer to its id.
beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  const spaceId = 'team';
  await anna.post('/me/spaces/create', { id: spaceId, name: 'Team' });
  await anna.post('/me/spaces/members/add', {
    spaceId,
    members: [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }],
  });
  await anna.post('/me/boards/create', { id: 'plan', spaceId, name: 'Plan', position: '8000' });
  await anna.post('/me/grocery_boards/create', {
    id: 'shop',
    spaceId,
    name: 'Shop',
    members: [{ memberPuid: bob.userId, permission: 'MEMBER' }],
  });
  // Adds parents together with their children: the card lies in the section, which lies on the
  // board created above. The task 'milk' and the card 'paint' are what the attachment test uploads
  // to.
  await anna.push({
    task: [{ id: 'milk', title: 'Milk', categoryId: anna.all('category')[0]?.id }],
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint' }],
  });
  // The operations that rename and delete a field work on this one, so it must exist before the
  // page opens.
  await anna.post(SERVICE_PATHS.saveCustomField, {
    id: 'cost',
    boardId: 'plan',
    name: 'Cost',
    type: CustomFieldType.Text,
  });
  // Comes last, so that the page starts with the same records as the service. Otherwise the
  // comparison after an operation would report records the page had never received.
  page = await openPage();
});
afterEach(() => {
  // Unmounts the page and restores the real `fetch`, so that a mocked response a test has not used
  // up cannot answer a request of the next test.
  cleanup();
  vi.restoreAllMocks();
});

/** Lets the service handle the page's next request, but holds back the response until `meanwhile` has run. */
function delayResponse(meanwhile: () => Promise<unknown>): void {
  // Keeps the real function before the spy takes its place. Only the first call after this is held
  // back, so nothing but the tested operation may call `fetch` in between; later calls, including
  // those made by `meanwhile`, go straight through.
  const send = fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...request) => {
    const response = await send(...request);
    // The service has already answered here, so `meanwhile` can see the result of the operation,
    // and the waiting response is older than whatever it changes.
    await meanwhile();
    return response;
  });
}

const syncPage = async () => page.desktop.receive(await readService());

/** Summarizes the records and fields that the operations below can change. */
function summarize(getAll: (kind: keyof SyncUpdates) => Iterable<unknown>) {
  // Only these fields are compared. A difference in any other field, such as a board's position,
  // goes unnoticed here and needs its own assertion.
  type Fields = {
    id: string;
    name: string;
    status?: number;
    members?: Record<string, { permissionLevel: string }>;
  };
  // Each kind is sorted by itself, so the order in which records were added to either side makes
  // no difference.
  return (['space', 'board', 'groceryBoard', 'section', 'card', 'tag', 'customField'] as const).flatMap(
    (kind) =>
      [...(getAll(kind) as Iterable<Fields>)]
        .map(({ id, name, status = BoardStatus.ACTIVE, members = {} }) => {
          // Turns an entry such as `{ u1: { permissionLevel: 'GUEST' } }` into 'u1 GUEST'. The
          // levels are not sorted, so both sides must list the members in the same order.
          const levels = Object.entries(members).map(
            ([user, { permissionLevel }]) => `${user} ${permissionLevel}`,
          );
          // Joins with commas, so the board of the setup begins with 'board,plan,Plan,' followed
          // by its status. A missing status counts as active and missing members as none, so
          // leaving them out equals stating them.
          return [kind, id, name, status, ...levels].join();
        })
        .sort(),
  );
}

const summarizePage = () => summarize((kind) => page.sync.read()[kind].values());

/**
 * Compares the page's store with a fresh pull. The page itself gets nothing from this pull, so it
 * cannot catch up unnoticed before the comparison.
 */
async function expectPageToMatchService(): Promise<void> {
  await anna.pull();
  expect(summarizePage()).toEqual(summarize((kind) => anna.all(kind)));
}

const newcomer = { memberEmail: 'new@example.com', permission: WorkspacePermissionLevel.MEMBER };
/**
 * The part of the template operation's argument that stays the same: the target workspace, with no
 * grocery boards and no members chosen.
 */
const noChoice = { workspace: { id: 'team' }, groceryBoards: [], members: new Map() };
/**
 * Pushes the complete record with only its name changed, so Anna's device must already have it.
 * For a record the page has just created, a pull must come first.
 */
const rename = (kind: 'space' | 'board' | 'groceryBoard', id: unknown) =>
  anna.push({ [kind]: [{ ...anna.get(kind, id), name: 'Newer' }] });
const addGuest = () =>
  anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: 'guest@example.com', permission: 'GUEST' }],
  });
/**
 * Takes the other properties from the field on Anna's device, so the same rule applies as for
 * `rename`: pull before changing a field the page has just created.
 */
const saveField = (id: string, name: string) =>
  anna.post(SERVICE_PATHS.saveCustomField, { ...anna.get('customField', id), name });
const member = (device: TestDevice) => ({ publicUserId: device.userId, email: '', permissionLevel: '' });

/** Each entry is a name, an operation, and a change that another device makes before the response arrives. */
const operations: [
  string,
  (hooks: ReturnType<typeof useHooks>) => Promise<unknown>,
  () => Promise<unknown>,
][] = [
  [
    'creating a workspace',
    (hooks) => hooks.createWorkspace({ id: 'club', spaceName: 'Club' }),
    () => rename('space', 'club'),
  ],
  ['adding members', (hooks) => hooks.addMembers([newcomer]), addGuest],
  [
    'changing a permission level',
    (hooks) => hooks.updateMembers({ [bob.userId]: WorkspacePermissionLevel.ADMIN }),
    addGuest,
  ],
  [
    'creating boards',
    (hooks) => hooks.createBoardsFromTemplates({ ...noChoice, templates: TEMPLATES }),
    async () => {
      // The test does not know the ids of the new records, so it takes the last board and the last
      // card. Both kinds are changed because the operation creates both.
      await rename('board', anna.all('board').at(-1)?.id);
      await anna.push({ card: [{ ...anna.all('card').at(-1), name: 'Newer' }] });
    },
  ],
  [
    'creating a grocery board',
    (hooks) =>
      hooks.createGroceryBoard({
        spaceRecord: { id: 'team' },
        id: 'market',
        name: 'Market',
        members: new Map(),
      }),
    () => rename('groceryBoard', 'market'),
  ],
  [
    'archiving a grocery board',
    (hooks) => hooks.archiveGroceryBoard({ id: 'shop' }),
    () => rename('space', 'team'),
  ],
  [
    'removing a member from a grocery board',
    (hooks) => hooks.removeShoppers({ id: 'shop' }, [member(bob)]),
    () => rename('groceryBoard', 'shop'),
  ],
  [
    'creating a field',
    (hooks) =>
      hooks.createUpdateCustomField({
        id: 'size',
        boardId: 'plan',
        name: 'Size',
        type: CustomFieldType.Text,
      }),
    () => saveField('size', 'Newer'),
  ],
  [
    'renaming a field',
    (hooks) =>
      hooks.createUpdateCustomField({
        id: 'cost',
        boardId: 'plan',
        name: 'Price',
        type: CustomFieldType.Text,
      }),
    () => saveField('cost', 'Newer'),
  ],
  ['deleting a field', (hooks) => hooks.deleteCustomField('cost'), () => rename('board', 'plan')],
];

/**
 * Reads the hooks when called, so the operation gets those of the latest render, and waits until
 * React has applied the updates it causes.
 */
const run = (operation: (typeof operations)[number][1]) => act(() => operation(page.result.current));

test.each(operations)('%s updates the store before the next sync', async (_name, operation) => {
  const before = summarizePage();
  await run(operation);
  // Without this check, an operation that changed nothing on either side would pass the comparison
  // below.
  expect(summarizePage()).not.toEqual(before);
  await expectPageToMatchService();
});

test.each(operations)(
  '%s rejects and writes nothing when the service returns an error',
  async (_name, operation) => {
    // Answers the next `fetch` call in place of the service, so the operation never reaches it.
    vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(
      Response.json({ error_code: ERROR_MAX_SHARED_BOARDS }, { status: 403 }),
    );
    // Turns the rejection into a value. If the operation resolved instead, `failure` would hold
    // its result and the `HttpError` check would fail.
    const failure = await operation(page.result.current).catch((error) => error);
    expect(failure).toBeInstanceOf(HttpError);
    expect(failure).toMatchObject({ status: 403, errorCode: ERROR_MAX_SHARED_BOARDS });
    // The list must be empty as a whole, so opening the page may not write anything either.
    expect(page.desktop.written).toEqual([]);
  },
);

test.each(operations)(
  '%s does not overwrite newer data when its response is late',
  async (_name, operation, meanwhile) => {
    // The service handles the operation, another device changes the result, and the page receives
    // that newer state. Only then does the operation's own response arrive. If it were written as
    // it is, a name such as 'Newer' or the added guest would be lost and the comparison would
    // fail.
    delayResponse(async () => {
      // Gives Anna's device the records the operation has just created, which `rename` and
      // `saveField` need to find.
      await anna.pull();
      await meanwhile();
      await syncPage();
    });
    await run(operation);
    await expectPageToMatchService();
  },
);

test.each(operations)(
  '%s writes nothing to the store after the user has changed',
  async (_name, operation) => {
    // The request has succeeded by now, but its response belongs to a user who is no longer signed
    // in on the page.
    delayResponse(async () => page.desktop.signIn({ id: 'somebody else' }));
    await run(operation);
    expect(page.desktop.written).toEqual([]);
  },
);

test('rejects with the service’s error code and payload', async () => {
  // Anna and Bob already fill a workspace limited to two members, so one newcomer is enough to be
  // refused.
  await anna.post('/__test/config', { maxMembers: 2 });
  const { addMembers, removeMember } = page.result.current;
  await expect(addMembers([newcomer])).rejects.toMatchObject({
    errorCode: ERROR_MAX_MEMBERS_LIMIT,
    payload: { max_members: 2 },
  });
  await expect(removeMember(anna.userId)).rejects.toMatchObject({ status: 400 });
  expect(page.desktop.written).toEqual([]);
});

test('keeps a local edit made while a request is in flight', async () => {
  // The removal was answered while the space was still called 'Team', so its response knows
  // nothing of the new name.
  delayResponse(async () => page.result.current.updateSpaces([{ id: 'team', key: 'name', value: 'Crew' }]));
  await run((hooks) => hooks.removeMember(bob.userId));
  const { name, members = {} } = page.result.current.spaces.get('team') ?? {};
  // Both changes must survive: the name from the local edit, and the member list without Bob from
  // the response.
  expect([name, Object.keys(members)]).toEqual(['Crew', [anna.userId]]);
});

test('a user added to a grocery board appears among its members', async () => {
  // The setup has already put Bob on this board, so he is removed first; otherwise adding him
  // would prove nothing.
  await run((hooks) => hooks.removeShoppers({ id: 'shop' }, [member(bob)]));
  await run((hooks) => hooks.addShoppers({ id: 'shop' }, [member(bob)]));
  expect(page.result.current.syncGroceryBoards.get('shop')?.members[bob.userId]?.permissionLevel).toBe(
    'MEMBER',
  );
  await expectPageToMatchService();
});

test('new boards are placed first in template order, and their cards are available immediately', async () => {
  await run((hooks) => hooks.createBoardsFromTemplates({ ...noChoice, templates: TEMPLATES }));
  await anna.pull();
  const { syncBoards, cards } = page.result.current;
  // The position leads each string, so sorting as text gives the order of the boards. 7ff4 and
  // 7ff8 both come before 8000, the position of the board that was already there.
  expect(
    [...syncBoards.values()].map(({ position, name }) => `${position} ${name.toLowerCase()}`).sort(),
  ).toEqual(['7ff4 team management', '7ff8 content calendar', '8000 plan']);
  expect(cards.size).toBe(anna.all('card').length);
  // The card 'paint' alone makes one, so a larger number shows that the templates brought cards of
  // their own.
  expect(cards.size).toBeGreaterThan(1);
});

test('attaches a finished upload with no screen open, and reports a rejected upload as an error', async () => {
  // The content 'Buy milk' is eight bytes long, which is the `fileSize` expected below. The upload
  // may still be running when `act` returns, so the tests wait for its outcome.
  const upload = (id: string, kind: 'task_attachment' | 'card_attachment', name: string) =>
    act(async () =>
      page.result.current.uploadAttachments(id, [new File(['Buy milk'], name, { type: 'text/plain' })], kind),
    );
  const read = (kind: 'attachment' | 'cardAttachment') => [...page.sync.read()[kind].values()];
  await upload('milk', 'task_attachment', 'List.txt');
  await upload('paint', 'card_attachment', 'Colours.txt');
  await waitFor(
    () =>
      expect([...read('attachment'), ...read('cardAttachment')]).toMatchObject([
        { globalTaskId: 'milk', displayName: 'List.txt', fileSize: 8, dirty: 1 },
        { cardId: 'paint', displayName: 'Colours.txt', type: 'upload', dirty: 1 },
      ]),
    { timeout: 30_000 },
  );

  // Makes the storage refuse one request, so that only the next upload fails.
  await anna.post('/__test/faults', { path: '/files/', status: 507, times: 1 });
  await upload('milk', 'task_attachment', 'Large.txt');
  await waitFor(
    () =>
      expect(page.result.current.attachmentsUploadErrors).toMatchObject([{ originalFileName: 'Large.txt' }]),
    { timeout: 30_000 },
  );
  // Still only 'List.txt': the failed upload must not leave an attachment behind.
  expect(read('attachment')).toHaveLength(1);
});
