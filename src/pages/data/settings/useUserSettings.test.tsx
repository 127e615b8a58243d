/*
 * Runs `useUserSettings` against a fake desktop. One test changes the user's details from outside
 * and checks what the hook returns; the other calls the setter and checks both the hook's result
 * and the commands that reached the desktop. Object identity is checked along with the values,
 * because components rely on it to avoid renders.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../test/pages/FakeDesktop';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';
import { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';
import { UserSettingsRecord } from '../../../model/records/UserSettingsRecord';
import { USE_USER_SETTINGS_NOTIFICATIONS_LOGOUT_USER_SETTINGS } from './UserSettings';
import { useUserSettings } from './useUserSettings';

afterEach(cleanup);

/**
 * Signs in before rendering, so that the first result comes from the user's details and not from
 * the logged-out settings.
 */
async function renderSettings() {
  const desktop = new FakeDesktop();
  // 8 is not an ISO weekday, and the first test expects it to be read as Monday.
  desktop.signIn({
    firstDayOfWeek: 8 as IsoWeekday,
    webConfig: UserSettingsRecord.create({ fcmTokens: ['a'] }),
  });
  return { desktop, ...renderHook(useUserSettings, { wrapper: await createPageWrapper(desktop) }) };
}

test('applies defaults, reflects changes from other devices and resets at sign-out', async () => {
  const { desktop, result } = await renderSettings();
  // The new record must be in place before the event, because the hook reads the details again
  // when notified and skips the selection if it finds the same object.
  const receive = (details: Partial<UserDetailsRecord>) =>
    act(async () => {
      desktop.userDetails = UserDetailsRecord.create({ ...desktop.userDetails, ...details });
      desktop.emitAuthEvent('userDetailsUpdate');
    });
  const first = result.current.userSettings;
  // Adding or removing a setting changes this count.
  expect(Object.keys(first)).toHaveLength(36);
  expect(first).toMatchObject({
    dateFormat: UserSettingsRecordDateFormat.MM_DD_YY,
    isoWeekStartDay: IsoWeekday.MONDAY,
    voiceEnabled: true,
    fcmTokens: ['a'],
  });

  // The details are new but the settings are deeply equal, so `useSelectedUserSettings` selects
  // again and then returns the previous object.
  await receive({ name: 'Ada L.', webConfig: UserSettingsRecord.create({ fcmTokens: ['a'] }) });
  expect(result.current.userSettings).toBe(first);
  await receive({ webConfig: UserSettingsRecord.create({ showWeekend: false }) });
  expect(result.current.userSettings.showWeekend).toBe(false);
  await act(async () => desktop.signOut());
  expect(result.current.userSettings).toBe(USE_USER_SETTINGS_NOTIFICATIONS_LOGOUT_USER_SETTINGS);
});

test('shows and saves several changes made in one batch, and skips those that change nothing', async () => {
  const { desktop, result } = await renderSettings();
  const { updateUserSettings } = result.current;
  act(() => {
    // The first two calls must send nothing: `['a']` deeply equals the stored tokens, and
    // `unknown` is not a key of the settings.
    updateUserSettings('fcmTokens', ['a']);
    updateUserSettings('unknown' as 'language', 'de');
    updateUserSettings('showWeekend', false);
    updateUserSettings('defaultView', 'myday');
    // This setting is sent as `firstDayOfWeek` beside `webConfig`, not inside it.
    updateUserSettings('isoWeekStartDay', IsoWeekday.SUNDAY);
  });
  expect(result.current.userSettings).toMatchObject({
    showWeekend: false,
    defaultView: 'myday',
    isoWeekStartDay: 7,
  });
  expect(result.current.updateUserSettings).toBe(updateUserSettings);
  // Lets pending promises settle before the sent commands are inspected.
  await act(async () => {});
  // Five calls lead to three commands, one per real change and in call order. The array must match
  // in length, so an extra command fails the test.
  expect(desktop.sent.filter(([command]) => command === 'updateUserDetails')).toMatchObject([
    ['updateUserDetails', { webConfig: { showWeekend: false } }],
    ['updateUserDetails', { webConfig: { defaultView: 'myday' } }],
    ['updateUserDetails', { firstDayOfWeek: 7 }],
  ]);
});
