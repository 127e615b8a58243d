/*
 * Covers two things that `DesktopFeatures` does once the native desktop has loaded: noticing that
 * the computer has slept, and renewing an enabled login item. Both tests pass in a minimal desktop
 * and wait for `loaded`, because nothing is followed or renewed before that.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DesktopRecorder } from '../recorder/DesktopRecorder';
import { DesktopFeatures } from './DesktopFeatures';
import { AutostartEntry } from './linux/AutostartEntry';

test('reports once that the computer has woken up, and nothing while it stays awake', async () => {
  // The clock must be replaced before `load`, which starts the interval that checks for sleep.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const recorder = new DesktopRecorder();
  const features = new DesktopFeatures(recorder, async () => ({ destroy() {} }));
  onTestFinished(() => features.destroy());
  const onResume = vi.fn();
  recorder.power.on('resume', onResume);
  features.load();
  await features.loaded;

  // This covers 60 checks, 10 seconds apart, and each gap stays below the 30 seconds that count as
  // sleep.
  vi.advanceTimersByTime(10 * 60_000);
  expect(onResume).not.toHaveBeenCalled();
  // Fake timers stand still while the system time is set, as they do during sleep.
  vi.setSystemTime(Date.now() + 8 * 60 * 60_000);
  // The first check sees a gap of eight hours and reports it. It also stores the new time, so the
  // other 59 stay silent.
  vi.advanceTimersByTime(10 * 60_000);
  expect(onResume).toHaveBeenCalledOnce();
});

test.runIf(process.platform === 'linux')(
  'an enabled login item follows the application to its new folder',
  async () => {
    const folder = mkdtempSync(join(tmpdir(), 'velmo-login-'));
    onTestFinished(() => rmSync(folder, { recursive: true }));
    const path = join(folder, 'autostart/velmo.desktop');
    // Stands for one launch of the application from the given path, up to its end.
    const start = async (program: string) => {
      const loginItem = new AutostartEntry([program], folder);
      const features = new DesktopFeatures(new DesktopRecorder(), async () => ({ loginItem, destroy() {} }));
      features.load();
      await features.loaded;
      features.destroy();
      return loginItem;
    };
    const loginItem = await start('/old/velmo');
    expect(existsSync(path)).toBe(false);
    loginItem.setEnabled(true);
    // Loading finds the entry enabled and writes it again, now with the new path.
    await start('/new/velmo');
    expect(readFileSync(path, 'utf8')).toContain('/new/velmo');

    // The user has switched the entry off in the desktop's own settings.
    writeFileSync(path, `${readFileSync(path, 'utf8')}Hidden=true\n`);
    // A hidden entry counts as disabled, so loading must not write it again and thereby undo the
    // user's choice.
    expect((await start('/newer/velmo')).isEnabled()).toBe(false);
  },
);
