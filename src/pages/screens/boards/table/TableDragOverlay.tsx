import type { CardRecord } from '../../../../model/records/CardRecord';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { keepUnderPointer } from '../../../kit/drag/centerOnPointer';
import { DragLayer } from '../../../kit/drag/DragLayer';
import { Badge } from '../../../kit/indicators/Badge';
import { DraggedCount } from '../DraggedCount';
import type { CardDrag, SectionDrag } from '../useBoardDrag';
import './TableDragOverlay.css';

const MODIFIERS = [keepUnderPointer];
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
