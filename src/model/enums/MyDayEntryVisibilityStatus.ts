/** DISMISSED and AUTO_DISMISSED entries are hidden. PINNED entries are listed first. */
export enum MyDayEntryVisibilityStatus {
  DEFAULT = 0,
  PINNED = 1,
  DISMISSED = 2,
  AUTO_DISMISSED = 3,
}
