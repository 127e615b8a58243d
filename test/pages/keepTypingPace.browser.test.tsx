/*
 * Checks that keys typed in one call seem uninterrupted to the page, and that this still works
 * with fake timers. Neither test imports the replaced timers and clock, so these must already be
 * in place.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';

function handleKeys(handle: (event: KeyboardEvent) => void): void {
  addEventListener('keydown', handle);
  onTestFinished(() => removeEventListener('keydown', handle));
}

test('a machine that is slow between two keys makes no pause in typing', async () => {
  const onPause = vi.fn();
  const times: number[] = [];
  let timer: number | undefined;
  handleKeys(({ key, timeStamp }) => {
    times.push(timeStamp, performance.now());
    clearTimeout(timer);
    timer = window.setTimeout(onPause, 200, key);
    // Blocks for longer than the 200 ms timer, which would otherwise be due before the next key
    // clears it.
    for (const end = Date.now() + 300; Date.now() < end; );
  });
  await userEvent.keyboard('abc');
  expect(onPause).not.toHaveBeenCalled();
  // Two blocked handlers separate the first and last reading by at least 600 ms, which the slowed
  // clock shows as about 6 ms.
  expect(Math.max(...times) - Math.min(...times)).toBeLessThan(100);

  // The pause after the last key begins only now, and can still be interrupted.
  dispatchEvent(new KeyboardEvent('keydown', { key: 'd' }));
  await expect.poll(() => onPause.mock.calls).toEqual([['d']]);
});

test('a timer that a key has started on a fake clock can be cleared', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const onPause = vi.fn();
  let timer: number | undefined;
  handleKeys(() => {
    timer = window.setTimeout(onPause, 200);
  });
  await userEvent.keyboard('a');
  clearTimeout(timer);
  vi.advanceTimersByTime(1000);
  expect(onPause).not.toHaveBeenCalled();
  expect(performance.now()).toBeGreaterThanOrEqual(1000);
});
