/*
 * Checks the AI routes over HTTP against one service that the tests share. Each test starts with a
 * new sign-in and the space `team`, which the requests about boards refer to. The expected texts
 * and counts come from the sample topics, so a description has to contain a word that selects a
 * topic.
 */
import { beforeEach, expect, test } from 'vitest';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();
let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
});

const language = 'en';

test('suggests at most five items that do not exist yet, and none for an unknown topic', async () => {
  const suggest = async (title: string, existingItems: string[]): Promise<string[]> =>
    (await anna.post('/me/ai/subtasks', { language, title, existingItems })).suggestions;
  const first = await suggest('Summer TRIP to Oslo', []);
  expect(first).toHaveLength(5);
  // The first five suggestions go back in capitals and with spaces around them, so they are left
  // out only if both are ignored. Ten distinct items in the end mean that the second five repeat
  // none of the first.
  const second = await suggest(
    'Summer trip',
    first.map((item) => ` ${item.toUpperCase()} `),
  );
  expect(new Set([...first, ...second]).size).toBe(10);
  // Topics are found by whole words, so a word that merely starts with "trip" finds none.
  expect(await suggest('Trippy music', [])).toEqual([]);
});

// The first row names an organization of the sample topic, which brings its cards. The others are
// split at commas: `Anna, , Bob ` leaves two names.
test.each([
  ['By kind of task', ['Bookings', 'Money and papers', 'Things to do'], 10],
  ['Anna, , Bob ', ['Anna', 'Bob'], 0],
  [' , ', [], 0],
])('plans a board organized as "%s"', async (organization, names, cardCount) => {
  const body = { language, spaceId: 'team', description: 'Our trip', organization };
  const { sections } = await anna.post('/me/ai/board_plan', body);
  expect(sections.map((section: { name: string }) => section.name)).toEqual(names);
  expect(sections.flatMap((section: { cards: string[] }) => section.cards)).toHaveLength(cardCount);
});

test('refuses workspaces that the caller is not in or whose admin has turned the AI features off', async () => {
  const body = { language, spaceId: 'team', description: 'Our trip' };
  const statusFor = async (device: TestDevice) =>
    (await device.request('POST', '/me/ai/board_organizations', body)).status;
  expect(await statusFor(anna)).toBe(200);
  expect(await statusFor(await TestDevice.signIn(service.origin, 'eve@example.com'))).toBe(403);
  await anna.post('/me/spaces/toggle_ai_features', { spaceId: 'team', aiFeaturesEnabled: false });
  expect(await statusFor(anna)).toBe(403);
});

test('accepts up to 30 seconds of 16 kHz audio', async () => {
  const statusFor = async (values: object) => {
    const body = { language, mimeType: 'audio/pcm;rate=16000', chunks: ['AAAA'], timezone: 'UTC', ...values };
    return (await anna.request('POST', '/me/ai/voice', body)).status;
  };
  expect(await statusFor({})).toBe(200);
  expect(await statusFor({ chunks: [] })).toBe(400);
  expect(await statusFor({ mimeType: 'audio/mp3' })).toBe(400);
  // Each chunk is one second long, so 31 of them make 992,000 bytes against a limit of 960,000.
  expect(await statusFor({ chunks: Array(31).fill(Buffer.alloc(32_000).toString('base64')) })).toBe(400);
});
