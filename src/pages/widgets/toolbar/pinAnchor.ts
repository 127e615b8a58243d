import type { ReferenceElement } from '@floating-ui/react-dom';

/**
 * Returns an anchor that stays where the button is now, measured from the start of the group that contains it. Adding a
 * member puts another avatar before the button, and a panel that followed it would move away from under the pointer.
 */
export function pinAnchor(button: HTMLElement): ReferenceElement {
  const isRightToLeft = getComputedStyle(button).direction === 'rtl';
  const group = button.parentElement ?? button;
  const getGroupStart = () => group.getBoundingClientRect()[isRightToLeft ? 'right' : 'left'];
  const { x, width } = button.getBoundingClientRect();
  const distance = x - getGroupStart();
  return {
    contextElement: button,
    getBoundingClientRect() {
      const { y, height } = button.getBoundingClientRect();
      return new DOMRect(getGroupStart() + distance, y, width, height);
    },
  };
}
