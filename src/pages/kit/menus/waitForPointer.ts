import type { RefObject } from 'react';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** In pixels. Nobody moves the pointer in a perfectly straight line. */
const PATH_TOLERANCE = 10;

/** How long, in milliseconds, the pointer may pause on its way to a menu. */
const PAUSE = 300;

/** Whether a point lies on a path from `start` to the side of the box that faces it. */
function isOnWay({ x, y }: Point, start: Point, box: DOMRect): boolean {
  const side = start.x < box.left ? box.left : box.right;
  const progress = (x - start.x) / (side - start.x);
  const top = start.y + (box.top - start.y) * progress;
  const bottom = start.y + (box.bottom - start.y) * progress;
  // At first, a pointer that moves straight up or down looks as if it were on its way.
  const tolerance = Math.min(PATH_TOLERANCE, Math.abs(x - start.x));
  return progress > 0 && progress <= 1 && y >= top - tolerance && y <= bottom + tolerance;
}

/**
 * Calls `callback`, which closes or replaces an open menu, after `delay` milliseconds, but not while the pointer is on
 * its way from `start` to the menu. Returns a function that cancels the call.
 */
export function waitForPointer(
  start: Point,
  menu: RefObject<Element | null> | null,
  delay: number,
  callback: () => void,
): () => void {
  const cancel = () => {
    clearTimeout(timer);
    window.removeEventListener('pointermove', handleMove);
  };
  const finish = () => {
    cancel();
    callback();
  };
  let timer = setTimeout(finish, delay);
  const handleMove = ({ clientX: x, clientY: y }: PointerEvent) => {
    const box = menu?.current?.getBoundingClientRect();
    if (!box || !isOnWay({ x, y }, start, box)) return;
    clearTimeout(timer);
    timer = setTimeout(finish, PAUSE);
  };
  window.addEventListener('pointermove', handleMove);
  return cancel;
}
