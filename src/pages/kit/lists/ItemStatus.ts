/** What a row of a `VirtualizedTransitionGroup` is doing. */
export const ItemStatus = Object.freeze({
  /** At rest. */
  NONE: 0,
  /** Growing in. */
  NEW: 1,
  /** Collapsing; its item is gone already. */
  DELETED: 2,
});

export type ItemStatus = (typeof ItemStatus)[keyof typeof ItemStatus];
