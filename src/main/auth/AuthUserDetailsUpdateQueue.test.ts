import { expect, test } from 'vitest';
import { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { UserDetailsRecord, type UserDetailsUpdates } from '../../model/records/UserDetailsRecord';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { AuthUserDetailsUpdateQueue } from './AuthUserDetailsUpdateQueue';

/** Lets all callbacks run that wait for a request. */
const settle = () => new Promise((resolve) => setTimeout(resolve));

const DETAILS = UserDetailsRecord.create({ id: 'ada', name: 'Ada', webConfig: UserSettingsRecord.create() });

function createQueue() {
  const sent: UserDetailsUpdates[] = [];
  const queue = new AuthUserDetailsUpdateQueue(DETAILS, async (_, updates) => sent.push(updates));
  return { queue, sent };
}

test('sends only the changed settings, and combines those that wait behind a request', async () => {
  const { queue, sent } = createQueue();

  // The first call sends its request synchronously, so the other two find it in flight and are
  // combined: three updates, two requests.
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

  // The spread repeats the old name "Ada", which equals the confirmed one, so only the phone
  // number counts as new and the queued name stays on top.
  queue.merge({ ...DETAILS, verifiedPhoneNumber: '+4912345' });

  const expected = { name: 'Ada L.', firstDayOfWeek: 7, verifiedPhoneNumber: '+4912345' };
  expect(queue.getUserDetails()).toMatchObject(expected);
  await Promise.all(saves);
  expect(queue.getUserDetails()).toMatchObject(expected);
});

/** A queue whose requests are answered by `respond`, in their order. */
function createSlowQueue() {
  const sent: UserDetailsUpdates[] = [];
  const responses: (() => void)[] = [];
  const queue = new AuthUserDetailsUpdateQueue(DETAILS, (_, updates) => {
    sent.push(updates);
    return new Promise<void>((resolve) => responses.push(resolve));
  });
  const respond = async () => {
    // Does nothing if no request is waiting. The timer in `settle` lets the queue handle the
    // answer and send its next request before the test goes on.
    responses.shift()?.();
    await settle();
  };
  return { queue, sent, respond };
}

test('a value that another device has saved later wins, although it arrives before the response', async () => {
  const { queue, respond } = createSlowQueue();
  const save = queue.update('token', { name: 'Ada L.', webConfig: { showWeekend: false } });

  queue.merge({ name: 'Countess' });
  expect(queue.getUserDetails().name).toBe('Ada L.');
  await respond();
  await save;

  // The confirmed name went from "Ada" to "Countess" during the request, so the accepted "Ada L."
  // is dropped, while the untouched `showWeekend` is applied.
  expect(queue.getUserDetails()).toMatchObject({ name: 'Countess', webConfig: { showWeekend: false } });
});

test("another device's filters that arrive during a save survive on both devices", async () => {
  const { queue, sent, respond } = createSlowQueue();
  const shown: string[] = [];
  // Records only changes of the filters, so a moment in which just "b" was visible would show up
  // in the list.
  queue.onChange(() => {
    const tasks = queue.getUserDetails().myDaySuggestionFilters?.task?.join() ?? '';
    if (tasks !== shown.at(-1)) shown.push(tasks);
  });
  const save = queue.update('token', { myDaySuggestionFilters: { task: ['a'] } });

  queue.merge({ myDaySuggestionFilters: { task: ['b'] } });
  // The service has received this device's filters last, and announces that.
  queue.merge({ myDaySuggestionFilters: { task: ['a'] } });
  // The first answer confirms ["a"], but the queued filters have become ["b", "a"] meanwhile, so
  // they go out in a second request, which needs its own answer before `save` resolves.
  await respond();
  await respond();
  await save;

  const both = { task: ['b', 'a'] };
  expect(sent.map(({ myDaySuggestionFilters }) => myDaySuggestionFilters)).toEqual([{ task: ['a'] }, both]);
  expect(queue.getUserDetails().myDaySuggestionFilters).toEqual(both);
  expect(shown).toEqual(['a', 'b,a']);
});
