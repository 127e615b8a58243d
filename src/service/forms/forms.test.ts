import { expect, test } from 'vitest';
import { FormStatus } from '../kinds/enums';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

test('serves a form only after it is published or as a preview, and escapes its text', async () => {
  const service = await startService({ hasTestControls: true });
  const anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  const form = {
    id: 'form',
    boardId: 'plan',
    name: 'Order <b>',
    status: FormStatus.DRAFT,
    config: {
      nameField: { id: 'n', alias: 'What?' },
      layout: [{ id: 'd', field: 'dueDate', alias: 'When?', required: true }],
    },
  };
  const read = (query: string) => fetch(`${service.origin}/forms/?id=form${query}`);

  expect(await anna.post('/me/boards/forms/save', form)).toMatchObject(form);
  expect((await read('')).status).toBe(404);
  expect((await read('&preview=1')).status).toBe(200);
  expect(
    await anna.post('/me/boards/forms/toggle_publish', { formId: 'form', isActive: false }),
  ).toMatchObject({ status: FormStatus.PUBLISHED });

  const page = await read('');
  expect(page.status).toBe(200);
  expect(await page.text()).toMatch(/<h1>Order &lt;b&gt;<\/h1>[\s\S]*When\? \*/);
  await service.close();
});
