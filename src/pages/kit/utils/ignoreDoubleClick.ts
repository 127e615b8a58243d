const EVENTS = ['mousedown', 'click'] as const;

/**
 * Call this when a click changes what is under the pointer. If that click turns out to be the first half of
 * a double click, the second half doesn't reach whatever has appeared there.
 */
export function ignoreDoubleClick(): void {
  // Repeated calls before the next click add nothing, because the listener is always the same function.
  for (const type of EVENTS) window.addEventListener(type, ignoreIfRepeated, true);
  window.addEventListener('pointerdown', keepFocusIfDisabled, true);
}

/**
 * A disabled button gets no mouse events that could be stopped, but the browser still takes the focus away from the
 * field in which the user is about to type.
 */
function keepFocusIfDisabled({ target }: PointerEvent): void {
  const focused = document.activeElement;
  if (!(target instanceof Element && target.closest(':disabled') && focused instanceof HTMLElement)) return;
  setTimeout(() => {
    if (document.activeElement === document.body) focused.focus({ preventScroll: true });
  });
}

function ignoreIfRepeated(event: MouseEvent): void {
  // `detail` counts the clicks in quick succession at the same position.
  if (event.detail < 2) {
    // The page may have changed when the pointer was released, so before the click event of the first half.
    if (event.type === 'click') return;
    for (const type of EVENTS) window.removeEventListener(type, ignoreIfRepeated, true);
    window.removeEventListener('pointerdown', keepFocusIfDisabled, true);
    return;
  }
  ignoreClick(event);
}

/** Stops a "mousedown" or "click" before it reaches the page. */
export function ignoreClick(event: MouseEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
  // The `pointerdown` before it, which carries no count, may have started a drag.
  if (event.type === 'mousedown') window.dispatchEvent(new PointerEvent('pointercancel'));
}
