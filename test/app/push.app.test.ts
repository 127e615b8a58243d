/*
 * Lets one user mention another in a card comment and follows the push to the second user's
 * desktop application. The order matters: the board is shared first, the application registers its
 * push token, the window closes, and just then do the comments go out. One mention travels over
 * the first channel, the next after the service has closed it. A click on a notification must then
 * bring the window back and hand the page a deep link.
 */
import { expect, test } from 'vitest';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createTestAccount, startApplication } from './startApplication';

test('a mention arrives once while the window is closed, also after the channel was cut', async () => {
  const account = await createTestAccount();
  const anna = account.device;
  const bob = await TestDevice.signIn(account.service.origin, 'bob@example.com');
  await bob.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await bob.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: account.email, permission: 'MEMBER' }],
  });
  const members = [{ memberPuid: anna.userId, permission: 'MEMBER' }];
  await bob.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', members });
  await bob.push({
    section: [{ id: 'open', boardId: 'plan', name: 'Open', position: '8000' }],
    card: [{ id: 'launch', sectionId: 'open', name: 'Launch', position: '8000' }],
  });
  const mention = (text: string) =>
    bob.post('/me/updates/card/launch/comment', {
      content: [
        { type: 'user', id: anna.userId, text: '@anna' },
        { type: 'text', text },
      ],
    });

  const { page, desktop } = await startApplication({ account });
  // The token list is empty until the application has registered, and a mention sent earlier would
  // have no device to reach.
  await expect.poll(async () => (await anna.request('GET', '/me')).body.webConfig?.fcmTokens).toHaveLength(1);
  // `links` becomes a global of the page, read again after the click. The final 0 makes the
  // expression return a plain number instead of the result of `onAction`.
  await page.evaluate(
    'links = []; VelmoDesktopBridge.deepLinks.onAction((link) => links.push(Object.fromEntries(link))); 0',
  );
  await desktop.closeWindow(DesktopConfig.DESKTOP_URI);
  const readBodies = async () => (await desktop.getState()).notifications.map(({ body }) => body);

  await mention(' ready?');
  await expect.poll(readBodies).toEqual(['@anna ready?']);
  await anna.post('/__test/push/channel', { close: true });
  await mention(' go!');
  // The whole list is compared, so a first mention that is delivered again after the reconnect
  // would fail here too.
  await expect.poll(readBodies).toEqual(['@anna ready?', '@anna go!']);

  await desktop.clickNotification('bob mentioned you on Launch');
  await expect.poll(() => page.evaluate('links')).toEqual([{ action: 'opencardactivity', cardid: 'launch' }]);
  await expect.poll(async () => (await desktop.getState()).windows[0]?.isVisible).toBe(true);
});
