import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopShell } from '../../platform/DesktopShell';
import { SyncDesktopAppActivityManager } from './SyncDesktopAppActivityManager';

beforeEach(() => vi.useFakeTimers({ now: 0 }));
afterEach(() => vi.useRealTimers());

const advanceMinutes = (minutes: number) => vi.advanceTimersByTime(minutes * 60_000);

function start() {
  const calls: string[] = [];
  const note = (call: string) => () => void calls.push(`${Date.now() / 60_000} ${call}`);
  const screen = { state: 'active', unlock: () => {} };
  const power = {
    idleState: () => screen.state,
    on: (_event: string, listener: () => void) => {
      screen.unlock = listener;
      return () => {};
    },
  } as DesktopShell['power'];
  const sync = {
    setApplicationIsActiveted: note('active'),
    setApplicationIsDeactivated: note('inactive'),
    syncWithoutActivate: note('pull'),
  };
  return { manager: SyncDesktopAppActivityManager.create(sync, power), calls, screen };
}

test('polls after the window loses focus, or after it has been focused for 30 minutes', () => {
  const { manager, calls } = start();
  manager.setAppWindowDidBlur();
  advanceMinutes(5);
  manager.setAppWindowDidFocus();
  advanceMinutes(10);
  manager.setAppWindowDidFocus();
  advanceMinutes(23);
  manager.destroy();
  advanceMinutes(60);
  expect(calls).toEqual(['0 inactive', '2 pull', '4 pull', '5 active', '35 inactive', '37 pull']);
});

test('polls less often while the screen is locked', () => {
  const { manager, calls, screen } = start();
  screen.state = 'locked';
  manager.setAppWindowDidBlur();
  advanceMinutes(11);
  screen.state = 'active';
  screen.unlock();
  advanceMinutes(4);
  expect(calls).toEqual(['0 inactive', '10 pull', '13 pull', '15 pull']);
});
