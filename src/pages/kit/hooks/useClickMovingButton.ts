import { useEffect } from 'react';

/** How far the pointer can slip while it clicks, in pixels. */
const MAX_DISTANCE = 4;

const CLICKABLE = 'a[href], button, label, summary, [role="button"], [role="option"], [role^="menuitem"]';
/** These follow the pointer themselves while it is pressed. */
const FIELDS =
  'input:not([type="checkbox"], [type="radio"]), select, textarea, [contenteditable="true"], iframe';

/**
 * Lets a click reach a button that moves away under the resting pointer, for example because its panel is still sliding
 * in, or because the field that loses the focus changes its height. The browser would otherwise click what the button
 * and the place of the release have in common. Mount this once per page.
 */
export function useClickMovingButton(): void {
  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    let pointer: PointerEvent | null = null;
    let press: { target: Element; event: PointerEvent } | null = null;
    const handlePointerDown = (event: PointerEvent) => {
      press = null;
      // The browser itself lets what a finger touches follow it.
      pointer = event.pointerType === 'touch' ? null : event;
    };
    // At this event, what can be dragged by its button has already captured the pointer, and keeps it.
    const handleMouseDown = (event: MouseEvent) => {
      const { target, button } = event;
      // An event that a script has dispatched belongs to no pointer, and nothing can be captured for it.
      if (!event.isTrusted || !pointer || button !== 0 || !(target instanceof Element)) return;
      if (!target.closest(CLICKABLE) || target.closest(FIELDS)) return;
      const { pointerId } = pointer;
      if (event.composedPath().some((node) => node instanceof Element && node.hasPointerCapture(pointerId)))
        return;
      // Not the button, because its handlers may depend on which part of it was pressed.
      target.setPointerCapture(pointerId);
      press = { target, event: pointer };
    };
    const handlePointerMove = ({ clientX, clientY, pointerId }: PointerEvent) => {
      if (!press) return;
      const { target, event } = press;
      if (Math.hypot(clientX - event.clientX, clientY - event.clientY) <= MAX_DISTANCE) return;
      press = null;
      if (target.hasPointerCapture(pointerId)) target.releasePointerCapture(pointerId);
    };
    window.addEventListener('pointerdown', handlePointerDown, options);
    window.addEventListener('mousedown', handleMouseDown, options);
    window.addEventListener('pointermove', handlePointerMove, options);
    return () => controller.abort();
  }, []);
}
