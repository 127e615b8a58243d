/** What a row of a `VirtualizedTransitionGroup` is doing. */
export enum ItemStatus {
  /** At rest. */
  NONE = 0,
  /** Growing in. */
  NEW = 1,
  /** Collapsing; its item is gone already. */
  DELETED = 2,
}
