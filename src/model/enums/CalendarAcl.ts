/**
 * Access levels of a calendar, numbered upwards from reading to owning.
 */
export enum CalendarAcl {
  READER = 0,
  WRITER = 1,
  OWNER = 2,
}
