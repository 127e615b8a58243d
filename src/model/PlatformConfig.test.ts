/*
 * Tests how the operating system and installer are detected and turned into the platform name for
 * the API. The tests replace globals and environment variables after the import, which works
 * because `os` and `installer` are getters that read them on access.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { PlatformInstaller } from './enums/PlatformInstaller';
import { PlatformOs } from './enums/PlatformOs';
import { PlatformType } from './enums/PlatformType';
import { getPlatformForApi } from './getPlatformForApi';
import { PlatformConfig } from './PlatformConfig';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

// `VELMO_OS` counts only on systems other than Windows and macOS: "mac" changes the result on
// `linux` but is ignored on `win32`.
test.each([
  ['win32', '', 'win'],
  ['win32', 'mac', 'win'],
  ['darwin', '', 'mac'],
  ['linux', '', 'win'],
  ['linux', 'mac', 'mac'],
])('the main process on %s with VELMO_OS "%s" reports the platform "%s"', (platform, setting, expected) => {
  vi.stubGlobal('process', { platform, env: { VELMO_OS: setting } });
  expect(getPlatformForApi()).toBe(expected);
});

test('a page reads the operating system from its bridge', () => {
  vi.stubGlobal('VelmoDesktopBridge', { platform: 'darwin' });
  // Shows that a page without a `process` global works from the bridge alone.
  vi.stubGlobal('process', undefined);
  expect(PlatformConfig.os).toBe(PlatformOs.MAC_OS);
  expect(getPlatformForApi()).toBe('mac');
});

test('reports "web" for browsers and unknown systems, and detects the Mac App Store build', () => {
  const { NONE } = PlatformInstaller;
  const browser = { type: PlatformType.BROWSER, os: PlatformOs.WINDOWS, installer: NONE };
  const unknown = { type: PlatformType.DESKTOP_APP, os: PlatformOs.UNKNOWN, installer: NONE };
  // A browser gives "web" even though its system is Windows, and a desktop app does so when its
  // system is unknown.
  expect([getPlatformForApi(browser), getPlatformForApi(unknown)]).toEqual(['web', 'web']);

  vi.stubEnv('VELMO_INSTALLER', 'mac store');
  expect(PlatformConfig.installer).toBe(PlatformInstaller.MAC_STORE);
});
