import { MeasuringStrategy } from '@dnd-kit/core';
import { type AnimateLayoutChanges, defaultAnimateLayoutChanges } from '@dnd-kit/sortable';
import type { CSSProperties } from 'react';

/** Drop targets are measured continuously, because lists scroll, grow and shift during a drag. */
export const measuringConfig = { droppable: { strategy: MeasuringStrategy.Always } };

/** Also animates rows that were moved by something other than a drag. */
export const animateLayoutChanges: AnimateLayoutChanges = (state) =>
  state.isSorting || state.wasDragging ? defaultAnimateLayoutChanges(state) : true;

/** While the overlay flies to its place, the next drag can already start below it. */
export const OVERLAY_STYLE: CSSProperties = { pointerEvents: 'none' };

/** The animation of the drag overlay on drop. The values match --motion-base and --ease-move. */
export const TASK_DROP_ANIMATION = {
  /** In milliseconds. */
  get duration(): number {
    return matchMedia('(prefers-reduced-motion: reduce)').matches ? 1 : 200;
  },
  easing: 'cubic-bezier(0.4, 0, 0.16, 1)',
};
