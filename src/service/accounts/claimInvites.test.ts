import { beforeEach, expect, test } from 'vitest';
import type { Mail } from '../mail/Mailbox';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const CARL = { email: 'carl@example.com', password: 'secret-7' };

const service = await startTestService();
const visitor = new TestDevice(service.origin, '');
let anna: TestDevice;

/** Carl, who has no account, is a member of Anna's boards "Plan" and "Salaries", and a card is assigned to him. */
beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: 'Carl@example.com', permission: 'ADMIN' }],
  });
  for (const id of ['plan', 'salaries', 'private']) {
    await anna.post('/me/boards/create', { id, spaceId: 'team', name: id, position: '8000' });
    if (id !== 'private') await addToBoard(id, CARL.email);
  }
  await anna.push({
    section: ['plan', 'salaries', 'private'].map((id) => ({
      id,
      boardId: id,
      name: 'Open',
      position: '8000',
    })),
    card: [
      { id: 'paint', sectionId: 'plan', name: 'Paint', position: '8000', owners: [CARL.email] },
      { id: 'raise', sectionId: 'salaries', name: 'Raise', position: '8000' },
      { id: 'move', sectionId: 'plan', name: 'Move', position: '9000' },
    ],
  });
});

const addToBoard = (boardId: string, memberPuid: string) =>
  anna.post('/me/boards/members/add', { boardId, members: [{ memberPuid, permission: 'MEMBER' }] });

async function signUp(email: string): Promise<{ status: number; device: TestDevice }> {
  const account = { ...CARL, name: 'Carl', username: email };
  const { status, body } = await visitor.request('POST', '/user', account);
  return { status, device: new TestDevice(service.origin, body.auth_token) };
}

async function requestCode(email: string): Promise<string | undefined> {
  await visitor.post('/user/login/pre-2fa', { ...CARL, email });
  const mails = (await visitor.request('GET', `/__test/mail?to=${email}`)).body as Mail[];
  return mails[0]?.code;
}

/** Returns the response to a sign-in with the code that was sent to Carl. */
const signInWithCode = async () =>
  visitor.post('/user/login/2fa', { ...CARL, code: await requestCode(CARL.email) });

test('who signs up with an invited address gets in only with a code from its e-mails', async () => {
  expect((await signUp('Carl@example.com')).status).toBe(403);
  expect((await visitor.request('POST', '/user/login', CARL)).status).toBe(401);
  await visitor.post('/user/login/pre-2fa', CARL);
  const guess = { ...CARL, code: 'wrong!' };
  expect((await visitor.request('POST', '/user/login/2fa', guess)).status).toBe(401);
  // Somebody else's attempt doesn't keep the owner of the address from signing up.
  expect(await visitor.post('/user/check-email', CARL)).toMatchObject({ user_exists: false });
  expect((await signUp('carl@example.com')).status).toBe(403);

  const { auth_token, new_user } = await signInWithCode();

  expect(new_user).toBe(true);
  const carl = new TestDevice(service.origin, auth_token);
  await carl.pull();
  expect(carl.get('card', 'paint')).toMatchObject({ owners: [carl.userId] });
  expect(carl.get('space', 'team')?.members).toMatchObject({ [carl.userId]: { name: 'Carl' } });
  expect(await signInWithCode()).toMatchObject({ new_user: false });
});

test('a mention of somebody who was only invited has their name once they have an account', async () => {
  const content = [{ type: 'user', id: CARL.email, text: CARL.email }];
  await anna.post('/me/updates/card/paint/comment', { content });
  await signUp(CARL.email);
  await signInWithCode();
  const { body } = await anna.request('GET', '/me/updates/card/paint?chatOnly=true');
  expect(body.data).toMatchObject([{ text: [{ type: 'user', text: 'Carl' }] }]);
});

test('who changes their address to an invited one gets that invitation with the next code', async () => {
  await anna.post('/me/boards/automations/save', {
    boardId: 'plan',
    automationId: 'assign',
    trigger: { type: 'card_created', filterConfig: {} },
    actions: [{ type: 'add_owners', owners: [CARL.email] }],
  });
  const { device: dan } = await signUp('dan@example.com');
  const oldCode = await requestCode('dan@example.com');
  const change = { ...CARL, email: 'dan@example.com', new_email: CARL.email };
  await dan.post('/user/change-email', change);
  expect((await visitor.request('POST', '/user/login/2fa', { ...CARL, code: oldCode })).status).toBe(401);

  const impostor = new TestDevice(service.origin, (await visitor.post('/user/login', CARL)).auth_token);
  await anna.post('/me/spaces/members/invite', { spaceId: 'team', email: CARL.email, boardId: 'private' });
  await impostor.pull();
  expect([...impostor.all('space'), ...impostor.all('board')]).toEqual([]);

  const carl = new TestDevice(service.origin, (await signInWithCode()).auth_token);
  await carl.pull();
  expect(carl.get('space', 'team')?.spacePermissions).toContain('invite_member');
  expect(carl.get('card', 'paint')).toMatchObject({ owners: [carl.userId] });
  expect(carl.all('board').map(({ id }) => id)).toEqual(['plan', 'private', 'salaries']);
  expect(carl.get('board', 'plan')?.members).not.toHaveProperty([CARL.email]);
  const { body: automations } = await carl.request('GET', '/me/boards/automations?boardId=plan');
  expect(automations).toMatchObject([{ isBroken: false }]);
});

test('a new member finds earlier mentions and assignments, but none from boards that they may not see', async () => {
  const mention = (device: TestDevice, card: string) =>
    device.post(`/me/updates/card/${card}/comment`, {
      content: [{ type: 'user', id: CARL.email, text: 'Carl' }],
    });
  const { device: eve } = await signUp('eve@example.com');
  await anna.post('/me/spaces/members/invite', {
    spaceId: 'team',
    email: 'eve@example.com',
    boardId: 'plan',
  });
  await mention(eve, 'paint');
  for (const card of ['paint', 'raise', 'move']) await mention(anna, card);

  const members = [{ memberPuid: CARL.email }];
  await anna.post('/me/boards/members/remove', { boardId: 'salaries', members });
  await anna.post('/me/cards/move', { cardIds: ['move'], targetSectionId: 'private' });
  expect((await eve.request('DELETE', '/user', { ...CARL, email: 'eve@example.com' })).status).toBe(200);

  const carl = await TestDevice.signIn(service.origin, CARL.email);
  const { data } = (await carl.request('GET', '/me/updates/user_updates')).body;
  const texts = data.map(({ text }: { text: { text: string }[] }) => text.map((item) => item.text).join(''));
  expect(texts).toEqual(['anna mentioned you on Paint', 'anna assigned you to Paint']);
  expect(carl.get('user', carl.userId)).toMatchObject({ hasUnreadNotifications: true });
  expect(carl.get('card', 'paint')).toMatchObject({ hasUnreadActivity: true, unreadChatMentionCount: 2 });
});
