/**
 * State of a whole checklist, which has no checked value of its own.
 */
export enum CardCheckListStatus {
  ACTIVE = 0,
  DELETED = 1,
}
