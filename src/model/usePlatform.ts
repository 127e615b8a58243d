import { PlatformConfig } from './PlatformConfig';

/** Named as a hook for use in components, although the value never changes while a page is open. */
export function usePlatform(): typeof PlatformConfig {
  return PlatformConfig;
}
