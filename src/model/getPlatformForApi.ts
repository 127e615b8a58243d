import { PlatformOs } from './enums/PlatformOs';
import { PlatformType } from './enums/PlatformType';
import { PlatformConfig } from './PlatformConfig';

const TAGS = {
  [PlatformOs.MAC_OS]: 'mac',
  [PlatformOs.WINDOWS]: 'win',
  [PlatformOs.UNKNOWN]: 'web',
} as const;

/** Returns the platform name that is sent to the service. */
export function getPlatformForApi({ type, os } = PlatformConfig): 'mac' | 'win' | 'web' {
  return type === PlatformType.BROWSER ? 'web' : TAGS[os];
}
