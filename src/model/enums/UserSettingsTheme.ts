/** AUTO follows the system's dark mode. */
export enum UserSettingsTheme {
  AUTO = 0,
  LIGHT = 1,
  DARK = 2,
}
