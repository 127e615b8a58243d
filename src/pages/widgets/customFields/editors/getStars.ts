export const MAX_STARS = 5;

/** Where the first star begins, in percent. A press before it means no rating. */
const FIRST_STAR = 7;

/** Returns the rating at a position on the row of stars, from 0 to 100. */
export function getStars(percentage: number): number {
  return percentage < FIRST_STAR ? 0 : Math.ceil(percentage / (100 / MAX_STARS));
}
