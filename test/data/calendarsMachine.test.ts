import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createActor, waitFor } from 'xstate';
import { calendarsMachine } from '../../src/pages/data/calendar/accounts/calendarsMachine';
import { isScopeInsufficient } from '../../src/pages/data/calendar/google/CalendarGoogleRestAdapterError';
import { startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { stubSignIn } from './CalendarScene';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

let announced: string[][];
let anna: TestDevice;

function start() {
  const machine = calendarsMachine.provide({
    actions: {
      updateNotifications: ({ context }) => {
        announced.push(context.providerStates.flatMap(({ events }) => events.map(({ summary }) => summary)));
      },
    },
  });
  const actor = createActor(machine).start();
  const isIdle = () => {
    const snapshot = actor.getSnapshot();
    return (
      snapshot.matches({ ready: { addingProvider: 'idle', processingICloudAuth: 'idle' } }) &&
      snapshot.matches({ ready: { disconnectingProvider: 'idle', refetchingEvents: 'idle' } }) &&
      !Object.values(snapshot.context.calendarsPendingVisibilityChange).includes(true)
    );
  };
  return { actor, settle: () => waitFor(actor, isIdle, { timeout: 20_000 }) };
}

beforeEach(async () => {
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  stubSignIn(service.origin);
  announced = [];
  await post('/__test/reset');
  anna = await TestDevice.signIn(service.origin);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

test('accounts of each kind are connected, and a second connection of one is refused', async () => {
  const { actor, settle } = start();
  actor.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  for (const value of ['google', 'microsoft'] as const) {
    actor.send({ type: 'ADD_CALENDAR_PROVIDER', value });
    await settle();
  }
  const value = { username: 'anna@icloud.example', password: 'sample' };
  actor.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  await waitFor(actor, (snapshot) => snapshot.matches({ ready: { processingICloudAuth: 'done' } }));
  await settle();
  const { providerStates } = actor.getSnapshot().context;
  expect(providerStates.map(({ record, status }) => [record.provider, status])).toEqual([
    ['google', 'success'],
    ['microsoft', 'success'],
    ['apple', 'success'],
  ]);
  expect(providerStates.every(({ calendars }) => calendars.length > 1)).toBe(true);
  expect(announced.at(-1)).toContain('Glaze review');

  actor.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  await waitFor(actor, ({ context }) => context.error !== null);
  expect(actor.getSnapshot().context.error).toBe('error.duplicateProvider');
  await settle();
  actor.send({ type: 'DISCONNECT_PROVIDER', id: providerStates[0]?.record.id ?? '' });
  await settle();
  expect(actor.getSnapshot().context.providerStates).toHaveLength(2);
  expect(announced.at(-1)).not.toContain('Glaze review');
  actor.stop();
});

test('calendars that are hidden at the same time all stay hidden', async () => {
  const { actor, settle } = start();
  actor.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  actor.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await settle();
  const [state] = actor.getSnapshot().context.providerStates;
  const ids = state?.calendars.map(({ id }) => id) ?? [];
  for (const calendarId of [...ids, 'birthdays']) {
    actor.send({ type: 'TOGGLE_CALENDAR_VISIBILITY', providerId: state?.record.id ?? '', calendarId });
  }
  await settle();
  const [saved] = (await anna.request('GET', '/me/calendar_providers')).body;
  expect(saved.config).toEqual({ disabledCalendars: ids, showBirthdays: false });
  expect(actor.getSnapshot().context.providerStates[0]?.record.config).toEqual(saved.config);
  actor.stop();
});

test('after a start without a connection, the accounts are read when the user comes back', async () => {
  const { actor, settle } = start();
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  actor.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  expect(actor.getSnapshot().context).toMatchObject({
    error: 'error.fetchingProviders',
    hasProviders: false,
  });
  actor.send({ type: 'REFETCH_EVENTS_MAYBE', date: new Date().getDate() });
  await waitFor(actor, ({ context }) => context.hasProviders);
  actor.stop();
});

test('a Google account is not kept if the user has denied the access to its calendars', async () => {
  stubSignIn(service.origin, 'email');
  const { actor, settle } = start();
  actor.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  actor.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await settle();
  expect(isScopeInsufficient(actor.getSnapshot().context.errorData)).toBe(true);
  expect((await anna.request('GET', '/me/calendar_providers')).body).toEqual([]);
  actor.stop();
});

test('neither a password nor a token is reported', async () => {
  const { actor, settle } = start();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  actor.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  const value = { username: 'anna@icloud.example', password: 'wrong-secret' };
  actor.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  await waitFor(actor, ({ context }) => context.error === 'error.addingProvider');
  const text = JSON.stringify(logged.mock.calls);
  expect(text).toContain('error.addingProvider');
  expect(text).not.toMatch(new RegExp(`wrong-secret|${anna.token}`));
  actor.stop();
});
