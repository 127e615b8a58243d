import { PlatformOs } from './enums/PlatformOs';
import { PlatformType } from './enums/PlatformType';
import { PlatformConfig } from './PlatformConfig';

const TAGS = {
  [PlatformOs.MAC_OS]: 'mac',
  [PlatformOs.WINDOWS]: 'win',
  [PlatformOs.UNKNOWN]: 'web',
} as const;

/** How the service knows this kind of client. */
export function getPlatformForApi({ type, os } = PlatformConfig): 'mac' | 'win' | 'web' {
  return type === PlatformType.BROWSER ? 'web' : TAGS[os];
}
