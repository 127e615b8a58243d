import type { Modifier } from '@dnd-kit/core';
import { getEventCoordinates } from '@dnd-kit/utilities';
import { useAtomValue } from 'jotai';
import type { CSSProperties } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';
import { tagSelectors } from '../../data/tags/tagSelectors';
import { DragLayer } from '../../kit/overlays/DragLayer';
import { Card } from '../cards/Card';
import './CardOverlayItem.css';

/** The overlay is wider or narrower than what was picked up, so it is centred on the pointer. */
const snapCenterToCursor: Modifier = ({ activatorEvent, draggingNodeRect: rect, transform }) => {
  const pointer = activatorEvent && getEventCoordinates(activatorEvent);
  if (!rect || !pointer) return transform;
  return {
    ...transform,
    x: transform.x + pointer.x - rect.left - rect.width / 2,
    y: transform.y + pointer.y - rect.top - rect.height / 2,
  };
};
const MODIFIERS = [snapCenterToCursor];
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
