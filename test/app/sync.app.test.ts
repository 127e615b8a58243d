/*
 * Tests how edits travel between windows, devices and the service, and what happens to them when
 * the connection fails. The outages are made in different ways: the service is stopped, a proxy
 * refuses or swallows the traffic, or the service answers with an error. In most tests the edits
 * are made in the real windows and seen in another one, and the account's test device reads what
 * the service has stored. Where an outage matters, the test first waits until the application has
 * noticed it.
 */
import type { Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import { UserSettingsTheme } from '../../src/model/enums/UserSettingsTheme';
import { startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { TcpProxy } from '../sync/processes/TcpProxy';
import { findMainProcessId, openSecondWindow, renameTask, waitForOffline, waitForTitle } from './mirror';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import { TestAccount } from './TestAccount';
import { chooseInSettings } from './userSteps';

/**
 * The fixed id 'task' lets the tests rename this task without looking it up.
 */
async function createAccountWithTask(): Promise<TestAccount> {
  const account = await createTestAccount();
  const categoryId = account.device.all('category')[0]?.id;
  await account.device.push({ task: [{ id: 'task', categoryId, title: 'Buy milk' }] });
  return account;
}

/**
 * A title can be in more than one place, and `first()` keeps the wait from failing on several
 * matches.
 */
const waitForText = (page: Page, text: string) => page.getByRole('main').getByText(text).first().waitFor();

test('edits sync between two devices and between two windows of one device', async () => {
  const account = await createAccountWithTask();
  const [laptop, desktop] = await Promise.all([startApplication({ account }), startApplication({ account })]);
  await Promise.all([laptop, desktop].map(({ page }) => waitForText(page, 'Buy milk')));
  // The second window belongs to the laptop's process, so its edit has to reach both a window
  // beside it and another device.
  const second = await openSecondWindow(laptop);

  await renameTask(second, 'task', 'Buy oat milk');
  await waitForText(laptop.page, 'Buy oat milk');
  await waitForText(desktop.page, 'Buy oat milk');

  await renameTask(desktop.page, 'task', 'Buy two litres');
  await waitForText(laptop.page, 'Buy two litres');
  await waitForTitle(second, 'task', 'Buy two litres');
});

test('edits made on two devices while the service is stopped meet without a click once it is back', async () => {
  // The same options start the service twice, and the shared data folder lets the second one know
  // the account and its tasks.
  const options = { dataFolder: createDataFolder(), hasTestControls: true };
  let service = await startService(options);
  // The callback reads the variable when it runs, so it closes the service that was started last.
  onTestFinished(() => service.close());
  const account = new TestAccount(service, 'anna@example.com', await TestDevice.signIn(service.origin));
  await account.device.request('PUT', '/me', { webConfig: { defaultViewLastViewed: 'allmytasks' } });
  const categoryId = account.device.all('category')[0]?.id;
  await account.device.push({
    task: ['milk', 'bread'].map((id) => ({ id, categoryId, title: `Buy ${id}` })),
  });
  const devices = await Promise.all([startApplication({ account }), startApplication({ account })]);
  const [laptop, desktop] = [devices[0].page, devices[1].page];
  await Promise.all([laptop, desktop].map((page) => waitForText(page, 'Buy milk')));

  await service.close();
  await chooseInSettings(laptop, 'Theme', 'Dark');
  // Each device renames a different task, so both edits can survive and neither has to win over
  // the other.
  await renameTask(laptop, 'milk', 'Buy oat milk');
  await renameTask(desktop, 'bread', 'Buy rye bread');
  // Both devices must have noticed the outage, or the restart could be too quick to test anything.
  await Promise.all([laptop, desktop].map(waitForOffline));
  service = await startService(options);

  // Nothing is clicked from here on, so the devices have to reconnect by themselves.
  await waitForText(desktop, 'Buy oat milk');
  await waitForText(laptop, 'Buy rye bread');
  await desktop.locator('html.u-velmo-dark-theme').waitFor();
});

test.each([
  ['refuses all connections', 'down'],
  ['loses all messages', 'silent'],
] as const)('a start in a network that %s shows the tasks soon after the outage', async (_, state) => {
  const account = await createAccountWithTask();
  const proxy = await TcpProxy.start(account.service.origin);
  onTestFinished(() => proxy.close());
  proxy.setState(state);
  // The application is sent to the proxy, while the account's test device still talks to the
  // service directly.
  const { page } = await startApplication({ account, environment: { VELMO_SERVICE_URL: proxy.origin } });
  await page.getByRole('heading', { name: 'Hey, you’re offline' }).waitFor();
  // A failed ping shows that the application is already retrying. Only then does the network come
  // back, so the test covers the recovery and not a lucky first request.
  await page.waitForEvent('requestfailed', (request) => request.url().endsWith('/ping'));
  proxy.setState('up');
  await waitForText(page, 'Buy milk');
});

test('a start to which the service responds with 503 says so, and shows the tasks once that is over', async () => {
  const account = await createAccountWithTask();
  // After the second failure the message stays for ten seconds, so a slow test doesn't miss it.
  await account.device.post('/__test/faults', { path: '/me', method: 'GET', status: 503, times: 2 });
  const { page } = await startApplication({ account });
  await page.getByText('Our service has a problem').waitFor();
  await waitForText(page, 'Buy milk');
});

test('a theme chosen on one device reaches another and survives a change of view there', async () => {
  const account = await createAccountWithTask();
  const [laptop, desktop] = await Promise.all([startApplication({ account }), startApplication({ account })]);
  await Promise.all([laptop, desktop].map(({ page }) => waitForText(page, 'Buy milk')));

  await chooseInSettings(laptop.page, 'Theme', 'Dark');
  await desktop.page.locator('html.u-velmo-dark-theme').waitFor();
  // Changing the view also writes to `webConfig`. A device that sent its older copy would reset
  // the theme, so both values are checked together below.
  await desktop.page.getByRole('link', { name: 'Next 7 days' }).click();

  await expect
    .poll(async () => (await account.device.request('GET', '/me')).body.webConfig)
    .toMatchObject({ theme: UserSettingsTheme.DARK, defaultViewLastViewed: 'next7days' });
});

// Windows has neither SIGTERM nor pgrep.
test.skipIf(process.platform === 'win32')(
  'an offline edit survives quitting or being killed, and is pushed exactly once',
  async () => {
    const account = await createAccountWithTask();
    const proxy = await TcpProxy.start(account.service.origin);
    onTestFinished(() => proxy.close());
    // Each launch in this test uses the same folder, which is where an edit must be kept while no
    // process is running.
    const device = {
      account,
      dataFolder: createDataFolder(),
      environment: { VELMO_SERVICE_URL: proxy.origin },
    };
    let pushesBefore = 0;
    // Reads the titles of all tasks that were pushed to the service, in order, without the first
    // `pushesBefore`.
    const readPushedTitles = async () => {
      const { body } = await account.device.request('GET', '/__test/requests?path=/sync');
      const requests: { body: { models: { task: { items: { title: string }[] } } } }[] = body;
      return requests
        .flatMap(({ body }) => body.models.task.items.map(({ title }) => title))
        .slice(pushesBefore);
    };
    // This count has to be taken while `pushesBefore` is still 0. If one title is logged by now,
    // it becomes 1, and later reads start with the second title.
    pushesBefore = (await readPushedTitles()).length;
    let application = await startApplication(device);
    await waitForText(application.page, 'Buy milk');

    const shutdowns = [
      ['Before quitting', 'SIGTERM'],
      ['Before the kill', 'SIGKILL'],
    ] as const;
    // A process can react to SIGTERM and save its work, but not to SIGKILL. The second round
    // therefore passes only if the edit was stored before the signal.
    for (const [title, signal] of shutdowns) {
      // The network goes down before the edit, so the edit can't reach the service until the next
      // launch.
      proxy.setState('down');
      await renameTask(application.page, 'task', title);
      process.kill(findMainProcessId(application), signal);
      await application.stop();
      proxy.setState('up');
      application = await startApplication(device);

      // The window must show the edit from its own folder or after syncing, and the poll below
      // then waits for the service to have it.
      await waitForText(application.page, title);
      const readTitle = async () => (await account.device.pull()).models.task.items[0]?.title;
      await expect.poll(readTitle).toBe(title);
    }

    // A lost edit would be missing from this list, and one pushed again after the restart would be
    // in it twice.
    expect(await readPushedTitles()).toEqual(['Before quitting', 'Before the kill']);
  },
);
