/** The animation state of a row in a `VirtualizedTransitionGroup`. */
export enum ItemStatus {
  /** Not animating. */
  NONE = 0,
  /** Expanding after its item was added. */
  NEW = 1,
  /** Collapsing after its item was removed. */
  DELETED = 2,
}
