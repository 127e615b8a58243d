import { afterAll, beforeAll, expect, test } from 'vitest';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const ON_TIME = [{ id: 'on-time', type: 'preset', value: 'onTime' }];
const EARLIER = [{ id: 'earlier', type: 'customRelative', value: '2_hours' }];
const TOMORROW = '2031-05-02T09:00Z';

let anna: TestDevice;
let bob: TestDevice;

beforeAll(async () => {
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  const members = [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }];
  await anna.post('/me/spaces/members/add', { spaceId: 'team', members });
  for (const id of ['plan', 'shop']) {
    const boardMembers = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
    await anna.post('/me/boards/create', { id, spaceId: 'team', name: id, members: boardMembers });
    await anna.push({ section: [{ id: `${id}-open`, boardId: id, name: 'Open' }] });
  }
});

/** Returns the reminders that Anna and Bob have on the card. */
async function readReminders(cardId: unknown): Promise<unknown[]> {
  await anna.pull();
  await bob.pull();
  return [anna, bob].map((device) => device.get('card', cardId)?.userReminders);
}

test('each member has their own reminders, which stay with the card when it moves', async () => {
  await anna.push({
    card: [{ id: 'glaze', sectionId: 'plan-open', dueDate: TOMORROW, userReminders: ON_TIME }],
  });
  expect(await readReminders('glaze')).toEqual([ON_TIME, []]);

  const stale = { ...bob.get('card', 'glaze'), userReminders: EARLIER };
  await bob.push({ card: [stale] });
  expect(await readReminders('glaze')).toEqual([ON_TIME, EARLIER]);
  // The response to the first push may not have arrived yet.
  await bob.push({ card: [{ ...stale, userReminders: ON_TIME }] });
  expect(await readReminders('glaze')).toEqual([ON_TIME, ON_TIME]);

  const beforeMove = { ...anna.get('card', 'glaze'), userReminders: EARLIER };
  await anna.post('/me/cards/move', { cardIds: ['glaze'], targetSectionId: 'shop-open' });
  await anna.pull();
  const moved = anna.all('card').find(({ sectionId }) => sectionId === 'shop-open');
  expect(await readReminders(moved?.id)).toEqual([ON_TIME, ON_TIME]);
  await anna.push({ card: [beforeMove] });
  expect(await readReminders(moved?.id)).toEqual([EARLIER, ON_TIME]);
});

test('a card that was completed by mistake gets the reminders back that this has removed', async () => {
  const card = { id: 'wedge', sectionId: 'plan-open', dueDate: TOMORROW, userReminders: ON_TIME };
  await anna.push({ card: [card] });
  await bob.pull();
  await bob.push({ card: [{ ...bob.get('card', 'wedge'), userReminders: EARLIER }] });
  const edit = (device: TestDevice, values: object) =>
    device.push({ card: [{ ...device.get('card', 'wedge'), ...values }] });

  await anna.pull();
  await edit(anna, { isChecked: true, userReminders: null });
  expect(await readReminders('wedge')).toEqual([null, EARLIER]);
  await edit(bob, { isChecked: false });
  expect(await readReminders('wedge')).toEqual([ON_TIME, EARLIER]);
});

test("a card gets its owner's default reminder with its date, until the owner removes it", async () => {
  const preset = (value: string) => ({ type: 'preset', value });
  const reminderSettings = {
    reminderForDate: preset('sameDayInMorning'),
    reminderForDatetime: preset('oneHourBefore'),
  };
  await bob.post('/me/card_reminder_settings/update', { spaceId: 'team', reminderSettings });
  const edit = async (device: TestDevice, values: object) => {
    await device.push({ card: [{ ...device.get('card', 'fire'), ...values }] });
    const [own, bobs] = await readReminders('fire');
    expect(own).toEqual([]);
    return (bobs as { value: string }[] | null)?.map(({ value }) => value) ?? null;
  };

  const card = { id: 'fire', sectionId: 'plan-open', dueDate: '2031-05-02' };
  expect(await edit(anna, card)).toEqual([]);
  expect(await edit(anna, { owners: [anna.userId, bob.userId] })).toEqual(['sameDayInMorning']);
  expect(await edit(bob, { userReminders: [] })).toEqual([]);
  expect(await edit(bob, { dueDate: '2031-05-03' })).toEqual([]);
  expect(await edit(bob, { isChecked: true, userReminders: null })).toBeNull();
  expect(await edit(bob, { isChecked: false })).toEqual([]);
  expect(await edit(bob, { dueDate: TOMORROW })).toEqual(['oneHourBefore']);
  expect(await edit(bob, { dueDate: null, userReminders: [] })).toEqual([]);
  expect(await edit(bob, { dueDate: '2031-05-04' })).toEqual(['sameDayInMorning']);
  expect(await edit(bob, { dueDate: TOMORROW })).toEqual(['oneHourBefore']);
  expect(await edit(bob, { dueDate: '2031-05-04', userReminders: EARLIER })).toEqual(['2_hours']);
});

test('a new default reminder also applies to the tasks that are already planned', async () => {
  const owners = [bob.userId];
  await anna.push({
    card: [
      { id: 'dry', sectionId: 'plan-open', dueDate: TOMORROW, owners },
      { id: 'past', sectionId: 'plan-open', dueDate: '2020-05-02T09:00Z', owners },
      { id: 'chosen', sectionId: 'plan-open', dueDate: TOMORROW, owners },
      { id: 'undated', sectionId: 'plan-open', owners },
    ],
  });
  await bob.pull();
  await bob.push({ card: [{ ...bob.get('card', 'chosen'), userReminders: EARLIER }] });
  const before = (await readReminders('past'))[1];
  const reminderForDatetime = { type: 'preset', value: 'onTime' };
  await bob.post('/me/card_reminder_settings/update', {
    spaceId: 'team',
    reminderSettings: { reminderForDatetime },
  });
  expect((await readReminders('dry'))[1]).toMatchObject([reminderForDatetime]);
  expect((await readReminders('chosen'))[1]).toEqual(EARLIER);
  expect((await readReminders('past'))[1]).toEqual(before);
});
