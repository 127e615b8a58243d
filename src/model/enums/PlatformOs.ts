/**
 * Operating systems told apart; for the desktop app, getPlatformForApi() turns UNKNOWN into "web".
 */
export enum PlatformOs {
  UNKNOWN = 'UNKNOWN',
  MAC_OS = 'MAC_OS',
  WINDOWS = 'WINDOWS',
}
