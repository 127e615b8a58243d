/*
 * Checks with fake timers that a job with a lifetime of 10 seconds has a result after 9 seconds
 * but none after 11.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { BackgroundTasks } from './BackgroundTasks';

test('a job has no result after its lifetime', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const tasks = new BackgroundTasks();
  const id = tasks.start('anna', 10, () => 'report');

  vi.advanceTimersByTime(9000);
  expect(tasks.getResult('anna', id)).toBe('report');
  vi.advanceTimersByTime(2000);
  expect(tasks.getResult('anna', id)).toBeUndefined();
});
