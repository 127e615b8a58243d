import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type RunningService, startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

let service: RunningService;
let anna: TestDevice;

beforeAll(async () => {
  service = await startService({ hasTestControls: true });
});
afterAll(() => service.close());

beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({
    section: [
      { id: 'open', boardId: 'plan', name: 'Open' },
      { id: 'done', boardId: 'plan', name: 'Done' },
    ],
    tag: [{ id: 'red', boardId: 'plan', name: 'Red' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint' }],
  });
});

const save = (automationId: string, trigger: object, ...actions: object[]) =>
  anna.post('/me/boards/automations/save', { boardId: 'plan', automationId, trigger, actions });

const whenMovedTo = (sectionId: string) => ({
  type: 'card_moved_sections',
  filterConfig: { sectionId: [sectionId] },
});

test('runs an automation, and lists it with fallback names after a referenced tag is deleted', async () => {
  await save(
    'a1',
    { type: 'card_checked', filterConfig: {} },
    { type: 'move_section', sectionId: 'done' },
    { type: 'add_tags', tags: ['red'] },
  );

  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  expect(anna.get('card', 'paint')).toMatchObject({ sectionId: 'done', tags: ['red'] });

  await anna.post('/me/tags/delete', { tagId: 'red' });
  expect((await anna.request('GET', '/me/boards/automations?boardId=plan')).body).toMatchObject([
    {
      id: 'a1',
      isBroken: true,
      publicUserId: anna.userId,
      type: 'card_checked',
      handlerConfig: {
        actions: [
          { type: 'move_section', sectionId: { id: 'done', fallback: 'Done' } },
          { type: 'add_tags', tags: [{ id: 'red', fallback: 'Red' }] },
        ],
      },
    },
  ]);
});

test('two automations that trigger each other do not loop forever', async () => {
  await save('a1', whenMovedTo('done'), { type: 'move_section', sectionId: 'open' });
  await save('a2', whenMovedTo('open'), { type: 'move_section', sectionId: 'done' });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  expect(anna.get('card', 'paint')).toMatchObject({ sectionId: 'open' });
});
