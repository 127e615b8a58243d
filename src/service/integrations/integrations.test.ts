import { afterAll, expect, test } from 'vitest';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

/** Opens the provider's page as the user's browser does, and returns the status of the last page. */
async function authorize(device: TestDevice, path: string): Promise<{ taskId: string; status: number }> {
  const { task_id: taskId } = await device.post('/me/integrations/auth_init');
  return { taskId, status: (await fetch(service.origin + path.replace('STATE', taskId))).status };
}

const getProviders = async (device: TestDevice) =>
  (await device.request('GET', '/me/suggestion_providers')).body;

test('connects a provider for the user who began to, once, and suggests its tasks when switched on', async () => {
  const anna = await TestDevice.signIn(service.origin);
  const ben = await TestDevice.signIn(service.origin, 'ben@example.com');
  const returnUrl = encodeURIComponent('https://api.example.com/auth/redirect/trello?state=STATE');
  const { taskId, status } = await authorize(anna, `/outside/trello/1/authorize?return_url=${returnUrl}`);
  expect(status).toBe(200);
  const path = `/me/background_tasks/${taskId}`;
  expect((await anna.request('GET', path)).body).toEqual({ status: 0 });
  expect((await ben.request('GET', path)).status).toBe(404);
  expect(await getProviders(anna)).toEqual({ trello: { isSuggestionEnabled: false } });
  expect((await fetch(`${service.origin}/auth/redirect/asana?state=${taskId}`)).status).toBe(400);

  const getSuggestions = async () =>
    (await anna.request('GET', '/me/my_day/external_suggestions?language=en')).body;
  expect(await getSuggestions()).toEqual([]);
  await anna.post('/me/suggestion_providers/toggle', { provider: 'trello', enabled: true });
  expect(await getSuggestions()).toMatchObject([{ objectInfo: { name: 'Sample task from Trello' } }]);
  // Signing in again, for an import, keeps the switch.
  await authorize(anna, '/outside/trello/1/authorize?state=STATE');
  expect(await getProviders(anna)).toEqual({ trello: { isSuggestionEnabled: true } });
  expect(await getProviders(ben)).toEqual({});
});

test('a refused sign-in fails and connects nothing', async () => {
  const anna = await TestDevice.signIn(service.origin, 'refused@example.com');
  const { taskId } = await authorize(anna, '/auth/redirect/jira?state=STATE&error=access_denied');
  expect((await anna.request('GET', `/me/background_tasks/${taskId}`)).body).toEqual({ status: 1 });
  expect(await getProviders(anna)).toEqual({});
});

test('an import needs a connection and the permission, runs once at a time and creates a board', async () => {
  const anna = await TestDevice.signIn(service.origin, 'import@example.com');
  const ben = await TestDevice.signIn(service.origin, 'member@example.com');
  await anna.post('/me/spaces/create', { id: 'studio', name: 'Studio' });
  await anna.post('/me/spaces/members/add', {
    spaceId: 'studio',
    members: [{ memberEmail: 'member@example.com', permission: 'MEMBER' }],
  });
  const start = (device: TestDevice) =>
    device.request('POST', '/me/integrations/import', { provider: 'asana', spaceId: 'studio' });
  expect((await start(anna)).status).toBe(400);
  for (const device of [anna, ben]) await authorize(device, '/outside/asana/-/oauth_authorize?state=STATE');
  expect((await start(ben)).status).toBe(403);

  const job = (await start(anna)).body;
  expect((await start(anna)).status).toBe(409);
  const running = { task_id: job.task_id, provider: 'asana' };
  expect((await anna.request('GET', '/me/integrations/import')).body).toEqual(running);
  const readResult = async () => (await anna.request('GET', `/me/background_tasks/${job.task_id}`)).body;
  await expect.poll(readResult).toEqual({ status: 0 });
  expect((await anna.request('GET', '/me/integrations/import')).body).toEqual({});
  await anna.pull();
  expect(anna.all('board')).toMatchObject([{ name: 'Sample import from Asana' }]);
});

test('the link from the desktop connects Zoom for the user who began to', async () => {
  const anna = await TestDevice.signIn(service.origin, 'zoom@example.com');
  const path = '/web/ul?action=openintegrations&integration=zoom&state=STATE';
  expect((await authorize(anna, path)).status).toBe(200);
  expect((await fetch(service.origin + path)).status).toBe(400);
  expect((await anna.request('GET', '/me/meeting_providers')).body).toMatchObject([{ provider: 'zoom' }]);
});
