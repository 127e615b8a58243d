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
  }
}

/** Recognises the start of a drag. Every draggable element passes its `onPointerDown` on to it. */
export function usePointerSensor() {
  return useSensor(DragSensor, POINTER_OPTIONS);
}
