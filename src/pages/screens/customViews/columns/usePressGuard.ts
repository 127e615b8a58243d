import { type MouseEvent, type PointerEvent, useRef } from 'react';
import { DRAG_DISTANCE } from '../../../kit/drag/trackDrag';

/** How long, in milliseconds, a press may last while the pointer moves and still count as a click. */
const CLICK_TIMEOUT = 300;

/** Keeps somebody who tries to drag a card that can't be moved from opening it on release. */
export function usePressGuard() {
  const press = useRef({ time: 0, x: 0, y: 0 });
  return {
    onPointerDownCapture({ timeStamp, clientX, clientY }: PointerEvent) {
      press.current = { time: timeStamp, x: clientX, y: clientY };
    },
    onClickCapture(event: MouseEvent) {
      const { time, x, y } = press.current;
      // The keyboard's clicks have no detail.
      if (event.detail === 0 || event.timeStamp - time < CLICK_TIMEOUT) return;
      if (Math.hypot(event.clientX - x, event.clientY - y) > DRAG_DISTANCE) event.stopPropagation();
    },
  };
}
