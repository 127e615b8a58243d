/**
 * Call this when a click changes what is under the pointer. If that click turns out to be the first half of
 * a double click, the second half doesn't reach whatever has appeared there.
 */
export function ignoreDoubleClick(): void {
  const controller = new AbortController();
  const ignoreIfRepeated = (event: MouseEvent) => {
    // `detail` counts the clicks in quick succession at the same position.
    if (event.detail < 2) return controller.abort();
    event.preventDefault();
    event.stopImmediatePropagation();
    // The `pointerdown` before it, which carries no count, may have started a drag.
    if (event.type === 'mousedown') window.dispatchEvent(new PointerEvent('pointercancel'));
  };
  for (const type of ['mousedown', 'click'] as const) {
    window.addEventListener(type, ignoreIfRepeated, { capture: true, signal: controller.signal });
  }
}
