import { DragOverlay } from '@dnd-kit/core';
import type { ComponentProps } from 'react';
import { Portal, PortalTypes } from '../overlays/Portal';
import { TASK_DROP_ANIMATION } from './dragDefaults';

/** Shows its children under the pointer during a drag, above everything else. */
export function DragLayer(props: ComponentProps<typeof DragOverlay>) {
  return (
    <Portal type={PortalTypes.DRAG_LAYER}>
      <DragOverlay dropAnimation={TASK_DROP_ANIMATION} {...props} />
    </Portal>
  );
}
