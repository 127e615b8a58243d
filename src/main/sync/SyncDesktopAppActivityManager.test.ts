/*
 * These tests drive the activity manager on fake timers and compare the exact list of calls it
 * makes to a stubbed sync engine. Each entry starts with the minute of the call, so one comparison
 * checks both order and timing. Power events and the idle state come from a recorded power object
 * that the test changes by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RecordedPower } from '../../platform/recorder/DesktopRecorder';
import { SyncDesktopAppActivityManager } from './SyncDesktopAppActivityManager';

// Starting the clock at 0 makes `Date.now()` equal the time elapsed in the test.
beforeEach(() => vi.useFakeTimers({ now: 0 }));
afterEach(() => vi.useRealTimers());

const advanceMinutes = (minutes: number) => vi.advanceTimersByTime(minutes * 60_000);

function start() {
  const calls: string[] = [];
  const note = (call: string) => () => void calls.push(`${Date.now() / 60_000} ${call}`);
  const power = new RecordedPower();
  const sync = {
    setApplicationIsActiveted: note('active'),
    setApplicationIsDeactivated: note('inactive'),
    syncWithoutActivate: note('pull'),
    reconnect: note('reconnect'),
  };
  return { manager: SyncDesktopAppActivityManager.create(sync, power), calls, power };
}

// The second focus, at minute 15, is ignored and doesn't extend the 12 hours: 5 + 720 gives 725.
// The test destroys the manager at 728, so the pull due at 729 never comes.
test('polls after the window loses focus, or after it has been focused for 12 hours', () => {
  const { manager, calls } = start();
  manager.setAppWindowDidBlur();
  advanceMinutes(5);
  manager.setAppWindowDidFocus();
  advanceMinutes(10);
  manager.setAppWindowDidFocus();
  advanceMinutes(713);
  manager.destroy();
  advanceMinutes(60);
  expect(calls).toEqual(['0 inactive', '2 pull', '4 pull', '5 active', '725 inactive', '727 pull']);
});

// The unlock at minute 11 replaces the pull due at 20 with one at 13.
test('polls less often while the screen is locked', () => {
  const { manager, calls, power } = start();
  power.state = 'locked';
  manager.setAppWindowDidBlur();
  advanceMinutes(11);
  power.state = 'active';
  power.emit('unlock');
  advanceMinutes(4);
  expect(calls).toEqual(['0 inactive', '10 pull', '13 pull', '15 pull']);
});

test('reconnects when the computer wakes up, although the window has kept the focus', () => {
  const { calls, power } = start();
  advanceMinutes(10);
  power.emit('resume');
  expect(calls).toEqual(['10 reconnect']);
});
