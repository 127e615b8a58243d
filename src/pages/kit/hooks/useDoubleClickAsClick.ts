import { useEffect } from 'react';
import { EXPANDING_BUTTON } from '../utils/EXPANDING_BUTTON';
import { ignoreClick, ignoreDoubleClick } from '../utils/ignoreDoubleClick';

/** The usual limits for two clicks to count as a double click. */
const MAX_PAUSE_MS = 400;
const MAX_DISTANCE_PX = 4;

function isRepeated(event: MouseEvent, previous: MouseEvent): boolean {
  const distance = Math.hypot(event.clientX - previous.clientX, event.clientY - previous.clientY);
  return event.timeStamp - previous.timeStamp < MAX_PAUSE_MS && distance <= MAX_DISTANCE_PX;
}

const BUTTON = 'button, [role="button"]';
const ROW = 'li, tr';
/**
 * Controls that a second click sets back, and the text beside a switch. A selected row's title and a selected day
 * are pressed, too, but a double click can rename the row and picks a range of one day.
 */
const TOGGLE =
  '[aria-pressed]:not([data-row-focus], [data-day]), [role="checkbox"], [role="switch"], label:has([role="switch"])';

/** A button that users click several times in quick succession, although each click changes its label. */
const REPEATABLE = '[data-repeatable]';

/** What the button says it does. */
const getLabel = (button: Element) => `${button.ariaLabel} ${button.textContent}`;

/**
 * Makes a double click on a toggle or on a button that opens a menu or popover count as one click. Otherwise its second
 * half would set the toggle back, close the popover again or reach whatever has appeared under the pointer. It never
 * reaches another row than the first half, which may have removed or moved its own, nor a button that now does something
 * else, such as "Deselect all". A double click on any other button selects no text. Mount this once per page.
 */
export function useDoubleClickAsClick(): void {
  useEffect(() => {
    const controller = new AbortController();
    // A card or row may stop the events before they bubble up.
    const options = { capture: true, signal: controller.signal };
    let repeatable: MouseEvent | null = null;
    const handleClick = (event: MouseEvent) => {
      const { detail, target } = event;
      if (detail !== 1 || !(target instanceof Element) || !target.closest(`${EXPANDING_BUTTON}, ${TOGGLE}`))
        return;
      repeatable = event;
      ignoreDoubleClick();
    };
    // Unlike the events that `ignoreDoubleClick` stops, this one carries no count. On a popover's backdrop it
    // would close the popover.
    const handlePointerDown = (event: PointerEvent) => {
      if (repeatable && isRepeated(event, repeatable)) event.stopImmediatePropagation();
      else repeatable = null;
    };
    // The first half may have removed the button or switched it off, so the second half would select a word that lies
    // beside or behind it.
    let pressed: { button: Element; label: string; row: Element | null } | null = null;
    let isPressRepeated = false;
    const ignoreChanged = (event: MouseEvent) => {
      if (event.detail < 2 || !(event.target instanceof Element) || !pressed) return;
      const row = event.target.closest(ROW);
      const isInOtherRow = row && pressed.row && row !== pressed.row;
      const { button, label } = pressed;
      const hasOtherLabel =
        button.contains(event.target) && !button.matches(REPEATABLE) && getLabel(button) !== label;
      if (isInOtherRow || hasOtherLabel) ignoreClick(event);
    };
    const handleMouseDown = (event: MouseEvent) => {
      const { detail, target } = event;
      isPressRepeated = detail > 1;
      if (isPressRepeated || !(target instanceof Element)) {
        ignoreChanged(event);
        return;
      }
      const button = target.closest(BUTTON);
      pressed = button && { button, label: getLabel(button), row: target.closest(ROW) };
    };
    const handleMouseUp = () => {
      isPressRepeated = false;
    };
    const handleSelectStart = (event: Event) => {
      const element = event.target instanceof Element ? event.target : (event.target as Node).parentElement;
      const isField = element?.closest('input, textarea, [contenteditable="true"]');
      if (isPressRepeated && pressed && !isField) event.preventDefault();
    };
    window.addEventListener('click', handleClick, options);
    window.addEventListener('click', ignoreChanged, options);
    window.addEventListener('pointerdown', handlePointerDown, options);
    window.addEventListener('mousedown', handleMouseDown, options);
    window.addEventListener('mouseup', handleMouseUp, options);
    window.addEventListener('selectstart', handleSelectStart, options);
    return () => controller.abort();
  }, []);
}
