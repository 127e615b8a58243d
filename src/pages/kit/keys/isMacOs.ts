import { PlatformOs } from '../../../model/enums/PlatformOs';
import { getOs } from '../../../model/PlatformConfig';

/** Follows the main process rather than the browser, because other systems can be set to imitate macOS. */
export function isMacOs(): boolean {
  return getOs() === PlatformOs.MAC_OS;
}
