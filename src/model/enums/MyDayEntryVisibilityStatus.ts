/** Both kinds of dismissed entries are hidden; pinned ones stay above the others. */
export enum MyDayEntryVisibilityStatus {
  DEFAULT = 0,
  PINNED = 1,
  DISMISSED = 2,
  AUTO_DISMISSED = 3,
}
