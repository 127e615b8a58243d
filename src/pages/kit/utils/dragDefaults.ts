import { MeasuringStrategy, PointerSensor, useSensor } from '@dnd-kit/core';
import { type AnimateLayoutChanges, defaultAnimateLayoutChanges } from '@dnd-kit/sortable';

/** A drag starts with the first pixel of movement, so a click never does. */
const POINTER_OPTIONS = { activationConstraint: { distance: 1 } };

export function usePointerSensor() {
  return useSensor(PointerSensor, POINTER_OPTIONS);
}

/** Marks the elements that scroll when something is dragged to their edge. */
export const SCROLLABLE_CONTAINER_CLASSNAME = 'u-scrolls-on-drag';

/** Lists scroll, grow and make room while something is dragged over them. */
export const measuringConfig = { droppable: { strategy: MeasuringStrategy.Always } };

/** Rows also slide to their place when something else than a drag moved them. */
export const animateLayoutChanges: AnimateLayoutChanges = (state) =>
  state.isSorting || state.wasDragging ? defaultAnimateLayoutChanges(state) : true;

/** How the dragged copy settles in its new place; the values of --motion-base and --ease-move. */
export const TASK_DROP_ANIMATION = {
  /** In milliseconds. */
  get duration(): number {
    return matchMedia('(prefers-reduced-motion: reduce)').matches ? 1 : 200;
  },
  easing: 'cubic-bezier(0.4, 0, 0.16, 1)',
};

const sayNothing = () => undefined;

/** The toolkit would read out ids, in English. Without a pointer, things move by keys and the focus follows them. */
export const SILENT_DRAG = {
  announcements: {
    onDragStart: sayNothing,
    onDragOver: sayNothing,
    onDragEnd: sayNothing,
    onDragCancel: sayNothing,
  },
  screenReaderInstructions: { draggable: '' },
};
