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
    const repeatLastMove = watchMoves();
    const onStart: typeof props.onStart = (coordinates) => {
      // dnd-kit reports the end of a drag only if its start has rendered. A quick release can come before that.
      flushSync(() => props.onStart(coordinates));
      repeatLastMove();
    };
    super({ ...props, onStart });
  }
}

/**
 * Follows the pointer until the button is released. The returned function repeats the last movement if its result hasn't
 * been painted, and renders that at once. The movement that starts a drag needs it, because browsers merge quick
 * movements, so that it can also be the last. So does the one before the release. The drop would otherwise miss the place
 * under the pointer.
 */
function watchMoves(): () => void {
  const controller = new AbortController();
  const options = { capture: true, signal: controller.signal };
  let last: globalThis.PointerEvent | undefined;
  let cancelForgetting = () => {};
  const repeat = () => {
    if (last) flushSync(() => document.dispatchEvent(new PointerEvent('pointermove', last)));
  };
  const remember = (event: globalThis.PointerEvent) => {
    last = event;
    cancelForgetting();
    // What comes under a resting pointer later is no target.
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
  return repeat;
}

/** Recognises the start of a drag. Every draggable element passes its `onPointerDown` on to it. */
export function usePointerSensor() {
  return useSensor(DragSensor, POINTER_OPTIONS);
}
