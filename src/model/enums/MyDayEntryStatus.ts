/**
 * Whether a My Day entry is checked, separate from its visibility status.
 */
export enum MyDayEntryStatus {
  UNCHECKED = 0,
  CHECKED = 1,
}
