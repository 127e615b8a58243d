import { expect, onTestFinished, test, vi } from 'vitest';
import { DesktopRecorder } from '../recorder/DesktopRecorder';
import { DesktopFeatures } from './DesktopFeatures';

test('reports once that the computer has woken up, and nothing while it stays awake', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const recorder = new DesktopRecorder();
  const features = new DesktopFeatures(recorder, async () => ({ destroy() {} }));
  onTestFinished(() => features.destroy());
  const onResume = vi.fn();
  recorder.power.on('resume', onResume);
  features.load();
  await features.loaded;

  vi.advanceTimersByTime(10 * 60_000);
  expect(onResume).not.toHaveBeenCalled();
  // Fake timers stand still while the system time is set, as they do during sleep.
  vi.setSystemTime(Date.now() + 8 * 60 * 60_000);
  vi.advanceTimersByTime(10 * 60_000);
  expect(onResume).toHaveBeenCalledOnce();
});
