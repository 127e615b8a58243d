import { PointerSensor, type PointerSensorOptions, type PointerSensorProps, useSensor } from '@dnd-kit/core';
import type { PointerEvent } from 'react';
import { flushSync } from 'react-dom';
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
    // dnd-kit reports the end of a drag only if its start has rendered. A quick release can come before that.
    super({ ...props, onStart: (coordinates) => flushSync(() => props.onStart(coordinates)) });
    repeatLastMove();
  }
}

/**
 * Repeats the last movement before the coming release, and renders its result. Browsers merge quick movements, so that
 * the one that starts a drag can also be the last, and the release can come before a movement has rendered. In both
 * cases, the drop would otherwise miss the place under the pointer.
 */
function repeatLastMove(): void {
  const controller = new AbortController();
  const options = { capture: true, signal: controller.signal };
  let last: globalThis.PointerEvent | undefined;
  const remember = (event: globalThis.PointerEvent) => {
    last = event;
  };
  const repeat = () => {
    controller.abort();
    if (last) flushSync(() => document.dispatchEvent(new PointerEvent('pointermove', last)));
  };
  window.addEventListener('pointermove', remember, options);
  window.addEventListener('pointerup', repeat, options);
}

/** Recognises the start of a drag. Every draggable element passes its `onPointerDown` on to it. */
export function usePointerSensor() {
  return useSensor(DragSensor, POINTER_OPTIONS);
}
