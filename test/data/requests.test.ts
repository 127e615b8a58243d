/*
 * Runs the app's request functions against a service started for this file and checks what they
 * change. A table pairs each function's name with a call, an optional setup step and a check. One
 * parametrised test takes each entry through the same path: setup, a snapshot, an invalid token, a
 * non-member, then a permitted user, a sync of the devices, the check and a repeat. The service
 * and the devices are module variables filled by the hooks, so table entries may use them only
 * inside functions. Two further tests deal with IDs in paths and with permanent deletion.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { BoardPermissionLevel } from '../../src/model/enums/BoardPermissionLevel';
import { BoardStatus } from '../../src/model/enums/BoardStatus';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { SectionStatus } from '../../src/model/enums/SectionStatus';
import { ShowCardCheckboxMode } from '../../src/model/enums/ShowCardCheckboxMode';
import { WorkspacePermissionLevel } from '../../src/model/enums/WorkspacePermissionLevel';
import { createAuthHeaders } from '../../src/model/http/createAuthHeaders';
import { initialFieldsToDuplicate } from '../../src/model/records/CardRecurrence';
import * as activity from '../../src/pages/data/activity/activityRequests';
import * as archive from '../../src/pages/data/boards/archiveRequests';
import * as creation from '../../src/pages/data/boards/boardCreationRequests';
import * as boards from '../../src/pages/data/boards/boardRequests';
import * as templates from '../../src/pages/data/boards/boardTemplateRequests';
import * as cards from '../../src/pages/data/cards/cardRequests';
import * as completed from '../../src/pages/data/doneTasks/completedTaskRequests';
import * as groceries from '../../src/pages/data/grocery/groceryBoardRequests';
import * as members from '../../src/pages/data/members/boardMemberRequests';
import { getFileUploadRequest } from '../../src/pages/data/uploads/getFileUploadRequest';
import * as workspaces from '../../src/pages/data/workspaces/workspaceRequests';
import type { KindName } from '../../src/service/kinds/RecordKind';
import { type RunningService, startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';

const { ADMIN, MEMBER, VIEWER } = BoardPermissionLevel;
const TEMPLATE = 'data/board_team_management.json';
/** `before` is set far ahead because the service's clock may be slightly ahead of the test's. */
const FEED = { locale: 'en', before: Number.MAX_SAFE_INTEGER };

/**
 * Flattens the request modules into one object whose keys are the function names, which lets the
 * test look up a wrapper by the name of its case. Exports that are not request functions come
 * along too and are filtered out by `Cases`. If two modules exported the same name, the later one
 * would hide the other.
 */
const wrappers = {
  ...activity,
  ...archive,
  ...creation,
  ...members,
  ...boards,
  ...templates,
  ...cards,
  ...completed,
  ...groceries,
  ...workspaces,
  getFileUploadRequest,
};
type Wrappers = typeof wrappers;

let service: RunningService;
let anna: TestDevice;
let bob: TestDevice;
let cleo: TestDevice;
let nonMember: TestDevice;

beforeAll(async () => {
  service = await startService({ hasTestControls: true });
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
});
afterAll(() => service.close());

/** Creates Anna's workspace. Bob is a member of one board and of the grocery board; Cleo is on no board. */
beforeEach(async () => {
  // The tests of this file share one service, so it is reset before the sign-ins and each test can
  // create the same IDs again.
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  cleo = await TestDevice.signIn(service.origin, 'cleo@example.com');
  nonMember = await TestDevice.signIn(service.origin, 'mallory@example.com');
  const spaceId = 'team';
  await anna.post('/me/spaces/create', { id: spaceId, name: 'Team' });
  await anna.post('/me/spaces/members/add', {
    spaceId,
    members: ['bob', 'cleo'].map((name) => ({ memberEmail: `${name}@example.com`, permission: 'MEMBER' })),
  });
  const withBob = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'plan', spaceId, name: 'Plan', members: withBob });
  await anna.post('/me/boards/create', { id: 'other', spaceId, name: 'Other' });
  await anna.post('/me/grocery_boards/create', { id: 'shop', spaceId, name: 'Shop', members: withBob });
  // Seeds a record for each state that the cases need: 'milk' is open and 'tax' done, 'sand' and
  // 'closed' are archived, and 'there' gives cards a section on a second board to move to. 'paint'
  // carries the tag 'red', so that deleting the tag or copying the card has a visible effect.
  await anna.push({
    category: [{ id: 'home', name: 'Home' }],
    task: [
      { id: 'milk', categoryId: 'home', title: 'Milk', status: 'UNCHECKED' },
      { id: 'tax', categoryId: 'home', title: 'Tax', status: 'DONE' },
    ],
    section: [
      { id: 'open', boardId: 'plan', name: 'Open', position: '8000' },
      { id: 'closed', boardId: 'plan', name: 'Closed', position: '9000', status: SectionStatus.ARCHIVED },
      { id: 'there', boardId: 'other', name: 'There', position: '8000' },
    ],
    tag: [{ id: 'red', boardId: 'plan', name: 'Red' }],
    card: [
      { id: 'paint', sectionId: 'open', name: 'Paint', position: '8000', tags: ['red'] },
      { id: 'sand', sectionId: 'open', name: 'Sand', position: '9000', status: CardStatus.ARCHIVED },
    ],
  });
});

/**
 * `Result` is taken from the wrapper, so `check` sees the response with its real type. The token
 * is a parameter of `call` because the same call is made with several tokens.
 */
interface Case<Wrapper, Result> {
  /** A user who is allowed to make the request. Defaults to Anna. */
  readonly by?: () => TestDevice;
  /**
   * Runs before the snapshot, so that its own changes are not mistaken for those of a refused
   * request.
   */
  readonly before?: () => Promise<unknown>;
  /**
   * Must pass a rejection on, and must cope with being called four times in one test: with an
   * invalid token, for the non-member and twice for the permitted user.
   */
  call(wrapper: Wrapper, token: string): Promise<Result>;
  /** Runs after all devices have synced. */
  check(result: Result): unknown;
  /** For requests about the caller's own data or membership: the result for a non-member, instead of an error. */
  readonly nonMemberResult?: [unknown];
}

type Cases = {
  /**
   * The `as` clause maps exports that are not functions returning a promise to `never`, which
   * removes their keys. For the rest, `infer Result` picks out the type inside the promise.
   */
  [Name in keyof Wrappers as Wrappers[Name] extends (...values: never[]) => Promise<unknown>
    ? Name
    : never]: Wrappers[Name] extends (...values: never[]) => Promise<infer Result>
    ? Case<Wrappers[Name], Result>
    : never;
};

/** Reads a record with a full sync. Returns undefined if it is archived, deleted or inaccessible. */
async function readWithFullSync(device: TestDevice, kind: KindName, id: string) {
  // A new device has no records of its own, so its pull cannot leave an old copy behind. It reuses
  // the token and thus sees what the same user may see.
  const other = new TestDevice(service.origin, device.token);
  await other.pull();
  return other.get(kind, id);
}

/**
 * Returns a function, so `anna` is read when the check runs and not while the table is being
 * built. `toMatchObject` ignores fields that are not listed.
 */
const stored = (kind: KindName, id: string, fields: object) => () =>
  expect(anna.get(kind, id)).toMatchObject(fields);
/**
 * `getDevice` is a function for the same reason: while the table is being built, `bob` is still
 * undefined.
 */
const isRemoved =
  (kind: KindName, id: string, getDevice = () => anna) =>
  async () =>
    expect(await readWithFullSync(getDevice(), kind, id)).toBeUndefined();
/**
 * Gives entries such as 'bob MEMBER' in the record's own order. A record that the device lacks
 * gives an empty list.
 */
const membersOf = (kind: KindName, id: string) =>
  Object.values(anna.get(kind, id)?.members ?? {}).map(
    ({ name, permissionLevel }) => `${name} ${permissionLevel}`,
  );
/**
 * Compares the full list in order, so an extra member fails the check as much as a missing one.
 */
const hasMembers =
  (kind: KindName, id: string, ...expected: string[]) =>
  () =>
    expect(membersOf(kind, id)).toEqual(expected);
const get = async (path: string) => (await anna.request('GET', path)).body;
/**
 * Opens the first mail to Anna and reads the file behind its link, so the check covers the
 * delivery as well as the content.
 */
const mailedFile = (text: string) => async () => {
  const [mail] = await get('/__test/mail?to=anna@example.com');
  expect(await (await fetch(mail.fileUrl)).text()).toContain(text);
};
/**
 * Prepares a request by Anna without sending it, to serve as a `before` step. The default body
 * suits requests that need just the board.
 */
const post =
  (path: string, body: object = { boardId: 'plan' }) =>
  () =>
    anna.post(path, body);

const comment = [{ type: 'text', text: 'Blue, please' }] as const;
const writeComment = post('/me/updates/card/paint/comment', { content: comment });
const config = { notificationInterval: 'daily', updateTypeConfig: { card_created: {} } };

/**
 * The service picks the ID, so `saveTemplate` stores it here. Cases must read it inside their
 * functions, after `before` has run.
 */
let templateId: string;
/**
 * The response also lists templates that the workspace did not make, so only those tagged as its
 * own are kept.
 */
const ownTemplates = async (): Promise<templates.BoardTemplate[]> =>
  (await get('/me/boards/templates?spaceId=team')).templates.filter(({ tags }: templates.BoardTemplate) =>
    tags.includes('WORKSPACE_TEMPLATES'),
  );
const ownTemplateTitles =
  (...titles: string[]) =>
  async () =>
    expect((await ownTemplates()).map(({ localizedData }) => localizedData.en?.title)).toEqual(titles);
async function saveTemplate(): Promise<void> {
  await anna.post('/me/boards/templates/create', { boardId: 'plan', name: 'Ours', templateType: 'content' });
  templateId = (await ownTemplates())[0]?.id as string;
}

/** Adding a request function to one of the modules in `wrappers` without a case here is a type error. */
const cases: Cases = {
  fetchSyncHttpDoneTasks: {
    call: (send, token) => send(token),
    check: (page) => expect(page).toMatchObject({ doneTasks: [{ title: 'Tax' }], isLastPage: true }),
    nonMemberResult: [{ doneTasks: [], isLastPage: true }],
  },
  fetchSyncHttpRestoreDoneTask: {
    call: (send, token) => send(token, 'tax'),
    check: stored('task', 'tax', { status: 'UNCHECKED' }),
  },
  fetchSyncHttpDeleteAllDoneTasks: {
    call: (send, token) => send(token),
    check: async () => expect((await get('/me/completed_tasks')).data).toEqual([]),
    nonMemberResult: [undefined],
  },
  fetchSyncHttpExportAllDoneTasks: {
    // Anna's mail is part of the snapshot, so the non-member's accepted request is also shown to
    // send her nothing.
    call: (send, token) => send(token),
    check: mailedFile('Tax'),
    nonMemberResult: [undefined],
  },

  fetchSyncHttpCreateWorkspace: {
    // Anna already owns this ID, as she would when retrying after a lost response.
    before: post('/me/spaces/create', { id: 'club', name: 'Club' }),
    // The order matters for the non-member: 'club' belongs to Anna, so the first request is
    // refused and 'band' is never asked for. For Anna both pass, the first one as a repeat.
    async call(send, authToken) {
      await send({ authToken, id: 'club', spaceName: 'Club' });
      return send({ authToken, id: 'band', spaceName: 'Band', metadata: { onboarding: true } });
    },
    check(space) {
      expect([space, anna.get('space', 'band')]).toMatchObject(
        Array(2).fill({ name: 'Band', metadata: { onboarding: true } }),
      );
      expect(anna.all('user')[0]?.currentUserSpaces).toEqual(['team', 'club', 'band']);
    },
  },
  fetchSyncHttpGetBoardsBySpace: {
    by: () => cleo,
    before: post('/me/boards/toggle_private', { boardId: 'other', isPrivate: true }),
    call: (send, token) => send(token, 'team', { includeGrocery: true }),
    // Cleo is on no board, yet finds 'plan' and 'shop' in her space. 'other' has been made
    // private, and as `toMatchObject` compares the length of arrays, its presence would fail the
    // check.
    check: (found) =>
      expect(found).toMatchObject({ board: [{ id: 'plan' }], groceryBoard: [{ id: 'shop' }] }),
  },
  addWorkspaceMembers: {
    call: (send, token) =>
      send(token, 'team', [{ memberEmail: 'new@example.com', permission: WorkspacePermissionLevel.GUEST }]),
    check(all) {
      expect(all['new@example.com']).toMatchObject({ permissionLevel: 'GUEST' });
      expect(anna.get('space', 'team')?.members).toEqual(all);
    },
  },
  removeWorkspaceMember: {
    call: (send, token) => send(token, 'team', bob.userId),
    // Removal from the space reaches its boards too: 'plan' is left with Anna alone.
    check: (all) =>
      expect([Object.keys(all), membersOf('board', 'plan')]).toEqual([
        [anna.userId, cleo.userId],
        ['anna ADMIN'],
      ]),
  },
  fetchSyncHttpUpdateWorkspaceMembers: {
    call: (send, token) => send(token, 'team', { [bob.userId]: WorkspacePermissionLevel.ADMIN }),
    check: hasMembers('space', 'team', 'anna ADMIN', 'bob ADMIN', 'cleo MEMBER'),
  },
  inviteWorkspaceMember: {
    call: (send, token) => send(token, 'team', 'new@example.com', 'plan'),
    check: stored('board', 'plan', { members: { 'new@example.com': { permissionLevel: 'MEMBER' } } }),
  },
  fetchSyncHttpLeaveWorkspace: {
    by: () => bob,
    // When the call is repeated, Bob is no longer a member, so leaving has to succeed for someone
    // outside the space. The result expected for the non-member follows from the same rule.
    call: (send, token) => send(token, 'team'),
    check: hasMembers('space', 'team', 'anna ADMIN', 'cleo MEMBER'),
    nonMemberResult: [undefined],
  },
  fetchSyncHttpDeleteWorkspace: {
    call: (send, token) => send(token, 'team'),
    check: isRemoved('card', 'paint', () => bob),
  },
  fetchSyncHttpWorkspaceInviteUrl: {
    call: (send, token) => send(token, 'team'),
    check: ({ url }) => expect(url).toContain(`${service.origin}/web/`),
  },
  fetchSyncHttpToggleAiFeatures: {
    call: (send, authToken) => send({ authToken, values: { spaceId: 'team', aiFeaturesEnabled: true } }),
    check: stored('space', 'team', { aiFeaturesEnabled: true }),
  },
  fetchSyncHttpToggleCheckboxVisibility: {
    call: (send, authToken) =>
      send({ authToken, values: { spaceId: 'team', showCheckboxConfig: ShowCardCheckboxMode.Inside } }),
    check: stored('space', 'team', { showCheckboxForCards: ShowCardCheckboxMode.Inside }),
  },

  fetchSyncHttpCreateBoard: {
    // Bob is listed as a viewer in the map. Anna is not in it and becomes an admin as the creator.
    call: (send, token) => send(token, 'team', 'new', 'New', '7000', new Map([[bob.userId, VIEWER]]), true),
    check(board) {
      expect(board).toMatchObject({ name: 'New', position: '7000', isPrivate: true });
      expect(membersOf('board', 'new')).toEqual(['anna ADMIN', 'bob VIEWER']);
    },
  },
  fetchSyncHttpCreateBoardFromTemplate: {
    call: (send, authToken) =>
      send({
        authToken,
        spaceId: 'team',
        id: 'new',
        name: 'New',
        position: '7000',
        members: new Map(),
        templateDataKey: TEMPLATE,
      }),
    check({ boards: [board], cards: [card] }) {
      expect(board).toMatchObject({ id: 'new', name: 'New' });
      // Follows the returned card to its section and from there to the board, which proves the
      // links between the copied records as well as their existence.
      expect(anna.get('section', anna.get('card', card?.id)?.sectionId)).toMatchObject({ boardId: 'new' });
    },
  },
  fetchSyncHttpCreateMultipleBoards: {
    call: (send, token) =>
      send(token, {
        spaceId: 'team',
        boards: [
          {
            id: 'new',
            name: 'New',
            sections: [{ id: 'first', name: 'First' }],
            cards: [{ id: 'one', sectionId: 'first', name: 'One' }],
          },
        ],
      }),
    check({ board, section, card }) {
      expect([board, section, card]).toMatchObject([[{ id: 'new' }], [{ id: 'first' }], [{ id: 'one' }]]);
      expect(anna.get('card', 'one')).toMatchObject({ name: 'One', sectionId: 'first' });
    },
  },
  fetchSyncHttpCreateBoardsFromTemplates: {
    call: (send, authToken) =>
      send({
        authToken,
        spaceId: 'team',
        boardsData: [{ id: 'new', position: '7000', spaceId: 'team', templateDataKey: TEMPLATE }],
        groceryBoards: [{ id: 'market', name: 'Market' }],
        members: new Map([[bob.userId, MEMBER]]),
      }),
    check(created) {
      expect(created).toMatchObject({ boards: [{ id: 'new' }], groceryBoard: [{ id: 'market' }] });
      expect([bob.get('board', 'new')?.position, bob.get('groceryBoard', 'market')?.name]).toEqual([
        '7000',
        'Market',
      ]);
    },
  },
  fetchSyncHttpConvertCategoryToBoard: {
    call: (send, authToken) =>
      send({ authToken, values: { boardId: 'new', categoryId: 'home', position: '7000', spaceId: 'team' } }),
    async check(created) {
      // The category has two tasks, but only 'Milk' is expected as a card; 'Tax' is done and is
      // left out.
      expect(created).toMatchObject({ boards: [{ name: 'Home' }], cards: [{ name: 'Milk' }] });
      await isRemoved('task', 'milk')();
    },
  },
  fetchSyncHttpArchiveBoard: {
    call: (send, token) => send(token, 'plan'),
    check: stored('board', 'plan', { status: BoardStatus.ARCHIVED }),
  },
  fetchSyncHttpArchivedBoards: {
    before: post('/me/boards/archive'),
    call: (send, token) => send(token),
    check: ({ board }) => expect(board).toMatchObject([{ id: 'plan', name: 'Plan', spaceId: 'team' }]),
    nonMemberResult: [{ board: [], groceryBoard: [] }],
  },
  fetchSyncHttpRestoreBoard: {
    before: post('/me/boards/archive'),
    call: (send, authToken) => send({ authToken, boardId: 'plan' }),
    check: stored('board', 'plan', { status: BoardStatus.ACTIVE }),
  },
  fetchSyncHttpLeaveBoard: {
    by: () => bob,
    call: (send, token) => send(token, 'plan'),
    check: isRemoved('card', 'paint', () => bob),
    nonMemberResult: [undefined],
  },
  fetchSyncHttpJoinBoard: {
    by: () => cleo,
    call: (send, token) => send(token, 'plan'),
    check: () => expect(cleo.get('card', 'paint')).toMatchObject({ name: 'Paint' }),
  },
  fetchSyncHttpAddBoardMembers: {
    call: (send, token) => send(token, 'plan', { [cleo.userId]: VIEWER }),
    check: hasMembers('board', 'plan', 'anna ADMIN', 'bob MEMBER', 'cleo VIEWER'),
  },
  fetchSyncHttpUpdateBoardMembers: {
    call: (send, token) => send(token, 'plan', { [bob.userId]: ADMIN }),
    check: hasMembers('board', 'plan', 'anna ADMIN', 'bob ADMIN'),
  },
  fetchSyncHttpRemoveBoardMembers: {
    call: (send, token) => send(token, 'plan', [bob.userId]),
    check: hasMembers('board', 'plan', 'anna ADMIN'),
  },
  fetchSyncHttpTogglePrivateBoard: {
    call: (send, token) => send(token, 'plan', true),
    check: stored('board', 'plan', { isPrivate: true }),
  },
  fetchSyncHttpUpdateBoardCustomPermissions: {
    call: (send, token) => send(token, 'plan', { delete_card: { MEMBER: false } }),
    // Bob is a member and loses the right to delete cards, while Anna as an admin keeps it. Her
    // `true` also guards against an absent permission list, which `String` would turn into
    // 'undefined', a text without 'delete_card'.
    check: () =>
      expect(
        [bob, anna].map((device) =>
          String(device.get('board', 'plan')?.boardPermissions).includes('delete_card'),
        ),
      ).toEqual([false, true]),
  },
  fetchSyncHttpEnableBoardEmail: {
    call: (send, token) => send(token, 'plan', 'open'),
    // The address comes from the service, so the expected record is built from the response.
    // `stored` only returns a function, hence the call at the end.
    check: ({ email }) =>
      stored('board', 'plan', { emailToBoardAddress: email, emailToBoardDefaultSection: 'open' })(),
  },
  fetchSyncHttpDisableBoardEmail: {
    before: post('/me/boards/enable_email_to_board', { boardId: 'plan', defaultSectionId: 'open' }),
    call: (send, token) => send(token, 'plan'),
    check: stored('board', 'plan', { emailToBoardAddress: null }),
  },
  fetchSyncHttpEnablePublicView: {
    call: (send, token) => send(token, 'plan'),
    check: ({ url }) => stored('board', 'plan', { publicViewUrl: url })(),
  },
  fetchSyncHttpDisablePublicView: {
    before: post('/me/boards/public_view/enable'),
    call: (send, token) => send(token, 'plan'),
    check: stored('board', 'plan', { publicViewUrl: null }),
  },
  fetchSyncHttpBoardActivitySubscribe: {
    call: (send, token) => send(token, 'plan', config),
    // A subscription belongs to one user: after Anna's request her copy of the board has the
    // settings, while Bob's has null.
    check: () =>
      expect([anna, bob].map((device) => device.get('board', 'plan')?.activityNotificationConfig)).toEqual([
        config,
        null,
      ]),
  },
  fetchSyncHttpBoardActivityUnsubscribe: {
    before: post('/me/boards/activity/subscribe', { boardId: 'plan', config }),
    call: (send, token) => send(token, 'plan'),
    check: stored('board', 'plan', { activityNotificationConfig: null }),
  },
  fetchSyncHttpBoardTemplates: {
    before: saveTemplate,
    call: (send, authToken) => send({ authToken, spaceId: 'team' }),
    check(found) {
      expect(found.templates.map(({ id }) => id)).toEqual(
        expect.arrayContaining([templateId, 'team-management']),
      );
      // Each tag that a team type refers to must itself be listed in `tags`, or the reference
      // would lead nowhere. `flat` joins the lists of all team types into one.
      expect(found.tags.map(({ id }) => id)).toEqual(
        expect.arrayContaining(['POPULAR', ...Object.values(found.teamTypeToTags).flat()]),
      );
    },
  },
  fetchSyncHttpCreateBoardTemplate: {
    call: (send, authToken) =>
      send({ authToken, boardId: 'plan', values: { name: 'Ours', desc: '', templateType: 'content' } }),
    check: ownTemplateTitles('Ours'),
  },
  fetchSyncHttpUpdateBoardTemplate: {
    before: saveTemplate,
    call: (send, authToken) => send({ authToken, values: { templateId, name: 'Better', desc: '' } }),
    check: ownTemplateTitles('Better'),
  },
  fetchSyncHttpDeleteBoardTemplate: {
    before: saveTemplate,
    call: (send, authToken) => send({ authToken, templateId }),
    check: ownTemplateTitles(),
  },

  fetchSyncHttpDuplicateCard: {
    // '8800' lies between 'Paint' at '8000' and 'Sand' at '9000'. The tag is not in the request,
    // so finding 'red' proves that it was copied.
    call: (send, token) => send(token, { id: 'paint' }, 'open', { position: '8800', name: 'Paint #2' }),
    check: ({ id }) => stored('card', id, { name: 'Paint #2', position: '8800', tags: ['red'] })(),
  },
  fetchSyncHttpConvertTaskToCard: {
    call: (send, authToken) =>
      send({ authToken, values: { taskId: 'milk', sectionId: 'open', cardId: 'new' } }),
    async check() {
      expect(bob.get('card', 'new')).toMatchObject({ name: 'Milk', sectionId: 'open' });
      await isRemoved('task', 'milk')();
    },
  },
  fetchSyncHttpCardMove: {
    call: (send, token) => send(token, ['paint'], 'there'),
    // The moved card is found under the ID in the response, while 'paint' itself is gone, so a
    // move to another board gives the card a new ID.
    async check([card]) {
      expect(anna.get('card', card?.id)).toMatchObject({ name: 'Paint', sectionId: 'there' });
      await isRemoved('card', 'paint')();
    },
  },
  fetchSyncHttpDeleteBoardTag: {
    call: (send, token) => send(token, 'red'),
    check: stored('card', 'paint', { tags: [] }),
  },
  fetchSyncHttpCalculateFirstOccurrence: {
    // The start is 20 January 2040, as months count from zero. The third of that month has passed
    // by then, so the first monthly occurrence is 3 February, month 1.
    call: (send, token) =>
      send(
        token,
        { date: new Date(2040, 0, 20).getTime(), hasTime: false },
        {
          type: 'monthly',
          repeatBy: { type: 'dayOfMonth', dayOfMonth: 3 },
          repeatEvery: 1,
          terminationType: null,
          trigger: { type: 'card_checked' },
          fieldsToDuplicate: initialFieldsToDuplicate,
          createInSection: 'open',
          timezone: 'Europe/Berlin',
        },
      ),
    check: ({ firstOccurrence }) =>
      expect(firstOccurrence).toEqual({ date: new Date(2040, 1, 3).getTime(), hasTime: false }),
    nonMemberResult: [{ firstOccurrence: expect.anything() }],
  },
  fetchSyncHttpCardActivity: {
    before: writeComment,
    call: (send, token) => send(token, 'paint', { ...FEED, chatOnly: true }),
    check: (page) =>
      expect(page).toMatchObject({ data: [{ text: comment, isChat: true }], is_last_page: true }),
  },
  fetchSyncHttpCardAddChatActivity: {
    call: (send, token) => send(token, 'paint', comment),
    async check(update) {
      expect(update).toMatchObject({ text: comment, creator: { publicUserId: anna.userId } });
      expect((await get('/me/updates/card/paint?chatOnly=true')).data).toEqual([update]);
    },
  },
  fetchSyncHttpBoardActivity: {
    call: (send, token) => send(token, 'plan', FEED),
    // `text` is a list of parts, so `flatMap` joins the parts of all updates into one list to
    // search for the mention of the card.
    check: ({ data }) =>
      expect(data.flatMap(({ text }) => text)).toContainEqual({ type: 'card', id: 'paint', text: 'Paint' }),
  },
  fetchSyncHttpExportBoardActivity: {
    call: (send, token) => send(token, 'plan'),
    check: mailedFile('Paint'),
  },
  fetchSyncHttpBoardArchiveCards: {
    // Part of the name in lower case is enough: 'san' finds 'Sand'. The active card 'Paint' is not
    // expected in the result.
    call: (send, token) => send(token, 'plan', { ...FEED, search: 'san' }),
    check: ({ data }) => expect(data).toMatchObject([{ id: 'sand' }]),
  },
  fetchSyncHttpBoardArchiveSections: {
    call: (send, token) => send(token, 'plan', FEED),
    check: ({ data }) => expect(data).toMatchObject([{ id: 'closed', cardCount: 0 }]),
  },
  fetchSyncHttpRestoreArchiveCard: {
    call: (send, token) => send(token, 'sand'),
    check: stored('card', 'sand', { status: CardStatus.ACTIVE }),
  },
  fetchSyncHttpRestoreArchiveSection: {
    call: (send, token) => send(token, 'closed'),
    check: stored('section', 'closed', { status: SectionStatus.ACTIVE }),
  },
  fetchSyncHttpDeleteArchiveCard: {
    call: (send, token) => send(token, 'sand'),
    check: async () => expect((await get('/me/cards/archive?boardId=plan')).data).toEqual([]),
  },

  fetchSyncHttpCreateGroceryBoard: {
    call: (send, authToken) =>
      send({
        authToken,
        id: 'market',
        spaceId: 'team',
        name: 'Market',
        position: '7000',
        members: new Map(),
      }),
    check: stored('groceryBoard', 'market', { name: 'Market', position: '7000' }),
  },
  fetchSyncHttpJoinGroceryBoard: {
    by: () => cleo,
    // Anna is listed as MEMBER of the grocery board although she created it, whereas an ordinary
    // board makes its creator ADMIN.
    call: (send, token) => send(token, 'shop'),
    check: hasMembers('groceryBoard', 'shop', 'anna MEMBER', 'bob MEMBER', 'cleo MEMBER'),
  },
  fetchSyncHttpLeaveGroceryBoard: {
    by: () => bob,
    call: (send, token) => send(token, 'shop'),
    check: hasMembers('groceryBoard', 'shop', 'anna MEMBER'),
    nonMemberResult: [undefined],
  },
  fetchSyncHttpArchiveGroceryBoard: {
    call: (send, token) => send(token, 'shop'),
    check: stored('groceryBoard', 'shop', { status: BoardStatus.ARCHIVED }),
  },
  fetchSyncHttpRestoreGroceryBoard: {
    before: post('/me/grocery_boards/archive', { groceryBoardId: 'shop' }),
    call: (send, token) => send(token, 'shop'),
    check: stored('groceryBoard', 'shop', { status: BoardStatus.ACTIVE }),
  },
  fetchSyncHttpAddGroceryBoardMembers: {
    call: (send, token) => send(token, 'shop', [{ publicUserId: cleo.userId }]),
    check: hasMembers('groceryBoard', 'shop', 'anna MEMBER', 'bob MEMBER', 'cleo MEMBER'),
  },
  fetchSyncHttpRemoveGroceryBoardMembers: {
    call: (send, token) => send(token, 'shop', [bob.userId]),
    check: hasMembers('groceryBoard', 'shop', 'anna MEMBER'),
  },

  getFileUploadRequest: {
    // This wrapper takes an object that creates the headers rather than the token itself. The file
    // is empty here; the content is sent in the check.
    call: (send, token) =>
      send({ createHeaders: () => createAuthHeaders(token) }, new File([], 'Plan.txt'), 'task_attachment'),
    async check({ url, fields }) {
      const body = new FormData();
      // The form carries the returned fields first and the file last. The upload is then read back
      // under `fields.key`, so a URL that merely looks right is not enough.
      for (const [name, value] of Object.entries(fields)) body.append(name, value);
      body.append('file', new Blob(['Buy milk']));
      await fetch(url, { method: 'POST', body });
      expect(await (await fetch(url + fields.key)).text()).toBe('Buy milk');
    },
    nonMemberResult: [{ url: expect.any(String), fields: expect.anything() }],
  },
};

/** Returns everything that the workspace's members can see, including archived tasks. */
async function readEverything() {
  for (const device of [anna, bob, cleo]) await device.pull();
  // The copy matters because later pulls may change the devices' records in place. Two snapshots
  // that held the same objects would then compare as equal whatever had happened.
  return structuredClone({
    records: [anna, bob, cleo].map(({ records }) => records),
    done: await get('/me/completed_tasks'),
    feed: await get('/me/updates/card/paint'),
    templates: await get('/me/boards/templates?spaceId=team'),
    mail: await get('/__test/mail?to=anna@example.com'),
  });
}

test.each(Object.keys(cases) as (keyof Cases)[])(
  '%s works for a permitted user, can be repeated, and changes nothing for a non-member or an invalid token',
  async (name) => {
    const { by = () => anna, before, call, check, nonMemberResult } = cases[name] as Case<unknown, unknown>;
    await before?.();
    const untouched = await readEverything();

    await expect(call(wrappers[name], 'an invalid token')).rejects.toMatchObject({ status: 401 });
    const attempt = call(wrappers[name], nonMember.token);
    // `[undefined]` is truthy, so a case can expect an empty answer. A bare `undefined` means that
    // the case names no result and an error is expected.
    if (nonMemberResult) expect([await attempt]).toEqual(nonMemberResult);
    else await expect(attempt).rejects.toMatchObject({ status: expect.toBeOneOf([403, 404]) });
    // One comparison covers both calls before it, the one with the invalid token and the
    // non-member's.
    expect(await readEverything()).toEqual(untouched);

    const result = await call(wrappers[name], by().token);
    for (const device of [anna, bob, cleo]) await device.pull();
    await check(result);
    // The response may have been lost.
    await call(wrappers[name], by().token);
  },
);

test('an ID containing "../" cannot change the request path', async () => {
  // Inserted unchanged into the path, this ID would climb one level and name another request. The
  // 404 shows that it is taken as the ID of a task that does not exist.
  await expect(
    completed.fetchSyncHttpRestoreDoneTask(anna.token, '../delete_completed'),
  ).rejects.toMatchObject({ status: 404 });
  // 'tax' is still there, so no completed task was deleted on the way.
  expect((await get('/me/completed_tasks')).data).toHaveLength(1);
});

test('a permanently deleted task or card cannot be restored', async () => {
  // Both deletions go first: 'tax' is done and 'sand' is archived, so either could have been
  // restored until then.
  await completed.fetchSyncHttpDeleteAllDoneTasks(anna.token);
  await archive.fetchSyncHttpDeleteArchiveCard(anna.token, 'sand');
  await expect(completed.fetchSyncHttpRestoreDoneTask(anna.token, 'tax')).rejects.toMatchObject({
    status: 404,
  });
  await expect(archive.fetchSyncHttpRestoreArchiveCard(anna.token, 'sand')).rejects.toMatchObject({
    status: 404,
  });
});
