/** How many pixels of rows a virtualised list renders above and below the viewport. */
export function getThresholdHeight(): number {
  return Math.max(window.innerHeight, 500);
}
