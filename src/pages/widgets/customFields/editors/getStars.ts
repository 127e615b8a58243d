export const MAX_STARS = 5;

/** Returns the rating at a position on the row of stars, from 0 to 100. Its very start means no rating. */
export function getStars(percentage: number): number {
  return percentage < 12 ? 0 : Math.ceil(percentage / (100 / MAX_STARS));
}
