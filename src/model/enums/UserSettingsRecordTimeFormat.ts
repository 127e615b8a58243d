/**
 * Clock used for times; the values are 0 and 1, not 12 and 24.
 */
export enum UserSettingsRecordTimeFormat {
  CLOCK_12 = 0,
  CLOCK_24 = 1,
}
