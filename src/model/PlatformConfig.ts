import { readSetting } from './config/readSetting';
import { PlatformInstaller } from './enums/PlatformInstaller';
import { PlatformOs } from './enums/PlatformOs';
import { PlatformType } from './enums/PlatformType';

/** Whether this is the build of the Mac App Store. */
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
  const { VelmoDesktopBridge: bridge, process } = globalThis as {
    VelmoDesktopBridge?: { readonly platform: string };
    process?: NodeJS.Process;
  };
  const platform = bridge?.platform ?? process?.platform;
  // Other systems play Windows unless the setting says otherwise.
  const isMac = platform === 'darwin' || (platform !== 'win32' && process?.env.VELMO_OS === 'mac');
  return isMac ? PlatformOs.MAC_OS : PlatformOs.WINDOWS;
}

/** What runs here. Read on use: a page learns its system from the bridge, which it gets after this module has loaded. */
export const PlatformConfig = {
  get installer(): PlatformInstaller {
    return getInstaller();
  },
  get os(): PlatformOs {
    return getOs();
  },
  type: getType(),
};
