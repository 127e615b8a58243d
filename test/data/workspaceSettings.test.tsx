/*
 * Tests workspace settings through their hooks: pending member changes, the check box mode and
 * default reminders. Each test renders one hook for Anna over a store that holds her workspace,
 * and then compares what the page shows with what the service has saved. Member changes are
 * collected until they are saved, whereas the other settings are sent at once and undone if the
 * request fails. Single requests are made to fail or wait by mocking `fetch`.
 */
import { act, cleanup, renderHook, screen, waitFor } from '@testing-library/react';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { SERVICE_PATHS } from '../../src/model/config/servicePaths';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { ShowCardCheckboxMode } from '../../src/model/enums/ShowCardCheckboxMode';
import { WorkspacePermissionLevel } from '../../src/model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../src/model/records/SpaceRecord';
import { useCardReminderSettings } from '../../src/pages/data/reminders/useCardReminderSettings';
import { useSyncQueryModelById } from '../../src/pages/data/store/useSyncQueryModelById';
import { useSyncSetCheckboxVisibility } from '../../src/pages/data/workspaces/workspacePreferences';
import type { WorkspaceMember } from '../../src/pages/screens/workspaces/members/memberChanges';
import { useWorkspaceMembers } from '../../src/pages/screens/workspaces/members/useWorkspaceMembers';
import { membersOf } from '../../src/service/boards/members';
import type { RunningService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createStoreWrapper } from '../pages/createStoreWrapper';
import { startServiceForPage } from './startServiceForPage';

const { ADMIN, MEMBER, GUEST } = WorkspacePermissionLevel;

let service: RunningService;
let anna: TestDevice;
let bob: TestDevice;

beforeAll(async () => {
  service = await startServiceForPage();
});
afterAll(() => service.close());

beforeEach(async () => {
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
  anna = await TestDevice.signIn(service.origin);
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  // With Anna, who created it, the workspace has four members. Cleo and Dan are known only by
  // their addresses; no device signs in for them.
  await anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: ['bob', 'cleo', 'dan'].map((name) => ({
      memberEmail: `${name}@example.com`,
      permission: MEMBER,
    })),
  });
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

async function pullSpace() {
  await anna.pull();
  return anna.get('space', 'team') ?? {};
}

/** Renders a hook for Anna, with her workspace in the store. */
async function open<Result>(useHook: (space: SpaceRecord) => Result) {
  // The store gets the space as it is on the service now, so changes made on other devices must be
  // finished before this call if the page is to know them.
  const { wrapper, desktop } = await createStoreWrapper({ space: [await pullSpace()] });
  desktop.stored.set(AUTH_TOKEN_LS_KEY, anna.token);
  desktop.emitAuthEvent('loggedIn');
  // The space is read from the store on each render, so the hook under test also sees later
  // changes to it.
  const { result } = renderHook(() => useHook(useSyncQueryModelById('space', 'team') as SpaceRecord), {
    wrapper,
  });
  return { result, desktop };
}

/**
 * Shortens each member to a string such as 'anna ADMIN', keeping the order of the list.
 */
const summarize = (members: Iterable<{ email: string; permissionLevel: string }>) =>
  Array.from(members, ({ email, permissionLevel }) => `${email.split('@')[0]} ${permissionLevel}`);
/**
 * Asks the service rather than the page, so changes that are still pending do not appear.
 */
const readSaved = async () => summarize(Object.values(membersOf(await pullSpace())));

function failNextRequest(): void {
  // The request never reaches the service. A `TypeError` is what `fetch` rejects with when the
  // network fails.
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
}

/**
 * Opens the member list and wraps its actions so that tests can use first names. Each helper reads
 * `result.current` when called, so it works on the latest render and can follow another directly.
 */
async function openMembers() {
  const { result, desktop } = await open(useWorkspaceMembers);
  // Finds a member by the start of the address among those now shown. Someone already removed on
  // the page is not found, in spite of the cast.
  const find = (name: string) =>
    [...result.current.spaceMembers.values()].find(({ email }) => email.startsWith(name)) as WorkspaceMember;
  return {
    result,
    desktop,
    list: () => summarize(result.current.spaceMembers.values()),
    add: (...names: string[]) =>
      act(() => result.current.addMembers(names.map((name) => `${name}@example.com`))),
    remove: (name: string) => act(() => result.current.removeMember(find(name))),
    setLevel: (name: string, level: WorkspacePermissionLevel) =>
      act(() => result.current.updatePermissions(find(name), level)),
    save: () => act(() => result.current.saveChanges()),
  };
}

test('member changes reach the service only on saving, and an address is invited once', async () => {
  const { result, list, add, remove, setLevel, save } = await openMembers();
  const before = await readSaved();
  // Eve is named twice and Bob is a member already, so this adds a single person.
  add('eve', 'eve', 'bob');
  setLevel('eve', GUEST);
  setLevel('bob', ADMIN);
  remove('cleo');
  const expected = ['anna ADMIN', 'bob ADMIN', 'dan MEMBER', 'eve GUEST'];
  expect(list()).toEqual(expected);
  // Still the old state, although the page already shows the new one.
  expect(await readSaved()).toEqual(before);

  expect(await save()).toBe(true);
  expect(await readSaved()).toEqual(expected);
  expect(result.current.hasUnsavedChanges).toBe(false);
});

test('changes that cancel each other leave nothing to save', async () => {
  const { result, add, remove, setLevel } = await openMembers();
  // Three ways to end where it began: Bob's level goes to guest and back, Cleo is promoted,
  // removed and added again as a member, and Eve is added and removed.
  setLevel('bob', GUEST);
  setLevel('bob', MEMBER);
  setLevel('cleo', ADMIN);
  remove('cleo');
  add('cleo', 'eve');
  remove('eve');
  expect(result.current.hasUnsavedChanges).toBe(false);
});

test('a refused removal stays pending with everything after it, while the removal before it is done', async () => {
  // Makes Bob the only admin of a board, which is why the service refuses to remove him.
  await bob.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', position: '8000' });
  const { list, add, remove, save } = await openMembers();
  for (const name of ['cleo', 'bob', 'dan']) remove(name);
  add('eve');
  // The result is true although a removal was refused, so it does not mean that everything was
  // saved.
  expect(await save()).toBe(true);
  await screen.findByText(/who is a sole admin of one of the boards/);
  // Cleo was removed before the refusal. Bob stays, and neither Dan's removal nor Eve's invitation
  // was carried out.
  expect(await readSaved()).toEqual(['anna ADMIN', 'bob MEMBER', 'dan MEMBER']);
  // The page keeps showing the pending state: Bob and Dan are gone and Eve is there.
  expect(list()).toEqual(['anna ADMIN', 'eve MEMBER']);
});

test('the removal of a member who has left meanwhile does not block the other changes', async () => {
  const { desktop, add, remove, save } = await openMembers();
  remove('bob');
  add('eve');
  await bob.post('/me/spaces/leave', { spaceId: 'team' });
  const space = (await pullSpace()) as unknown as SpaceRecord;
  // The page learns that Bob has left while his removal is still pending, so that change no longer
  // has a member to apply to.
  act(() => desktop.receive({ space: [space] }));
  await save();
  expect(await readSaved()).toEqual(['anna ADMIN', 'cleo MEMBER', 'dan MEMBER', 'eve MEMBER']);
});

test('what is changed while a request is running stays for the next one', async () => {
  const { result, list, add, setLevel, save } = await openMembers();
  add('eve');
  setLevel('bob', GUEST);
  setLevel('cleo', GUEST);
  const { fetch } = globalThis;
  // Makes further changes after the request has been built but before it is sent. Bob's level
  // changes a second time, to show that finishing the first change does not discard the newer one.
  const sendLate = async (...request: Parameters<typeof fetch>) => {
    add('fay');
    setLevel('bob', ADMIN);
    return fetch(...request);
  };
  vi.spyOn(globalThis, 'fetch').mockImplementationOnce(sendLate);
  // False, because changes were made during the request and are still unsaved.
  expect(await save()).toBe(false);
  // The service has the levels from before the request: Bob is a guest, and Fay is not invited
  // yet.
  expect(await readSaved()).toEqual(['anna ADMIN', 'bob GUEST', 'cleo GUEST', 'dan MEMBER', 'eve MEMBER']);
  expect(list()).toContain('fay MEMBER');
  expect(list()).toContain('bob ADMIN');

  expect(await save()).toBe(true);
  expect(await readSaved()).toContain('fay MEMBER');
  expect(await readSaved()).toContain('bob ADMIN');
  expect(result.current.hasUnsavedChanges).toBe(false);
});

test('a full workspace drops the invitations but still saves the levels', async () => {
  const { list, add, setLevel, save } = await openMembers();
  // Four members and 97 invitations make 101, one more than the limit of 100.
  add(...Array.from({ length: 97 }, (_, index) => `person${index}`));
  setLevel('bob', GUEST);
  await save();
  await screen.findByText('You cannot add more than 100 members to this space');
  // None of the 97 is invited, not even those who would have fitted, but Bob's new level is saved.
  expect(await readSaved()).toEqual(['anna ADMIN', 'bob GUEST', 'cleo MEMBER', 'dan MEMBER']);
  // The refused invitations are also gone from the page, so they are not pending any more.
  expect(list()).toHaveLength(4);
});

test('a check box mode that did not reach the service is undone', async () => {
  const { result } = await open((space) => ({ space, setMode: useSyncSetCheckboxVisibility() }));
  failNextRequest();
  await act(() => expect(result.current.setMode('team', ShowCardCheckboxMode.Inside)).rejects.toThrow());
  // Back to the mode from before the failed change.
  expect(result.current.space.showCheckboxForCards).toBe(ShowCardCheckboxMode.Everywhere);

  // Only one request was set to fail, so the same change now goes through on both sides.
  await act(() => result.current.setMode('team', ShowCardCheckboxMode.Inside));
  expect(result.current.space.showCheckboxForCards).toBe(ShowCardCheckboxMode.Inside);
  expect((await pullSpace()).showCheckboxForCards).toBe(ShowCardCheckboxMode.Inside);
});

const remindAt = (value: string) => ({
  spaceId: 'team',
  reminderSettings: { reminderForDate: { type: 'preset', value } },
});
/**
 * What the service reports for a workspace without default reminders: an entry with null settings,
 * not an empty list.
 */
const NO_REMINDERS = { spaceId: 'team', reminderSettings: null };
const readReminders = async (device: TestDevice) =>
  (await device.request('GET', SERVICE_PATHS.cardReminderSettings)).body;

async function openReminders() {
  const { result } = await open(useCardReminderSettings);
  // Waits until the settings have loaded. Otherwise the loading request could use up the failure
  // that a test prepares for its change.
  await waitFor(() => expect(result.current.settings).toEqual([NO_REMINDERS]));
  return result;
}

test('default reminders belong to one user, and a failed change does not undo a later one', async () => {
  const result = await openReminders();
  const later = remindAt('oneDayBeforeInMorning');
  failNextRequest();
  // This change fails while the later one succeeds. Undoing it must not bring back the settings
  // from before both.
  act(() => result.current.change(remindAt('sameDayInMorning')));
  act(() => result.current.change(later));
  await screen.findByText(/You’re offline/);
  await waitFor(async () => expect(await readReminders(anna)).toEqual([later]));
  expect(result.current.settings).toEqual([later]);
  // Bob is in the same workspace but has set nothing, so Anna's choice must not show up for him.
  expect(await readReminders(bob)).toEqual([NO_REMINDERS]);

  act(() => result.current.change(NO_REMINDERS));
  await waitFor(async () => expect(await readReminders(anna)).toEqual([NO_REMINDERS]));
});

test('a change of the default reminders shows at once and is undone if it fails', async () => {
  const result = await openReminders();
  const item = remindAt('sameDayInMorning');
  failNextRequest();
  act(() => result.current.change(item));
  // Checked without waiting, so the change must be visible before the request has ended.
  expect(result.current.settings).toEqual([item]);
  // The failure puts back the settings that were loaded at the start.
  await waitFor(() => expect(result.current.settings).toEqual([NO_REMINDERS]));
});
