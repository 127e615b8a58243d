import { useAtomValue } from 'jotai';
import type { CSSProperties } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { tagSelectors } from '../../data/tags/tagSelectors';
import { centerOnPointer } from '../../kit/drag/centerOnPointer';
import { DragLayer } from '../../kit/drag/DragLayer';
import { Card } from '../cards/Card';
import './CardOverlayItem.css';

const MODIFIERS = [centerOnPointer];
/** While the overlay flies to its place, the next drag can already start below it. */
export const OVERLAY_STYLE: CSSProperties = { pointerEvents: 'none' };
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
