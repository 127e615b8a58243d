/**
 * Choices for when a reminder is due: a plain offset, or a morning or night relative to the day.
 * The strings hold no numbers, so each needs its own conversion.
 */
export enum UserReminderPreset {
  OnTime = 'onTime',
  FiveMinutesBefore = 'fiveMinutesBefore',
  TenMinutesBefore = 'tenMinutesBefore',
  FifteenMinutesBefore = 'fifteenMinutesBefore',
  ThirtyMinutesBefore = 'thirtyMinutesBefore',
  OneHourBefore = 'oneHourBefore',
  OneDayBefore = 'oneDayBefore',
  SameDayInMorning = 'sameDayInMorning',
  OneDayBeforeAtNight = 'oneDayBeforeAtNight',
  OneDayBeforeInMorning = 'oneDayBeforeInMorning',
  TwoDaysBeforeInMorning = 'twoDaysBeforeInMorning',
  OneWeekBeforeInMorning = 'oneWeekBeforeInMorning',
}
