/** Moves an element calmly. Gives none where there is nothing to see: whoever waits for the end goes on at once. */
export function playMotion(element: HTMLElement, keyframes: PropertyIndexedKeyframes): Animation | null {
  const style = getComputedStyle(element);
  const duration = Number.parseFloat(style.getPropertyValue('--motion-calm'));
  if (!duration || document.hidden) return null;
  return element.animate(keyframes, { duration, easing: style.getPropertyValue('--ease-move').trim() });
}
