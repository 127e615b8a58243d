import { useLayoutEffect } from 'react';
import { ignoreClickOfPress } from '../drag/ignoreClickOfPress';
import { EXPANDING_BUTTON } from '../utils/EXPANDING_BUTTON';

/** Whether the element is in the same dialog as a field that shows a list. */
function isBesideOpenField(element: Element): boolean {
  const dialog = element.closest('[role="dialog"]');
  return !!dialog?.querySelector('[role="combobox"][aria-expanded="true"]');
}

/**
 * A dialog's main button, such as "Save", or one with the attribute `data-follows-menu`, such as "Add action". A menu that
 * fills in a part of the dialog often stays open after a choice, and the next thing that the user wants is one of these.
 */
const NEXT_BUTTON_OF_DIALOG = '[role="dialog"] :is(.u-button--main, [data-follows-menu])';

/**
 * Keeps a press of the pointer that closes an open menu from also clicking what is below it. Only the button of another
 * menu still opens that one, as in a menu bar, the button that comes next in a dialog acts at once, and the list of a
 * field doesn't hold back any click in the field's dialog.
 */
export function useDismissingPress(isOpen: boolean): void {
  useLayoutEffect(() => {
    if (!isOpen) return;
    const controller = new AbortController();
    const options = { signal: controller.signal, capture: true };
    let isPressed = false;
    const handlePress = ({ target }: PointerEvent) => {
      isPressed =
        target instanceof Element &&
        !target.closest(EXPANDING_BUTTON) &&
        !target.closest(NEXT_BUTTON_OF_DIALOG) &&
        !isBesideOpenField(target);
    };
    const handleRelease = () => {
      isPressed = false;
    };
    window.addEventListener('pointerdown', handlePress, options);
    window.addEventListener('pointerup', handleRelease, options);
    window.addEventListener('pointercancel', handleRelease, options);
    return () => {
      controller.abort();
      if (isPressed) ignoreClickOfPress();
    };
  }, [isOpen]);
}
