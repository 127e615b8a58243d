/*
 * Checks that entries made offline or left unfinished outlive a restart of the application. The
 * test fills a board through the test account's device, then starts the application behind a proxy
 * that can cut it off from the service. It leaves an incomplete address, a renamed field and a
 * half-typed field name, stops the application, and starts it again on the same data folder. The
 * second run has to show or send what the first one left.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { TcpProxy } from '../sync/processes/TcpProxy';
import { button, card } from './boardSteps';
import { waitForOffline } from './mirror';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

const emailField = (page: Page) => page.getByRole('textbox', { name: 'Potter', exact: true });

async function openFieldSettings(page: Page): Promise<void> {
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, 'Custom fields').click();
}

test('what can be saved only later is still there after Velmo has quit', async () => {
  const account = await createTestAccount();
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'studio', spaceId: 'team', name: 'Studio', members: [] });
  const field = { boardId: 'studio', creationDate: 1, position: '8000' };
  await device.post('/me/custom_fields/save', { ...field, id: 'potter', name: 'Potter', type: 'EMAIL' });
  await device.post('/me/custom_fields/save', { ...field, id: 'cone', name: 'Cone', type: 'NUMBER' });
  await device.push({
    section: [{ id: 'open', boardId: 'studio', name: 'Open', position: '8000' }],
    card: [{ id: 'glaze', sectionId: 'open', name: 'Glaze', position: '8000' }],
  });
  // Only the application goes through the proxy. The device connected before it existed, so it
  // still reaches the service while the proxy is down.
  const proxy = await TcpProxy.start(account.service.origin);
  onTestFinished(() => proxy.close());
  const environment = { VELMO_SERVICE_URL: proxy.origin };
  // Both starts use this object, so the second one finds the data folder that the first one
  // filled.
  const options = { account, environment, dataFolder: createDataFolder() };

  let application = await startApplication(options);
  let { page } = application;
  await page.getByRole('link', { name: 'Studio' }).click();
  await card(page, 'Glaze').click();
  await emailField(page).fill('bo@');
  await page.keyboard.press('Enter');
  await page.keyboard.press('Escape');
  await page.locator('.CardEditPane').waitFor({ state: 'detached' });

  proxy.setState('down');
  await waitForOffline(page);
  await openFieldSettings(page);
  await page.getByRole('listitem', { name: 'Cone' }).getByRole('textbox').fill('Heat');
  await page.keyboard.press('Enter');
  // Stopping before the page shows the new name could lose the rename for a reason that this test
  // isn't about.
  await page.getByText('Heat: ').waitFor();
  await button(page, 'Add a custom field').click();
  await button(page, 'Rating').click();
  // No Enter follows, so this name is still a draft when the application stops.
  await page.keyboard.type('Beauty');
  await application.stop();

  proxy.setState('up');
  application = await startApplication(options);
  page = application.page;
  await page.getByRole('link', { name: 'Studio' }).click();
  await openFieldSettings(page);
  // The application sends the rename on its own after the start, so the device pulls again on each
  // attempt.
  await expect
    .poll(async () => {
      await device.pull();
      return device.get('customField', 'cone')?.name;
    })
    .toBe('Heat');
  await button(page, 'Add a custom field').click();
  await expect
    .poll(() => page.getByRole('textbox', { name: 'Field name' }).last().inputValue())
    .toBe('Beauty');
  for (const _ of [1, 2]) await page.keyboard.press('Escape');
  await card(page, 'Glaze').click();
  await expect.poll(() => emailField(page).inputValue()).toBe('bo@');
});
