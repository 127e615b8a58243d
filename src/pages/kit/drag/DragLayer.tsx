import { DragOverlay, type DropAnimation } from '@dnd-kit/core';
import { CSS } from '@dnd-kit/utilities';
import type { ComponentProps } from 'react';
import { Portal, PortalTypes } from '../overlays/Portal';
import { TASK_DROP_ANIMATION } from './dragDefaults';

/** Lets the copy land where the item will be, although its list may still be moving the item there. */
const DROP_ANIMATION: DropAnimation = {
  get duration() {
    return TASK_DROP_ANIMATION.duration;
  },
  easing: TASK_DROP_ANIMATION.easing,
  keyframes: ({ active, transform: { initial, final } }) =>
    [initial, { ...final, y: final.y - getRemainingDistance(active.node) }].map((transform) => ({
      transform: CSS.Transform.toString(transform),
    })),
};

/** Returns how far the item is below its place, in pixels. dnd-kit has already subtracted its own `transform`. */
function getRemainingDistance(item: HTMLElement): number {
  const row = item.closest('[data-item-id]') ?? item;
  const { transform, translate } = getComputedStyle(row);
  const [, y = '0'] = translate.split(' ');
  return Number.parseFloat(y) + (row === item ? 0 : new DOMMatrix(transform).f);
}

interface DragLayerProps extends Omit<ComponentProps<typeof DragOverlay>, 'dropAnimation'> {
  /** With null, the copy disappears on the spot. */
  dropAnimation?: null | undefined;
}

/** Shows its children under the pointer during a drag, above everything else. */
export function DragLayer({ dropAnimation, ...props }: DragLayerProps) {
  return (
    <Portal type={PortalTypes.DRAG_LAYER}>
      <DragOverlay {...props} dropAnimation={dropAnimation === null ? null : DROP_ANIMATION} />
    </Portal>
  );
}
