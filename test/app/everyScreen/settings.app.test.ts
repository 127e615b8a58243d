/*
 * Opens each tab of the settings by the rows that lead to it, and inspects it. The settings are
 * closed after each tab, so every path starts from the same state and a tab doesn't depend on the
 * one before.
 */
import { expect, test } from 'vitest';
import { stubMiddayTimeZone } from '../stubMiddayTimeZone';
import { chooseInSettings } from '../userSteps';
import { closeAll, startDemo } from './startDemo';

stubMiddayTimeZone();

/** The rows of the settings menu that lead to each tab. */
const SETTINGS_TABS = [
  ['Profile'],
  ['Profile', 'Reset password'],
  ['Profile', 'Delete account'],
  ['Integrations'],
  ['Integrations', 'WhatsApp'],
  ['Integrations', 'Zapier (+6000 apps)'],
  ['Integrations', 'Zoom'],
  ['Done tasks'],
  ['Import to Velmo'],
  ['Space reminders'],
  ['Archived boards'],
  ['My Day'],
  ['My Day', 'Reset Time'],
  ['My Day', 'External Suggestions'],
  ['Calendars'],
  ['Theme'],
  ['Background'],
  ['Default view'],
  ['Default list'],
  ['Time settings'],
  ['Language'],
  ['Support'],
  ['About'],
];

test('every tab of the settings works in both themes', async () => {
  const { page, inspector } = await startDemo();
  for (const rows of SETTINGS_TABS) {
    await chooseInSettings(page, ...rows);
    // The joined rows name the screen in a reported problem, such as "My Day > Reset Time".
    await inspector.inspect(rows.join(' > '), page.locator('.SettingsMenu'));
    await closeAll(page);
  }
  expect(inspector.problems).toEqual([]);
});
