/**
 * State of a custom view; ACTIVE is 0, so compare it explicitly.
 */
export enum CustomViewStatus {
  ACTIVE = 0,
  DELETED = 1,
}
