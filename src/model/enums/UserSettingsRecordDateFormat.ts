/**
 * Order of month and day in a date; month first is 0.
 */
export enum UserSettingsRecordDateFormat {
  MM_DD_YY = 0,
  DD_MM_YY = 1,
}
