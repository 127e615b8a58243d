/*
 * Connects outside services through the settings menu and checks the result in the page, at the
 * service or after a restart. Steps that belong in the system's browser are played by the test: it
 * takes the address that the application wanted to open and fetches it itself. The second test
 * makes the support chat fail once, to show that a failure is reported and doesn't prevent a later
 * try.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import { chooseInSettings, waitForFocus } from './userSteps';

const menu = (page: Page) => page.getByRole('dialog', { name: 'Settings' });

test('connects WhatsApp, Zoom and a task service, which suggests tasks and imports a board', async () => {
  const account = await createTestAccount();
  const { device, service } = account;
  await device.post('/me/spaces/create', { id: 'studio', name: 'Studio' });
  const dataFolder = createDataFolder();
  const { page, desktop, stop } = await startApplication({ account, dataFolder });

  /** Opens the last address that the application has handed to the system's browser. */
  const finishInBrowser = async (part: string) => {
    // The last match counts, since addresses of earlier steps stay in the list. Until the
    // application has handed one over the result is undefined, which the poll below treats as a
    // reason to try again.
    const findUrl = async () => (await desktop.getState()).openedUrls.findLast((url) => url.includes(part));
    await expect.poll(findUrl).toContain(service.origin);
    const response = await fetch((await findUrl()) ?? '');
    expect(await response.text()).toContain('You can close this window');
  };

  await chooseInSettings(page, 'Integrations', 'WhatsApp');
  await menu(page).getByRole('textbox', { name: 'Phone number' }).fill('(201) 555-0123');
  await page.keyboard.press('Enter');
  const code = menu(page).getByRole('textbox', { name: 'Verification code' });
  // A wrong code comes first, to show that the error leaves the field usable for the right one.
  await code.fill('000000');
  await page.keyboard.press('Enter');
  await menu(page).getByText('The input seems to be invalid').waitFor();
  // The number was typed in its national form, but the message is looked up under the
  // international one. The plus sign has to be encoded, because a bare one in a query is read as a
  // space.
  const { body: mails } = await device.request(
    'GET',
    `/__test/mail?to=${encodeURIComponent('+12015550123')}`,
  );
  await code.fill(mails.at(-1).code);
  await page.keyboard.press('Enter');
  await menu(page).getByRole('switch', { name: 'For workspaces' }).click();
  await menu(page).getByRole('switch', { name: 'Board updates' }).waitFor();
  await page.keyboard.press('Escape');

  await chooseInSettings(page, 'Integrations', 'Zoom', 'Connect');
  await finishInBrowser('integration=zoom');
  // Fetching the address moved no window focus, so this event stands in for the user's return from
  // the browser.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await menu(page).getByRole('button', { name: 'Disconnect' }).waitFor();
  await page.keyboard.press('Escape');

  await chooseInSettings(page, 'My Day', 'External Suggestions');
  const trello = menu(page).getByRole('switch', { name: 'Trello' });
  await trello.click();
  await finishInBrowser('trello');
  // The setting is read from the service, so a switch that changed only in the page would not
  // pass.
  await expect
    .poll(async () => (await device.request('GET', '/me/suggestion_providers')).body)
    .toEqual({ trello: { isSuggestionEnabled: true } });
  await page.keyboard.press('Escape');

  await chooseInSettings(page, 'Import to Velmo', 'Asana');
  await finishInBrowser('asana');
  await page.getByRole('link', { name: 'Sample import from Asana' }).waitFor();
  await page.getByText('Import successful').waitFor();

  await stop();
  // The same account and data folder make this a restart of the same device. The switch is then
  // read from a new page, which has nothing left in memory from the first.
  const { page: restarted } = await startApplication({ account, dataFolder });
  await chooseInSettings(restarted, 'Integrations', 'WhatsApp');
  await expect
    .poll(() => menu(restarted).getByRole('switch', { name: 'For workspaces' }).isChecked())
    .toBe(true);
});

test('a support chat whose script fails to load says so, and opens at the next try', async () => {
  const account = await createTestAccount();
  const { page } = await startApplication({ account });
  // The fault covers a single request and must be in place before the first click. That click gets
  // the 500 response, and the next attempt goes through.
  await account.device.post('/__test/faults', {
    path: '/outside/intercom/widget/00000000',
    times: 1,
    status: 500,
  });
  // The settings menu, which may still be fading out, has buttons with similar names.
  const opener = page.locator('[aria-label="Support"]');
  await opener.click();
  const error = page.getByText('The support chat can’t be loaded');
  await error.waitFor();
  await chooseInSettings(page, 'Support', 'Contact support');
  const chat = page.getByRole('region', { name: 'Sample support chat' });
  await chat.waitFor();
  // The old error has to disappear once the chat is open, not stay beside it.
  await error.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await chat.waitFor({ state: 'detached' });

  await opener.click();
  await chat.waitFor();
  await page.keyboard.press('Escape');
  // This time the chat was opened with the button itself, so closing it must return the focus
  // there.
  await waitForFocus(page, '[aria-label="Support"]');
});
