/** How many pixels above and below the visible part a long list keeps drawn. */
export function getThresholdHeight(): number {
  return Math.max(window.innerHeight, 500);
}
