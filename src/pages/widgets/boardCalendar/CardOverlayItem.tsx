/*
 * Renders a compact card inside a drag layer, centred on the pointer by a modifier. The layer is
 * rendered even without a card and is then empty, so callers can keep this mounted between drags.
 */
import { useAtomValue } from 'jotai';
import type { CardRecord } from '../../../model/records/CardRecord';
import { tagSelectors } from '../../data/tags/tagSelectors';
import { centerOnPointer } from '../../kit/drag/centerOnPointer';
import { DragLayer } from '../../kit/drag/DragLayer';
import { OVERLAY_STYLE } from '../../kit/drag/dragDefaults';
import { Card } from '../cards/Card';
import './CardOverlayItem.css';

const MODIFIERS = [centerOnPointer];
/**
 * The order matters: the width and height written here replace any that the shared overlay style
 * sets.
 */
const STYLE = { ...OVERLAY_STYLE, width: 268, height: 'auto' };

/** The copy of a card that follows the pointer. */
export function CardOverlayItem({ card, boardId }: { card: CardRecord | undefined; boardId: string }) {
  const possibleTags = useAtomValue(tagSelectors.byBoardId(boardId));
  return (
    <DragLayer modifiers={MODIFIERS} style={STYLE}>
      {card && (
        <div className="CardOverlayItem" inert>
          <Card
            model={card}
            boardId={boardId}
            possibleTags={possibleTags}
            analyticsSource="board"
            layout="compact"
            isDragOverlay
          />
        </div>
      )}
    </DragLayer>
  );
}
