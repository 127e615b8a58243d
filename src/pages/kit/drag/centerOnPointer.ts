import type { Modifier } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';
import { clamp } from 'es-toolkit';

/**
 * Keeps the centre of the dragged copy under the pointer. It is for copies that differ in size from what was picked up,
 * or whose original moves when the drag starts.
 */
export const centerOnPointer: Modifier = ({ activatorEvent, draggingNodeRect: copy, transform }) => {
  const press = activatorEvent && getEventCoordinates(activatorEvent);
  if (!copy || !press) return transform;
  return {
    ...transform,
    x: transform.x + press.x - copy.left - copy.width / 2,
    y: transform.y + press.y - copy.top - copy.height / 2,
  };
};

/** The least distance of the pointer from both ends of a dragged copy, in pixels. */
const GRIP = 16;

/**
 * Leaves the copy of a wide row where the row was, if the pointer is on it there, so that the text doesn't jump. Otherwise
 * the copy moves to the pointer.
 */
export const keepUnderPointer: Modifier = (options) => {
  const { activatorEvent, draggingNodeRect: copy, transform } = options;
  const press = activatorEvent && getEventCoordinates(activatorEvent);
  if (!copy || !press) return transform;
  const grabbed = press.x - copy.left;
  return {
    ...transform,
    x: transform.x + grabbed - clamp(grabbed, GRIP, copy.width - GRIP),
    y: centerOnPointer(options).y,
  };
};

export const snapCenterToCursorVertically: Modifier = (options) => ({
  ...options.transform,
  y: centerOnPointer(options).y,
});
