/**
 * Tells active boards from archived ones; there is no deleted value.
 */
export enum BoardStatus {
  ACTIVE = 0,
  ARCHIVED = 1,
}
