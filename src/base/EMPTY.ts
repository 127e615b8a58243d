/** A shared empty array, for places where a new array would be mistaken for a change. */
export const EMPTY: readonly never[] = [];
