/**
 * Tells an installation from the Mac store from NONE, the only other value.
 */
export enum PlatformInstaller {
  NONE = 'NONE',
  MAC_STORE = 'MAC_STORE',
}
