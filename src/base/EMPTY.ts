/** The one empty list, for wherever another would mean a change. */
export const EMPTY: readonly never[] = [];
