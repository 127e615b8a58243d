/**
 * Animates an element with the `--motion-calm` duration. Returns null if the window is hidden or the duration
 * is zero or unset; the caller should then treat the animation as finished.
 */
export function playMotion(element: HTMLElement, keyframes: PropertyIndexedKeyframes): Animation | null {
  const style = getComputedStyle(element);
  const calm = style.getPropertyValue('--motion-calm').trim();
  // The build shortens "400ms" to ".4s".
  const duration = Number.parseFloat(calm) * (calm.endsWith('ms') ? 1 : 1000);
  if (!duration || document.hidden) return null;
  return element.animate(keyframes, { duration, easing: style.getPropertyValue('--ease-move').trim() });
}
