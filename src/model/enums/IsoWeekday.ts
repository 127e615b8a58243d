/** ISO 8601 numbering: Monday is 1 and Sunday is 7, not 0. */
export const IsoWeekday = {
  MONDAY: 1,
  TUESDAY: 2,
  WEDNESDAY: 3,
  THURSDAY: 4,
  FRIDAY: 5,
  SATURDAY: 6,
  SUNDAY: 7,
} as const;

export type IsoWeekday = (typeof IsoWeekday)[keyof typeof IsoWeekday];

/** Used if the user has not chosen a first day of the week. */
export const DEFAULT_WEEK_START_DAY: IsoWeekday = IsoWeekday.MONDAY;

export function isValidIsoWeekday(value: unknown): value is IsoWeekday {
  return typeof value === 'number' && Number.isInteger(value) && value >= 1 && value <= 7;
}
