import { MeasuringStrategy, PointerSensor, useSensor } from '@dnd-kit/core';
import { type AnimateLayoutChanges, defaultAnimateLayoutChanges } from '@dnd-kit/sortable';
import { useEffect } from 'react';

/** A hand that moves a little while it clicks must not start a drag, which would swallow the click. */
const POINTER_OPTIONS = { activationConstraint: { distance: 4 } };

export function usePointerSensor() {
  return useSensor(PointerSensor, POINTER_OPTIONS);
}

/** Marks the elements that auto-scroll when an item is dragged to their edge. */
export const SCROLLABLE_CONTAINER_CLASSNAME = 'u-scrolls-on-drag';

/** The `autoScroll` option that scrolls only elements with `SCROLLABLE_CONTAINER_CLASSNAME`. */
export const PANE_AUTO_SCROLL = {
  canScroll: (element: Element) => element.classList.contains(SCROLLABLE_CONTAINER_CLASSNAME),
};

/** Escape cancels a drag. This keeps it from also closing an enclosing dialog. */
export function useEscapeCancelsOnlyDrag(isDragging: boolean): void {
  useEffect(() => {
    if (!isDragging) return;
    const preventEscape = (event: KeyboardEvent) => event.key === 'Escape' && event.preventDefault();
    addEventListener('keydown', preventEscape, true);
    return () => removeEventListener('keydown', preventEscape, true);
  }, [isDragging]);
}

/** Drop targets are measured continuously, because lists scroll, grow and shift during a drag. */
export const measuringConfig = { droppable: { strategy: MeasuringStrategy.Always } };

/** Also animates rows that were moved by something other than a drag. */
export const animateLayoutChanges: AnimateLayoutChanges = (state) =>
  state.isSorting || state.wasDragging ? defaultAnimateLayoutChanges(state) : true;

/** The animation of the drag overlay on drop. The values match --motion-base and --ease-move. */
export const TASK_DROP_ANIMATION = {
  /** In milliseconds. */
  get duration(): number {
    return matchMedia('(prefers-reduced-motion: reduce)').matches ? 1 : 200;
  },
  easing: 'cubic-bezier(0.4, 0, 0.16, 1)',
};

const noAnnouncement = () => undefined;

/**
 * Turns off dnd-kit's screen reader announcements, which read out raw IDs in English. Keyboard users move
 * items with shortcuts instead, and the focus follows the item.
 */
export const SILENT_DRAG = {
  announcements: {
    onDragStart: noAnnouncement,
    onDragOver: noAnnouncement,
    onDragEnd: noAnnouncement,
    onDragCancel: noAnnouncement,
  },
  screenReaderInstructions: { draggable: '' },
};
