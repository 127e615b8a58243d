/*
 * Drives `UnsavedChangesGuard` through a quit request with a fake shell and fake timers. A real
 * `SaveStatus` decides whether the guard has to ask, and one log collects page saves, status
 * broadcasts, window activation and quitting, so that the tests can check their order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import { EventListeners } from '../../platform/EventListeners';
import { SaveStatus } from './SaveStatus';
import { UnsavedChangesGuard } from './UnsavedChangesGuard';

const { SAVE_STATUS_ANSWER, SAVE_STATUS_CHANGE } = DesktopIpcAction;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function requestQuit({ isDiskFull = true } = {}) {
  const status = new SaveStatus();
  const events = new EventListeners();
  const log: string[] = [];
  const messages = {
    onRequest: () => () => {},
    onSend: events.on.bind(events),
    broadcast: (message: string, state: unknown) =>
      message === SAVE_STATUS_CHANGE && log.push(JSON.stringify(state)),
  };
  UnsavedChangesGuard.create({
    shell: {
      app: { on: events.on.bind(events), quit: () => log.push('quit') } as never,
      messages: messages as never,
      letPagesSave: async () => log.push('pages save'),
    },
    status,
    save: () => status.report('records', !isDiskFull),
    showMainWindow: () => log.push('show'),
  });
  // The guard must stop the quit while the event is being handled, because its own decision comes
  // later, from a promise.
  const preventDefault = vi.fn();
  events.emit('quit-request', { preventDefault });
  expect(preventDefault).toHaveBeenCalled();
  // Lets pending promises settle without advancing the clock, so the question is open but its
  // timeout of 5000 ms hasn't begun to run down.
  await vi.advanceTimersByTimeAsync(0);
  return { status, log, answer: (answer: string) => events.emit(SAVE_STATUS_ANSWER, {}, answer) };
}

/**
 * These strings depend on the property order in the guard's `_describe`.
 */
const FAILING = '{"isFailing":true,"isQuitting":false}';
const ASKING = '{"isFailing":true,"isQuitting":true}';

test('quits without a question once the pages have saved', async () => {
  const { log } = await requestQuit({ isDiskFull: false });
  expect(log).toEqual(['pages save', 'quit']);
});

test.each([
  ['quit', [FAILING, 'quit']],
  ['stay', [FAILING]],
])('on a full disk, the user decides to %s', async (decision, expected) => {
  const { log, answer } = await requestQuit();
  // This answer stops the timeout, so the guard still waits after a minute.
  answer('asking');
  await vi.advanceTimersByTimeAsync(60_000);
  // `FAILING` comes first because the failed save changes the status before the question is
  // opened. `ASKING` follows once the window is shown.
  expect(log).toEqual(['pages save', FAILING, 'show', ASKING]);
  log.length = 0;
  answer(decision);
  await vi.advanceTimersByTimeAsync(0);
  expect(log).toEqual(expected);
});

test('quits when everything could be saved while the user was being asked', async () => {
  const { status, log, answer } = await requestQuit();
  answer('asking');
  // The status is no longer failing, which ends the question without an answer from the page.
  status.report('records', true);
  await vi.advanceTimersByTimeAsync(0);
  expect(log.at(-1)).toBe('quit');
});

test('quits if the page cannot ask', async () => {
  const { log } = await requestQuit();
  await vi.advanceTimersByTimeAsync(5000);
  expect(log.at(-1)).toBe('quit');
});
