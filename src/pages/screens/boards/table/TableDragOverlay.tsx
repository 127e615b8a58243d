import type { Modifier } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { Badge } from '../../../kit/indicators/Badge';
import { DragLayer } from '../../../kit/overlays/DragLayer';
import { DraggedCount } from '../DraggedCount';
import type { CardDrag, SectionDrag } from '../useBoardDrag';
import './TableDragOverlay.css';

/**
 * Keeps the copy under the pointer. It is narrower than the row, and the rows may have moved since the drag started.
 */
const centerOnPointer: Modifier = ({
  activatorEvent,
  draggingNodeRect: rect,
  overlayNodeRect,
  transform,
}) => {
  const start = activatorEvent && getEventCoordinates(activatorEvent);
  if (!start || !rect) return transform;
  const { width, height } = overlayNodeRect ?? rect;
  return {
    ...transform,
    x: transform.x + start.x - rect.left - width / 2,
    y: transform.y + start.y - rect.top - height / 2,
  };
};
const MODIFIERS = [centerOnPointer];
/** In pixels. Otherwise dnd-kit would make the copy as wide as the row. */
const LAYER_STYLE = { width: 344 };

interface TableDragOverlayProps {
  drag: CardDrag | SectionDrag | null;
  card: CardRecord | undefined;
  /** The number of cards in the dragged section. */
  count: number;
}

/** The copy of the dragged cards or section that follows the pointer. */
export function TableDragOverlay({ drag, card, count }: TableDragOverlayProps) {
  const section = useSyncQueryModelById('section', drag?.type === 'section' ? drag.id : null);
  return (
    <DragLayer style={LAYER_STYLE} modifiers={MODIFIERS}>
      {drag && (
        <div className="TableDragOverlay">
          <span
            className={drag.type === 'section' ? 'TableDragOverlay__section u-cut' : 'u-cut'}
            dir="auto"
            data-private="lipsum"
          >
            {(section ?? card)?.name}
          </span>
          {drag.type === 'section' && <Badge count={count} showZero />}
          {drag.type === 'card' && <DraggedCount count={drag.cardIds.size} />}
        </div>
      )}
    </DragLayer>
  );
}
