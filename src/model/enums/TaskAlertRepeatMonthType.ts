/** ON_DAY repeats on the same weekday of the same week of the month. */
export enum TaskAlertRepeatMonthType {
  ON_DATE = 'ON_DATE',
  ON_DAY = 'ON_DAY',
}
