/** How far ahead a view by due date looks. The members are in the order of the picker. */
export enum CustomViewDuration {
  DAYS_7 = 'DAYS_7',
  DAYS_14 = 'DAYS_14',
  WEEKS_4 = 'WEEKS_4',
  MONTHS_3 = 'MONTHS_3',
  MONTHS_6 = 'MONTHS_6',
  MONTHS_12 = 'MONTHS_12',
}

/** Found in views that were created long ago. It can be shown, but no longer chosen. */
export enum CustomViewDurationDeprecated {
  TOMORROW = 'TOMORROW',
}

/** The number of columns of the durations that have one column for each day. */
export const CUSTOM_VIEW_DAY_DURATIONS: Partial<Record<string, number>> = {
  [CustomViewDuration.DAYS_7]: 7,
  [CustomViewDuration.DAYS_14]: 14,
  [CustomViewDurationDeprecated.TOMORROW]: 2,
};

/** The number of columns of the durations that have one column for each month. */
export const CUSTOM_VIEW_MONTH_DURATIONS: Partial<Record<string, number>> = {
  [CustomViewDuration.MONTHS_3]: 3,
  [CustomViewDuration.MONTHS_6]: 6,
  [CustomViewDuration.MONTHS_12]: 12,
};
