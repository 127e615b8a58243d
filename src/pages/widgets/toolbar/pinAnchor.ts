import type { ReferenceElement } from '@floating-ui/react-dom';

/**
 * Returns an anchor that stays where the button is now, measured from the start of the view. Adding a
 * member puts another avatar before the button, and a panel that followed it would move away from under the pointer.
 */
export function pinAnchor(button: HTMLElement): ReferenceElement {
  const isRightToLeft = getComputedStyle(button).direction === 'rtl';
  // The view moves when the sidebar opens or closes.
  const view = button.closest('main') ?? document.documentElement;
  const getViewStart = () => view.getBoundingClientRect()[isRightToLeft ? 'right' : 'left'];
  const { x, width } = button.getBoundingClientRect();
  const distance = x - getViewStart();
  return {
    contextElement: button,
    getBoundingClientRect() {
      const { y, height } = button.getBoundingClientRect();
      return new DOMRect(getViewStart() + distance, y, width, height);
    },
  };
}
