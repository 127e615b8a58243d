/**
 * Kind of client; for BROWSER, getPlatformForApi() returns "web" whatever the system.
 */
export enum PlatformType {
  BROWSER = 'BROWSER',
  DESKTOP_APP = 'DESKTOP_APP',
}
