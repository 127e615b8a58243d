/*
 * Tests over HTTP how people get into a workspace, by e-mail invitation or by link, with a limit
 * of three members. The tests share one service, but each starts from a reset state in which Anna
 * has just created the workspace `team`, leaving two free places. Outcomes are read from
 * responses, from the collected mails and from the records that a device has pulled.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Mail } from '../mail/Mailbox';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';
import { membersOf } from './members';

/**
 * Contains markup, so that the page test can tell whether the name is escaped.
 */
const NAME = '<b>Team</b>';

let service: RunningService;
let anna: TestDevice;
let mails: Mail[];

beforeAll(async () => {
  service = await startService({
    hasTestControls: true,
    settings: { maxMembers: 3 },
    // Looks up `mails` when a mail arrives, so it fills the new array that `beforeEach` assigns
    // for each test.
    onMail: (mail) => mails.push(mail),
  });
});
afterAll(() => service.close());

beforeEach(async () => {
  mails = [];
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: NAME });
});

const requestLink = (device: TestDevice) => device.request('GET', '/me/spaces/invite_url?spaceId=team');
const getLink = async (): Promise<string> => (await requestLink(anna)).body.url;
/**
 * Sends the address form-encoded, as the page's own form does; the token stays in the link's
 * query.
 */
const join = (link: string, email: string) =>
  fetch(link, { method: 'POST', body: new URLSearchParams({ email }) });
const invite = (emails: string[], permission = 'MEMBER') =>
  anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: emails.map((memberEmail) => ({ memberEmail, permission })),
  });

async function listMembers(): Promise<string[]> {
  await anna.pull();
  return Object.values(membersOf(anna.get('space', 'team') ?? {})).map(({ email }) => email);
}

test.each([
  ['by e-mail', true],
  ['by e-mail', false],
  ['by link', true],
  ['by link', false],
])('a person who is invited %s receives the workspace (has an account: %s)', async (way, hasAccount) => {
  const signIn = () => TestDevice.signIn(service.origin, 'bob@example.com');
  if (hasAccount) await signIn();
  if (way === 'by link') await join(await getLink(), 'Bob@example.com');
  else await invite(['Bob@example.com']);
  // Comparing the whole array also proves that exactly one mail was sent. The hint about creating
  // an account appears only if there is none yet.
  expect(mails.map(({ text }) => text.includes('create a Velmo account'))).toEqual([!hasAccount]);
  // Without an earlier account, this sign-in creates it, and the membership stored under the
  // e-mail address has to appear under the new user ID. The different capitalisation must not
  // matter.
  const bob = await signIn();
  await bob.pull();
  expect(bob.get('user', bob.userId)?.currentUserSpaces).toEqual(['team']);
  expect(membersOf(bob.get('space', 'team') ?? {})[bob.userId]?.permissionLevel).toBe('MEMBER');
});

test('the link stays the same, and its page escapes the name of the workspace', async () => {
  const link = await getLink();
  expect(await getLink()).toBe(link);
  expect(await (await fetch(link)).text()).toContain('&lt;b&gt;Team');
});

test('a guest can neither get the link nor use it to become a member', async () => {
  const bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await invite(['bob@example.com'], 'GUEST');
  expect((await requestLink(bob)).status).toBe(403);
  // Bob already belongs to the workspace, so the link must leave his guest level as it is.
  await join(await getLink(), 'bob@example.com');
  await bob.pull();
  expect(bob.get('space', 'team')?.spacePermissions).toEqual([]);
});

test('a wrong token, an invalid address and a full workspace admit nobody', async () => {
  const link = await getLink();
  // The workspace's ID is no substitute for the token.
  expect((await join(link.replace(/token=.*/, 'token=team'), 'bob@example.com')).status).toBe(404);
  expect((await join(link, 'bob')).status).toBe(400);
  // With Anna, these two fill all three places.
  await invite(['cleo@example.com', 'dan@example.com']);
  expect((await join(link, 'bob@example.com')).status).toBe(403);
  expect(await listMembers()).toEqual(['anna@example.com', 'cleo@example.com', 'dan@example.com']);
});

test("a deleted workspace's link doesn't lead into a new workspace with the same ID", async () => {
  const link = await getLink();
  await anna.post('/me/spaces/delete', { spaceId: 'team' });
  await anna.post('/me/spaces/create', { id: 'team', name: 'Another team' });
  // The new workspace has the old ID, but the token was deleted along with the first workspace.
  expect((await join(link, 'bob@example.com')).status).toBe(404);
});

test('two spellings of one address count as one member and get one e-mail', async () => {
  // Counts as two new members, which with Anna makes exactly three. Counting both spellings of
  // Bob's address would make four and be refused.
  await invite(['bob@example.com', 'Bob@example.com', 'cleo@example.com']);
  expect(mails.map(({ to }) => to)).toEqual(['bob@example.com', 'cleo@example.com']);
});
