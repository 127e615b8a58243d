import { PlatformConfig } from './PlatformConfig';

/** A hook by its use, though nothing here ever changes while a page lives. */
export function usePlatform(): typeof PlatformConfig {
  return PlatformConfig;
}
