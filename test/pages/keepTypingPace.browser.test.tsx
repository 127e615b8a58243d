import { expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';

test('a machine that is slow between two keys makes no pause in typing', async () => {
  const onPause = vi.fn();
  const times: number[] = [];
  let timer: number | undefined;
  const handleKey = ({ key, timeStamp }: KeyboardEvent) => {
    times.push(timeStamp, performance.now());
    clearTimeout(timer);
    timer = window.setTimeout(onPause, 200, key);
    for (const end = Date.now() + 300; Date.now() < end; );
  };
  addEventListener('keydown', handleKey);
  onTestFinished(() => removeEventListener('keydown', handleKey));
  await userEvent.keyboard('abc');
  expect(onPause).not.toHaveBeenCalled();
  expect(new Set(times).size).toBe(1);

  // The pause after the last key begins only now, and can still be interrupted.
  dispatchEvent(new KeyboardEvent('keydown', { key: 'd' }));
  await expect.poll(() => onPause.mock.calls).toEqual([['d']]);
});
