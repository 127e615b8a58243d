/**
 * The three states of a promise, plus NONE, which no promise has.
 */
export enum PromiseStatus {
  NONE = 'NONE',
  PENDING = 'PENDING',
  RESOLVED = 'RESOLVED',
  REJECTED = 'REJECTED',
}
