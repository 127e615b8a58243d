/*
 * Exercises workspaces, boards, membership and sync end to end, through HTTP requests and
 * simulated devices that talk to one running test service. Before each test, Anna gets a workspace
 * and a filled board, while Bob belongs to the workspace but not to the board, so a test that
 * needs him there adds him first. Changes go out by a request or a device's push, and a device's
 * own records are then compared. Those records are as old as the device's last exchange with the
 * service, so the places where a test pulls, or leaves the pull out, are part of what it checks.
 */
import { beforeEach, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import { BoardStatus, CardStatus, SectionStatus } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

/**
 * The service starts once, before the tests are registered, and they all sign in at its origin.
 */
const service = await startTestService();
/**
 * Both devices are replaced before each test. Helpers and the functions in READMISSIONS read these
 * variables when they run, so they get the current devices.
 */
let anna: TestDevice;
let bob: TestDevice;

/** Creates Anna's workspace with Bob as a member, and her board with two sections and a card. */
beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', position: '8000' });
  await addToSpace('bob@example.com');
  // Only 'open' holds a card. The archiving test relies on 'done' being empty.
  await anna.push({
    section: [
      { id: 'open', boardId: 'plan', name: 'Open', position: '8000' },
      { id: 'done', boardId: 'plan', name: 'Done', position: '9000' },
    ],
    tag: [{ id: 'red', boardId: 'plan', name: 'Red', color: 'red' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint', position: '8000', tags: ['red'] }],
    cardChecklist: [{ id: 'list', cardId: 'paint', name: 'Colours' }],
    checklistItem: [{ id: 'blue', checklistId: 'list', name: 'Blue' }],
  });
  // Bob signed in before he was added to the workspace, so his device learns of it only by this
  // pull.
  await bob.pull();
});

/**
 * Members are named by e-mail address here, so somebody can be added before their first sign-in,
 * as Carl is in several tests.
 */
function addToSpace(memberEmail: string, permission = 'MEMBER'): Promise<unknown> {
  return anna.post('/me/spaces/members/add', { spaceId: 'team', members: [{ memberEmail, permission }] });
}

/**
 * Needs a signed-in device, because the member is named by user ID. The request comes from Anna,
 * the board's admin, whichever device is passed.
 */
function addToBoard(device: TestDevice, permission = 'MEMBER'): Promise<unknown> {
  return anna.post('/me/boards/members/add', {
    boardId: 'plan',
    members: [{ memberPuid: device.userId, permission }],
  });
}

/**
 * Returns the status and error code as a pair, so that one toEqual checks both. Tests that need
 * more of the response body call `request` themselves.
 */
async function errorOf(device: TestDevice, path: string, body: object): Promise<[number, number]> {
  const response = await device.request('POST', path, body);
  return [response.status, response.body.error_code];
}

test('workspace members receive the workspace, but only the boards that they belong to', async () => {
  expect(bob.all('user')).toMatchObject([{ currentUserSpaces: ['team'] }]);
  expect(bob.get('space', 'team')).toMatchObject({
    currentUserBoards: {},
    spacePermissions: ['create_board', 'create_invitation_request'],
  });
  expect(bob.all('board')).toEqual([]);

  // Bob connects before the change and the test doesn't pull for him, so the board has to reach
  // him by way of the syncFetch message.
  await bob.connect();
  await addToBoard(bob);
  await bob.receive('syncFetch');

  expect(bob.get('space', 'team')).toMatchObject({ currentUserBoards: { plan: true } });
  expect(bob.get('board', 'plan')?.boardPermissions).toContain('edit_board');
  // These are the counts of what beforeEach created: two sections, one tag, one card and one
  // checklist item. Joining has to deliver the board's whole content, not just the board record.
  expect(['section', 'tag', 'card', 'checklistItem'].map((kind) => bob.all(kind as 'card').length)).toEqual([
    2, 1, 1, 1,
  ]);
});

test('a retried create request returns the existing board, and another user cannot reuse its ID', async () => {
  // The retry carries another name to show that the first request's values stay: the answer still
  // says 'Plan'.
  const again = await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan B' });
  expect(again).toMatchObject({ name: 'Plan', members: { [anna.userId]: { permissionLevel: 'ADMIN' } } });
  // Bob may create boards in this workspace, as the first test shows, so it is the used ID that
  // leads to the 403.
  expect(await errorOf(bob, '/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Mine' })).toEqual([
    403,
    ErrorCode.UNSPECIFIED,
  ]);
});

test('a user removed from a workspace can no longer edit its cards and is unassigned from them', async () => {
  await addToBoard(bob);
  // A pushed card is a full copy with the changed fields laid over it, here Bob as the owner. Bob
  // then pulls so that his device has a copy to edit after his removal.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), owners: [bob.userId] }] });
  await bob.pull();

  await anna.post('/me/spaces/members/remove', { spaceId: 'team', members: [{ memberPuid: bob.userId }] });
  // Bob's device hasn't pulled since the removal, so it sends the edit as if he still had access.
  await bob.push({ card: [{ ...bob.get('card', 'paint'), name: 'Still mine' }] });
  await anna.pull();

  // Still without a pull, Bob's device knows that he is out: the exchange that refused his edit
  // also brought the news.
  expect(bob.all('user')).toMatchObject([{ currentUserSpaces: [] }]);
  // The same card looks deleted to Bob but lives on for Anna, with its old name and without him as
  // owner.
  expect(bob.get('card', 'paint')).toMatchObject({ status: CardStatus.DELETED });
  expect(anna.get('card', 'paint')).toMatchObject({ name: 'Paint', owners: [] });
  expect(Object.keys(anna.get('board', 'plan')?.members as object)).toEqual([anna.userId]);
});

test("leaving a board removes it from the workspace's currentUserBoards", async () => {
  await addToBoard(bob);
  // This pull puts the board into Bob's currentUserBoards, so that the empty object at the end
  // shows a removal and not just a device that never knew of the board.
  await bob.pull();
  await bob.post('/me/boards/leave', { boardId: 'plan' });
  await bob.pull();
  expect(bob.get('space', 'team')).toMatchObject({ currentUserBoards: {} });
});

// Both rows push the same rename and deletion. For a viewer neither takes effect, for a member
// both do.
test.each([
  ['VIEWER', { name: 'New', status: CardStatus.DELETED }, { name: 'Paint', status: CardStatus.ACTIVE }],
  ['MEMBER', { name: 'New', status: CardStatus.DELETED }, { name: 'New', status: CardStatus.DELETED }],
] as const)('checks a push from a %s against the permission level', async (permission, change, expected) => {
  await addToBoard(bob, permission);
  await bob.pull();
  const before = bob.get('card', 'paint');

  // The push alone has to correct the device: for a viewer it ends with the old name and status
  // although no pull follows.
  await bob.push({ card: [{ ...before, ...change }] });

  expect(bob.get('card', 'paint')).toMatchObject(expected);
  // This holds in both rows. Even when the viewer's rename is refused and the name stays 'Paint',
  // its update time changes.
  expect(bob.get('card', 'paint')?.nameUpdateTime).not.toBe(before?.nameUpdateTime);
});

test("an admin can revoke the members' permission to delete cards", async () => {
  await addToBoard(bob);
  // Custom permissions map an action to levels, so this takes deletion from members and leaves the
  // other levels unmentioned.
  const customPermissions = { delete_card: { MEMBER: false } };
  expect(await errorOf(bob, '/me/boards/custom_permissions', { boardId: 'plan', customPermissions })).toEqual(
    [403, ErrorCode.UNSPECIFIED],
  );
  await anna.post('/me/boards/custom_permissions', { boardId: 'plan', customPermissions });
  await bob.pull();

  // The revoked permission also disappears from the list that Bob's device receives, besides being
  // enforced on his push below.
  expect(bob.get('board', 'plan')?.boardPermissions).not.toContain('delete_card');
  // The same deletion succeeds for a member in the test above, so the custom permission alone
  // makes the difference.
  await bob.push({ card: [{ ...bob.get('card', 'paint'), status: CardStatus.DELETED }] });
  expect(bob.get('card', 'paint')).toMatchObject({ status: CardStatus.ACTIVE });
});

test('who may not archive tasks may neither archive nor restore a section with tasks', async () => {
  await addToBoard(bob);
  const customPermissions = { archive_card: { MEMBER: false } };
  await anna.post('/me/boards/custom_permissions', { boardId: 'plan', customPermissions });
  await bob.pull();
  // Pushes both sections at once with status 1, which archives them. Each is judged by itself, so
  // one push can succeed in part.
  const archive = (device: TestDevice) =>
    device.push({ section: ['open', 'done'].map((id) => ({ ...device.get('section', id), status: 1 })) });
  const readStatuses = () => ['open', 'done'].map((id) => anna.get('section', id)?.status);
  // Bob's push archives 'done', which is empty, but not 'open', because that would archive the
  // card 'paint' with it.
  await archive(bob);
  await anna.pull();
  expect(readStatuses()).toEqual([SectionStatus.ACTIVE, SectionStatus.ARCHIVED]);
  expect(anna.get('card', 'paint')).toMatchObject({ status: CardStatus.ACTIVE });

  // Anna may archive cards, so now both sections are archived and Bob can try to restore each.
  await archive(anna);
  const restore = (sectionId: string) => bob.request('POST', '/me/sections/restore', { sectionId });
  // The awaits run in order, 'open' first. Restoring it would bring back its card, hence 403,
  // while the empty 'done' gives 200. The statuses end up as the reverse of those after Bob's
  // push.
  expect([await restore('open'), await restore('done')]).toMatchObject([{ status: 403 }, { status: 200 }]);
  await anna.pull();
  expect(readStatuses()).toEqual([SectionStatus.ARCHIVED, SectionStatus.ACTIVE]);
});

/** Each way back in that doesn't let an admin choose the level. */
const READMISSIONS: Record<string, () => Promise<unknown>> = {
  'joining again': async () => {
    await bob.post('/me/boards/leave', { boardId: 'plan' });
    await bob.post('/me/boards/join', { boardId: 'plan' });
  },
  'a colleague': async () => {
    // Carl joins as a plain member. He asks for the level MEMBER for Bob, but since he is no
    // admin, Bob's earlier level has to win.
    await addToSpace('carl@example.com');
    const carl = await TestDevice.signIn(service.origin, 'carl@example.com');
    await addToBoard(carl);
    await anna.post('/me/boards/members/remove', {
      boardId: 'plan',
      members: [{ memberPuid: bob.userId }],
    });
    const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
    await carl.post('/me/boards/members/add', { boardId: 'plan', members });
  },
  'an invitation to the board': async () => {
    // Bob gives up the workspace itself here. The invitation that follows names the board but no
    // level, and Bob does nothing more before his level is checked.
    await bob.post('/me/spaces/leave', { spaceId: 'team' });
    await anna.post('/me/spaces/members/invite', {
      spaceId: 'team',
      email: 'bob@example.com',
      boardId: 'plan',
    });
  },
  'the invitation link and joining': async () => {
    await anna.post('/me/spaces/members/remove', {
      spaceId: 'team',
      members: [{ memberPuid: bob.userId }],
    });
    // The link leads into the workspace only, so Bob still has to join the board himself.
    const { url } = (await anna.request('GET', '/me/spaces/invite_url?spaceId=team')).body;
    // The link takes an e-mail address as a form field, which fetch encodes because the body is a
    // URLSearchParams. No signed-in device is involved.
    await fetch(url, { method: 'POST', body: new URLSearchParams({ email: 'bob@example.com' }) });
    await bob.post('/me/boards/join', { boardId: 'plan' });
  },
};

// Each entry becomes a pair of name and function. The name only fills in the test title, and the
// function runs after beforeEach and after Bob has become a viewer.
test.each(Object.entries(READMISSIONS))(
  'a viewer who comes back by %s is still a viewer',
  async (_, readmit) => {
    await addToBoard(bob, 'VIEWER');
    await readmit();
    await anna.pull();
    expect(anna.get('board', 'plan')?.members).toMatchObject({ [bob.userId]: { permissionLevel: 'VIEWER' } });

    // An admin who chooses a level knows what they do.
    await bob.post('/me/boards/leave', { boardId: 'plan' });
    // Bob has left again, so this is a new admission like the ones above. The difference is that
    // an admin names the level, and it replaces VIEWER.
    await addToBoard(bob, 'MEMBER');
    await anna.pull();
    expect(anna.get('board', 'plan')?.members).toMatchObject({ [bob.userId]: { permissionLevel: 'MEMBER' } });
  },
);

test('a guest who was removed from the workspace comes back as a guest by the link', async () => {
  const members = [{ memberPuid: bob.userId, permission: 'GUEST' }];
  // Bob's level is lowered while he is still a member. The link names no level, so GUEST can only
  // come from what is remembered about him.
  await anna.post('/me/spaces/members/update', { spaceId: 'team', members });
  await anna.post('/me/spaces/members/remove', { spaceId: 'team', members: [{ memberPuid: bob.userId }] });
  const { url } = (await anna.request('GET', '/me/spaces/invite_url?spaceId=team')).body;
  await fetch(url, { method: 'POST', body: new URLSearchParams({ email: 'bob@example.com' }) });
  await bob.pull();
  expect(bob.get('space', 'team')).toMatchObject({
    members: { [bob.userId]: { permissionLevel: 'GUEST' } },
    spacePermissions: [],
  });
});

test('the only admin of a board or workspace cannot leave it', async () => {
  expect(await errorOf(anna, '/me/boards/leave', { boardId: 'plan' })).toEqual([
    400,
    ErrorCode.ONLY_BOARD_ADMIN,
  ]);
  // Leaving the workspace would also leave 'plan' without an admin, and that is reported before
  // the missing workspace admin.
  expect(await errorOf(anna, '/me/spaces/leave', { spaceId: 'team' })).toEqual([
    400,
    ErrorCode.ONLY_BOARD_ADMIN,
  ]);
  // An archived board no longer stands in the way, so the same request now fails for the
  // workspace's own reason.
  await anna.post('/me/boards/archive', { boardId: 'plan' });
  expect(await errorOf(anna, '/me/spaces/leave', { spaceId: 'team' })).toEqual([
    400,
    ErrorCode.ONLY_SPACE_ADMIN,
  ]);
});

test('an admin can repeat the request that made them a member', async () => {
  await addToSpace('bob@example.com', 'ADMIN');
  await addToBoard(bob, 'ADMIN');
  const levels = { members: [{ memberPuid: anna.userId, permission: 'MEMBER' }] };
  const promotion = { spaceId: 'team', members: [{ memberPuid: bob.userId, permission: 'ADMIN' }] };
  await anna.post('/me/spaces/members/update', promotion);
  // After the first pass Anna is a plain member, without the right to change levels. The second
  // pass asks for what is already so, as a client does that never got the answer.
  for (const _ of ['first attempt', 'retry after a lost response']) {
    await anna.post('/me/boards/members/update', { boardId: 'plan', ...levels });
    await anna.post('/me/spaces/members/update', { spaceId: 'team', ...levels });
  }
  const demotion = { spaceId: 'team', members: [{ memberPuid: bob.userId, permission: 'MEMBER' }] };
  // A request that would really change a level is still refused, so repeating is allowed only
  // because it has no effect.
  expect(await errorOf(anna, '/me/spaces/members/update', demotion)).toEqual([403, ErrorCode.UNSPECIFIED]);
});

test('joining the last shared board that the limit allows can be repeated', async () => {
  await anna.post('/__test/config', { maxSharedBoards: 1 });
  await anna.post('/me/grocery_boards/create', { id: 'shop', spaceId: 'team', name: 'Shop' });
  const join = (kind: string, body: object) => bob.post(`/me/${kind}/join`, body);
  // The first join takes Bob to the limit of 1. The repeat must not count 'plan' as a second
  // board.
  for (const _ of ['first attempt', 'retry after a lost response']) await join('boards', { boardId: 'plan' });
  // Leaving takes Bob from one shared board back to none, which makes room for 'shop'.
  await bob.post('/me/boards/leave', { boardId: 'plan' });
  for (const _ of ['first attempt', 'retry after a lost response'])
    await join('grocery_boards', { groceryBoardId: 'shop' });
  await bob.pull();
  expect(bob.all('groceryBoard')).toMatchObject([{ id: 'shop' }]);
});

test('all members of a new grocery list have the same level', async () => {
  // The request asks for ADMIN for Bob, and createBoard starts the creator as ADMIN too. For
  // grocery boards it then sets every member to MEMBER.
  const members = [{ memberPuid: bob.userId, permission: 'ADMIN' }];
  await anna.post('/me/grocery_boards/create', { id: 'shop', spaceId: 'team', name: 'Shop', members });
  await bob.pull();
  expect(bob.get('groceryBoard', 'shop')?.members).toMatchObject({
    [anna.userId]: { permissionLevel: 'MEMBER' },
    [bob.userId]: { permissionLevel: 'MEMBER' },
  });
});

test('adding a member to a full workspace fails with the member limit', async () => {
  // Anna and Bob already fill a workspace of two, so Eve would be the third.
  await anna.post('/__test/config', { maxMembers: 2 });
  const members = [{ memberEmail: 'eve@example.com', permission: 'MEMBER' }];
  expect(await anna.request('POST', '/me/spaces/members/add', { spaceId: 'team', members })).toMatchObject({
    status: 403,
    body: { error_code: ErrorCode.MEMBER_LIMIT_REACHED, max_members: 2 },
  });
});

test.each(['accept', 'deny'])('one admin settles an invite request for all: %s', async (decision) => {
  // With Carl there are two admins who see the requests, so the test can check that one decision
  // counts for both.
  await addToSpace('carl@example.com', 'ADMIN');
  const carl = await TestDevice.signIn(service.origin, 'carl@example.com');
  // Bob is no admin, so his invitations become requests that an admin has to settle.
  for (const name of ['dora', 'eve'])
    await bob.post('/me/spaces/members/invite', { spaceId: 'team', email: `${name}@example.com` });
  const list = async (device: TestDevice) =>
    (await device.request('GET', '/me/updates/user_updates')).body.data;
  // The newest update comes first: Eve's request is at index 0 and Dora's, skipped to here, at
  // index 1.
  const [, first] = await list(anna);
  for (const _ of ['first attempt', 'retry after a lost response'])
    expect(await anna.post(`/me/updates/invite/${decision}`, { id: first.id })).toMatchObject({
      id: first.id,
    });
  // An open request offers two actions and a settled one has none. Both admins see Eve's still
  // open and Dora's settled, although Carl did nothing.
  for (const device of [anna, carl])
    expect((await list(device)).map(({ actions }: { actions?: [] }) => actions?.length)).toEqual([
      2,
      undefined,
    ]);
  // An update's text is a list of pieces, which are joined to compare the whole sentence. Bob
  // hears of a denial once, despite the retry, and gets no update for an acceptance.
  const own = (await list(bob)).map(({ text }: { text: { text: string }[] }) =>
    text.map((item) => item.text).join(''),
  );
  const denial = 'anna declined your request to add dora@example.com to “Team”';
  expect(own).toEqual(decision === 'deny' ? [denial] : []);
});

test("an admin can accept a member's invite request", async () => {
  await bob.post('/me/spaces/members/invite', { spaceId: 'team', email: 'dora@example.com' });
  await anna.pull();
  expect(anna.all('user')).toMatchObject([{ hasUnreadNotifications: true }]);
  const { body } = await anna.request(
    'GET',
    '/me/updates/user_updates?language=en&pageSize=20&importantOnly=true',
  );

  const settled = await anna.post('/me/updates/invite/accept', { id: body.data[0].id });

  expect(settled).not.toHaveProperty('actions');
  await anna.pull();
  // The path is an array because a plain string would be split at the dot in the address. Dora has
  // no account yet, so she is listed under her e-mail address.
  expect(anna.get('space', 'team')?.members).toHaveProperty(['dora@example.com']);
});

test('a request to add somebody is settled when an admin adds them without it', async () => {
  await bob.post('/me/spaces/members/invite', { spaceId: 'team', email: 'Dora@example.com' });
  for (const _ of ['first attempt', 'retry after a lost response']) {
    await bob.post('/me/spaces/members/invite', { spaceId: 'team', email: 'eve@example.com' });
  }
  const members = [{ memberEmail: 'dora@example.com', permission: 'MEMBER' }];
  await anna.post('/me/spaces/members/add', { spaceId: 'team', members });
  // Dora is already in the workspace, so this adds no request. Of four invitations two updates
  // remain: Eve's, still open, and Dora's, settled.
  await bob.post('/me/spaces/members/invite', { spaceId: 'team', email: 'dora@example.com' });
  const { body } = await anna.request('GET', '/me/updates/user_updates');
  expect(body.data.map(({ actions }: { actions?: [] }) => actions?.length)).toEqual([2, undefined]);
});

test("an admin of one workspace can't invite people to a board of another", async () => {
  await addToBoard(bob);
  // Bob is an admin of 'own' and a member of 'plan', so he has rights in both. The 404 comes from
  // combining a workspace with a board that isn't in it.
  await bob.post('/me/spaces/create', { id: 'own', name: 'Own' });
  const invite = { spaceId: 'own', email: 'eve@example.com', boardId: 'plan' };
  expect(await errorOf(bob, '/me/spaces/members/invite', invite)).toEqual([404, ErrorCode.UNSPECIFIED]);
  await anna.pull();
  expect(anna.get('board', 'plan')?.members).not.toHaveProperty(['eve@example.com']);
});

test("a board's public link shows its cards to anyone, until it is turned off", async () => {
  // The markup in the name shows whether the page escapes it: the pattern below matches only the
  // escaped form.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), name: '<i>Paint</i>', dueDate: '2027-01-08' }] });
  const { url } = await anna.post('/me/boards/public_view/enable', { boardId: 'plan' });
  const page = await (await fetch(url)).text();
  // Matches come in page order, so this also checks that the card stands under 'Open' and before
  // 'Done', and that the date is formatted.
  expect(page.match(/Plan|Open|Done|&lt;i&gt;Paint|Jan 8, 2027/g)).toEqual([
    'Plan',
    'Plan',
    'Open',
    '&lt;i&gt;Paint',
    'Jan 8, 2027',
    'Done',
  ]);
  // An address that lacks just its last character must not lead to the board.
  expect((await fetch(url.slice(0, -1))).status).toBe(404);
  await anna.post('/me/boards/public_view/disable', { boardId: 'plan' });
  expect((await fetch(url)).status).toBe(404);
});

test('lists joinable boards, and includes private ones only for their members and for admins on request', async () => {
  // Anna is a member of 'secret' as its creator. Carl, a workspace admin, belongs to neither
  // board.
  await anna.post('/me/boards/create', { id: 'secret', spaceId: 'team', name: 'Secret', isPrivate: true });
  await addToSpace('carl@example.com', 'ADMIN');
  const carl = await TestDevice.signIn(service.origin, 'carl@example.com');
  const list = async (device: TestDevice, includePrivate: boolean) => {
    const { body } = await device.request(
      'GET',
      `/me/spaces/boards?spaceId=team&includePrivate=${includePrivate}`,
    );
    return body.board.map(({ id }: { id: string }) => id);
  };
  expect(await list(anna, false)).toEqual(['plan', 'secret']);
  expect(await list(carl, false)).toEqual(['plan']);
  expect(await list(carl, true)).toEqual(['plan', 'secret']);
  // Bob asks for private boards too, but as he is neither an admin nor a member of 'secret', the
  // parameter changes nothing for him.
  expect(await list(bob, true)).toEqual(['plan']);

  expect(await errorOf(bob, '/me/boards/join', { boardId: 'secret' })).toEqual([403, ErrorCode.UNSPECIFIED]);
  await bob.post('/me/boards/join', { boardId: 'plan' });
  await bob.pull();
  expect(bob.all('card')).toHaveLength(1);
});

test('an archived board is removed for all members and restored with its content', async () => {
  await addToBoard(bob);
  await bob.pull();
  await anna.post('/me/boards/archive', { boardId: 'plan' });
  await bob.pull();
  expect(bob.get('board', 'plan')).toMatchObject({ status: BoardStatus.ARCHIVED });
  expect(bob.get('space', 'team')).toMatchObject({ currentUserBoards: {} });
  // A new sign-in starts without records, so this shows that an archived board's cards aren't sent
  // at all.
  expect((await TestDevice.signIn(service.origin, 'bob@example.com')).all('card')).toEqual([]);
  expect((await anna.request('GET', '/me/boards/archived')).body.board).toMatchObject([
    { id: 'plan', name: 'Plan' },
  ]);
  // Bob can't restore it.
  expect((await bob.request('GET', '/me/boards/archived')).body.board).toEqual([]);

  // With the device emptied, the checklist item below can only come from the service: restoring
  // has to send the content again, although nobody edited it.
  bob.records.clear();
  await anna.post('/me/boards/restore', { boardId: 'plan' });
  await bob.pull();
  expect(bob.get('board', 'plan')).toMatchObject({ status: BoardStatus.ACTIVE });
  expect(bob.all('checklistItem')).toHaveLength(1);
});

test('deleting a workspace removes it and its boards for all members', async () => {
  await addToBoard(bob);
  expect(await errorOf(bob, '/me/spaces/delete', { spaceId: 'team' })).toEqual([403, ErrorCode.UNSPECIFIED]);
  await anna.post('/me/spaces/delete', { spaceId: 'team' });
  // A second device of Bob's starts from nothing, so what it holds is what the service still gives
  // him.
  const again = await TestDevice.signIn(service.origin, 'bob@example.com');
  expect([again.all('space'), again.all('board'), again.all('card')]).toEqual([[], [], []]);
  expect(again.all('user')).toMatchObject([{ currentUserSpaces: [] }]);
});
