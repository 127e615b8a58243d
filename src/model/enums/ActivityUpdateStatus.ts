/**
 * Numbers the states of an activity update; Active is 0, which is falsy.
 */
export enum ActivityUpdateStatus {
  Active = 0,
  Interacted = 1,
  Deleted = 2,
}
