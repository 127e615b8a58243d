const EVENTS = ['mousedown', 'click'] as const;

/**
 * Call this when a click changes what is under the pointer. If that click turns out to be the first half of
 * a double click, the second half doesn't reach whatever has appeared there.
 */
export function ignoreDoubleClick(): void {
  // Repeated calls before the next click add nothing, because the listener is always the same function.
  for (const type of EVENTS) window.addEventListener(type, ignoreIfRepeated, true);
}

function ignoreIfRepeated(event: MouseEvent): void {
  // `detail` counts the clicks in quick succession at the same position.
  if (event.detail < 2) {
    for (const type of EVENTS) window.removeEventListener(type, ignoreIfRepeated, true);
    return;
  }
  event.preventDefault();
  event.stopImmediatePropagation();
  // The `pointerdown` before it, which carries no count, may have started a drag.
  if (event.type === 'mousedown') window.dispatchEvent(new PointerEvent('pointercancel'));
}
