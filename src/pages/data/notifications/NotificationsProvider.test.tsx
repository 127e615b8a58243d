/*
 * Renders the provider against a fake desktop and checks what mounting it causes: which token list
 * is sent to the service, and whether an earlier mute is lifted. The desktop must be prepared
 * before `renderProvider`, because the provider's effects run on mount.
 */
import { act, render, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../test/pages/FakeDesktop';
import { DesktopNotificationsManagerPrerender } from '../../../bridge/DesktopNotificationsManagerPrerender';
import { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { NotificationsProvider } from './NotificationsProvider';

async function renderProvider(desktop: FakeDesktop): Promise<void> {
  const wrapper = await createPageWrapper(desktop);
  const manager = DesktopNotificationsManagerPrerender.create(desktop);
  await act(async () => render(<NotificationsProvider manager={manager} />, { wrapper }));
}

// The first row loses its empty token and gains 'mine'. In the second, five tokens and 'mine' make
// six, so the oldest, 'a', falls out. The third already contains 'mine', so nothing is sent.
test.each([
  [['a', '', 'b'], [['a', 'b', 'mine']]],
  [['a', 'b', 'c', 'd', 'e'], [['b', 'c', 'd', 'e', 'mine']]],
  [['mine', 'a'], []],
])('with the stored tokens %j, this device saves %j', async (fcmTokens, saved) => {
  const desktop = new FakeDesktop();
  desktop.pushToken = 'mine';
  desktop.signIn({ webConfig: UserSettingsRecord.create({ fcmTokens }) });
  await renderProvider(desktop);
  // `toMatchObject` tolerates further properties in the sent details, but the number of messages
  // must be equal.
  const expected = saved.map((tokens) => ['updateUserDetails', { webConfig: { fcmTokens: tokens } }]);
  await waitFor(() =>
    expect(desktop.sent.filter(([name]) => name === 'updateUserDetails')).toMatchObject(expected),
  );
});

test("the previous user's choice doesn't keep the next user muted", async () => {
  const desktop = new FakeDesktop();
  desktop.isMuted = true;
  desktop.signIn();
  await renderProvider(desktop);
  expect(desktop.isMuted).toBe(false);
});
