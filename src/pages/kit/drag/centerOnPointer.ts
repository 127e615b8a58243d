import type { Modifier } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';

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

export const snapCenterToCursorVertically: Modifier = (options) => ({
  ...options.transform,
  y: centerOnPointer(options).y,
});
