import { readSetting } from './config/readSetting';
import { PlatformInstaller } from './enums/PlatformInstaller';
import { PlatformOs } from './enums/PlatformOs';
import { PlatformType } from './enums/PlatformType';
import { runtime } from './runtime';

/** Whether this is the Mac App Store build. */
export function isMacStore(): boolean {
  return readSetting('VELMO_INSTALLER', 'velmo-installer') === 'mac store';
}

export function getType(): PlatformType {
  return PlatformType.DESKTOP_APP;
}

export function getInstaller(): PlatformInstaller {
  return isMacStore() ? PlatformInstaller.MAC_STORE : PlatformInstaller.NONE;
}

export function getOs(): PlatformOs {
  const { VelmoDesktopBridge: bridge, process } = runtime;
  const platform = bridge?.platform ?? process?.platform;
  // Other systems, such as Linux, behave like Windows unless VELMO_OS is "mac".
  const isMac = platform === 'darwin' || (platform !== 'win32' && process?.env.VELMO_OS === 'mac');
  return isMac ? PlatformOs.MAC_OS : PlatformOs.WINDOWS;
}

/**
 * Describes the current platform. It uses getters because a page reads the operating system from the bridge,
 * which may be installed after this module has loaded.
 */
export const PlatformConfig = {
  get installer(): PlatformInstaller {
    return getInstaller();
  },
  get os(): PlatformOs {
    return getOs();
  },
  type: getType(),
};
