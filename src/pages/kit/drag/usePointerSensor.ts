import { PointerSensor, type PointerSensorOptions, type PointerSensorProps, useSensor } from '@dnd-kit/core';
import type { PointerEvent } from 'react';
import { flushSync } from 'react-dom';
import { afterPaint } from '../utils/afterPaint';
import { DRAG_DISTANCE } from './trackDrag';

const POINTER_OPTIONS = { activationConstraint: { distance: DRAG_DISTANCE } };

function canStartDrag({ currentTarget, target, nativeEvent }: PointerEvent): boolean {
  const element = target as Element;
  return (
    nativeEvent.isPrimary &&
    nativeEvent.button === 0 &&
    // React also bubbles events from the item's menus and dialogs, which are in portals.
    currentTarget.contains(element) &&
    // In a text field that has the focus, dragging selects text.
    !element.matches('input:focus')
  );
}

class DragSensor extends PointerSensor {
  static override activators = [
    {
      eventName: 'onPointerDown' as const,
      handler: (event: PointerEvent, { onActivation }: PointerSensorOptions) => {
        if (!canStartDrag(event)) return false;
        onActivation?.({ event: event.nativeEvent });
        return true;
      },
    },
  ];

  constructor(props: PointerSensorProps) {
    const startAtPointer = followPointer(props.activeNode.node.current);
    super({
      ...props,
      onStart: (coordinates) => startAtPointer(() => props.onStart(coordinates)),
    });
  }
}

/**
 * Follows the pointer from the press until the release, so that a quick drop lands where the pointer is. Browsers merge
 * quick movements. The one that starts a drag can therefore also be the last, and the release can come before a movement
 * has rendered. In both cases, the movement is repeated. The returned function starts the drag.
 */
function followPointer(item: HTMLElement | null): (start: () => void) => void {
  const controller = new AbortController();
  const options = { capture: true, signal: controller.signal };
  /** The last movement, until its result has been painted. What later comes under a resting pointer is no target. */
  let last: globalThis.PointerEvent | undefined;
  let cancelForgetting = () => {};
  const repeat = () => {
    if (last) flushSync(() => document.dispatchEvent(new PointerEvent('pointermove', last)));
  };
  const remember = (event: globalThis.PointerEvent) => {
    last = event;
    cancelForgetting();
    cancelForgetting = afterPaint(() => {
      last = undefined;
    });
  };
  const finish = () => {
    controller.abort();
    repeat();
  };
  window.addEventListener('pointermove', remember, options);
  window.addEventListener('pointerup', finish, options);
  window.addEventListener('pointercancel', () => controller.abort(), options);

  return (start) => {
    // Picking up an item can move its neighbours to where the pointer is.
    if (last && item && isOver(item, last)) last = undefined;
    // dnd-kit reports the end of a drag only if its start has rendered.
    flushSync(start);
    repeat();
  };
}

function isOver(element: HTMLElement, { clientX: x, clientY: y }: MouseEvent): boolean {
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return x >= left && x <= right && y >= top && y <= bottom;
}

/** Recognises the start of a drag. Every draggable element passes its `onPointerDown` on to it. */
export function usePointerSensor() {
  return useSensor(DragSensor, POINTER_OPTIONS);
}
