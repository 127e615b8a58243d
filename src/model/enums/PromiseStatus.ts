/** How far something has come that takes its time. */
export enum PromiseStatus {
  NONE = 'NONE',
  PENDING = 'PENDING',
  RESOLVED = 'RESOLVED',
  REJECTED = 'REJECTED',
}
