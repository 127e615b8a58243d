import { act, cleanup, waitFor } from '@testing-library/react';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SERVICE_PATHS } from '../../src/model/config/servicePaths';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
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

const TEMPLATES = ['data/board_team_management.json', 'data/board_content_calendar.json'];

let service: RunningService;
/** The page's account, on another device. */
let anna: TestDevice;
let bob: TestDevice;
let page: Awaited<ReturnType<typeof openPage>>;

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

async function readService(): Promise<SyncUpdates> {
  await anna.pull();
  return mapKinds((kind) => anna.all(kind)) as unknown as SyncUpdates;
}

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
  await anna.push({
    task: [{ id: 'milk', title: 'Milk', categoryId: anna.all('category')[0]?.id }],
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint' }],
  });
  await anna.post(SERVICE_PATHS.saveCustomField, {
    id: 'cost',
    boardId: 'plan',
    name: 'Cost',
    type: CustomFieldType.Text,
  });
  page = await openPage();
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/** The service does the work of the page's next request, and the answer comes only after what happens meanwhile. */
function delayAnswer(meanwhile: () => Promise<unknown>): void {
  const send = fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async (...request) => {
    const response = await send(...request);
    await meanwhile();
    return response;
  });
}

const synchronise = async () => page.desktop.receive(await readService());

/** What the operations below can change. */
function summarize(getAll: (kind: keyof SyncUpdates) => Iterable<unknown>) {
  type Fields = {
    id: string;
    name: string;
    status?: number;
    members?: Record<string, { permissionLevel: string }>;
  };
  return (['space', 'board', 'groceryBoard', 'section', 'card', 'tag', 'customField'] as const).flatMap(
    (kind) =>
      [...(getAll(kind) as Iterable<Fields>)]
        .map(({ id, name, status = 0, members = {} }) => {
          const people = Object.entries(members).map(
            ([user, { permissionLevel }]) => `${user} ${permissionLevel}`,
          );
          return [kind, id, name, status, ...people].join();
        })
        .sort(),
  );
}

const summarizePage = () => summarize((kind) => page.sync.read()[kind].values());

async function expectPageAsService(): Promise<void> {
  await anna.pull();
  expect(summarizePage()).toEqual(summarize((kind) => anna.all(kind)));
}

const newcomer = { memberEmail: 'new@example.com', permission: WorkspacePermissionLevel.MEMBER };
const noChoice = { workspace: { id: 'team' }, groceryBoards: [], members: new Map() };
const rename = (kind: 'space' | 'board' | 'groceryBoard', id: unknown) =>
  anna.push({ [kind]: [{ ...anna.get(kind, id), name: 'Newer' }] });
const addGuest = () =>
  anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: 'guest@example.com', permission: 'GUEST' }],
  });
const saveField = (id: string, name: string) =>
  anna.post(SERVICE_PATHS.saveCustomField, { ...anna.get('customField', id), name });
const member = (device: TestDevice) => ({ publicUserId: device.userId, email: '', permissionLevel: '' });

/** An operation, and what another device does to the same records before its answer has come. */
const operations: [
  string,
  (hooks: ReturnType<typeof useHooks>) => Promise<unknown>,
  () => Promise<unknown>,
][] = [
  [
    'making a workspace',
    (hooks) => hooks.createWorkspace({ id: 'club', spaceName: 'Club' }),
    () => rename('space', 'club'),
  ],
  ['adding members', (hooks) => hooks.addMembers([newcomer]), addGuest],
  [
    'changing a level',
    (hooks) => hooks.updateMembers({ [bob.userId]: WorkspacePermissionLevel.ADMIN }),
    addGuest,
  ],
  [
    'making boards',
    (hooks) => hooks.createBoardsFromTemplates({ ...noChoice, templates: TEMPLATES }),
    async () => {
      await rename('board', anna.all('board').at(-1)?.id);
      await anna.push({ card: [{ ...anna.all('card').at(-1), name: 'Newer' }] });
    },
  ],
  [
    'making a grocery board',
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
    'taking somebody off a grocery board',
    (hooks) => hooks.removeShoppers({ id: 'shop' }, [member(bob)]),
    () => rename('groceryBoard', 'shop'),
  ],
  [
    'making a field',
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

const run = (operation: (typeof operations)[number][1]) => act(() => operation(page.result.current));

test.each(operations)('%s shows before the next synchronisation', async (_name, operation) => {
  const before = summarizePage();
  await run(operation);
  expect(summarizePage()).not.toEqual(before);
  await expectPageAsService();
});

test.each(operations)('%s rejects and writes nothing when it is refused', async (_name, operation) => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({ error_code: 10063 }, { status: 403 }));
  const failure = await operation(page.result.current).catch((error) => error);
  expect(failure).toBeInstanceOf(HttpError);
  expect(failure).toMatchObject({ status: 403, errorCode: 10063 });
  expect(page.desktop.written).toEqual([]);
});

test.each(operations)(
  '%s takes nothing back when its answer is late',
  async (_name, operation, meanwhile) => {
    delayAnswer(async () => {
      await anna.pull();
      await meanwhile();
      await synchronise();
    });
    await run(operation);
    await expectPageAsService();
  },
);

test.each(operations)('%s writes nothing into the store of the next user', async (_name, operation) => {
  delayAnswer(async () => page.desktop.signIn({ id: 'somebody else' }));
  await run(operation);
  expect(page.desktop.written).toEqual([]);
});

test('the service’s reasons reach the screen', async () => {
  await anna.post('/__test/config', { maxMembers: 2 });
  const { addMembers, removeMember } = page.result.current;
  await expect(addMembers([newcomer])).rejects.toMatchObject({
    errorCode: 10055,
    payload: { max_members: 2 },
  });
  await expect(removeMember(anna.userId)).rejects.toMatchObject({ status: 400 });
  expect(page.desktop.written).toEqual([]);
});

test('what the user changes while waiting for an answer stays', async () => {
  delayAnswer(async () => page.result.current.updateSpaces([{ id: 'team', key: 'name', value: 'Crew' }]));
  await run((hooks) => hooks.removeMember(bob.userId));
  const { name, members = {} } = page.result.current.spaces.get('team') ?? {};
  expect([name, Object.keys(members)]).toEqual(['Crew', [anna.userId]]);
});

test('somebody who is put on a grocery board shows as its member', async () => {
  await run((hooks) => hooks.removeShoppers({ id: 'shop' }, [member(bob)]));
  await run((hooks) => hooks.addShoppers({ id: 'shop' }, [member(bob)]));
  expect(page.result.current.syncGroceryBoards.get('shop')?.members[bob.userId]?.permissionLevel).toBe(
    'MEMBER',
  );
  await expectPageAsService();
});

test('new boards come first, in the order of their templates, and screens see their cards at once', async () => {
  await run((hooks) => hooks.createBoardsFromTemplates({ ...noChoice, templates: TEMPLATES }));
  await anna.pull();
  const { syncBoards, cards } = page.result.current;
  expect(
    [...syncBoards.values()].map(({ position, name }) => `${position} ${name.toLowerCase()}`).sort(),
  ).toEqual(['7ff4 team management', '7ff8 content calendar', '8000 plan']);
  expect(cards.size).toBe(anna.all('card').length);
  expect(cards.size).toBeGreaterThan(1);
});

test('a file is attached when it has arrived, with no screen open for it; one that is refused is an error instead', async () => {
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

  await anna.post('/__test/faults', { path: '/files/', status: 507, times: 1 });
  await upload('milk', 'task_attachment', 'Large.txt');
  await waitFor(
    () =>
      expect(page.result.current.attachmentsUploadErrors).toMatchObject([{ originalFileName: 'Large.txt' }]),
    { timeout: 30_000 },
  );
  expect(read('attachment')).toHaveLength(1);
});
