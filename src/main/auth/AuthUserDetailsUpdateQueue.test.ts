import { expect, test } from 'vitest';
import { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { UserDetailsRecord, type UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { AuthUserDetailsUpdateQueue } from './AuthUserDetailsUpdateQueue';

const DETAILS = UserDetailsRecord.create({ id: 'ada', name: 'Ada', webConfig: UserSettingsRecord.create() });

function createQueue() {
  const sent: UserDetailsUpdates[] = [];
  const queue = new AuthUserDetailsUpdateQueue(DETAILS, async (_, updates) => sent.push(updates));
  return { queue, sent };
}

test('sends only the changed settings, and combines those that wait behind a request', async () => {
  const { queue, sent } = createQueue();

  await Promise.all([
    queue.update('token', { webConfig: { theme: UserSettingsTheme.DARK } }),
    queue.update('token', { webConfig: { showWeekend: false } }),
    queue.update('token', { webConfig: { defaultView: 'myday' } }),
  ]);

  expect(sent).toEqual([
    { webConfig: { theme: UserSettingsTheme.DARK } },
    { webConfig: { showWeekend: false, defaultView: 'myday' } },
  ]);
  expect(queue.getUserDetails().webConfig).toMatchObject({
    theme: UserSettingsTheme.DARK,
    showWeekend: false,
    defaultView: 'myday',
  });
});

test('keeps details that arrive while two saves overlap', async () => {
  const { queue } = createQueue();
  const saves = [queue.update('token', { name: 'Ada L.' }), queue.update('token', { firstDayOfWeek: 7 })];

  queue.merge({ ...DETAILS, verifiedPhoneNumber: '+4912345' });

  const expected = { name: 'Ada L.', firstDayOfWeek: 7, verifiedPhoneNumber: '+4912345' };
  expect(queue.getUserDetails()).toMatchObject(expected);
  await Promise.all(saves);
  expect(queue.getUserDetails()).toMatchObject(expected);
});
