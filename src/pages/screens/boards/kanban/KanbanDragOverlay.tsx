/*
 * Draws what follows the pointer during a drag: a card with up to two sheets stacked behind it and
 * the number of dragged cards, or a whole section. The kind of drag selects the branch, and the
 * number of cards selects the modifiers and the sheets. Cards take their look from the board's
 * settings, so this has to be rendered below the provider of `KanbanContext`.
 */
import type { Modifier } from '@dnd-kit/core';
import { memo } from 'react';
import { useSyncCardById } from '../../../data/cards/useSyncCardById';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { snapCenterToCursorVertically } from '../../../kit/drag/centerOnPointer';
import { DragLayer } from '../../../kit/drag/DragLayer';
import { Card } from '../../../widgets/cards/Card';
import { DraggedCount } from '../DraggedCount';
import type { CardDrag, SectionDrag } from '../useBoardDrag';
import { useKanbanSettings } from './KanbanContext';
import { Section } from './Section';
import './KanbanDragOverlay.css';

/** Hiding the other dragged cards shifts the picked one, which must still stay under the pointer. */
const MULTI_DRAG_MODIFIERS = [snapCenterToCursorVertically];
/**
 * A constant, so that each render passes the same array to `DragLayer`.
 */
const NO_MODIFIERS: Modifier[] = [];

/** The copy of the dragged cards or section that follows the pointer. */
export function KanbanDragOverlay({
  boardId,
  drag,
}: {
  boardId: string;
  drag: CardDrag | SectionDrag | null;
}) {
  // Zero for a section or without a drag, which then gets no modifiers.
  const count = drag?.type === 'card' ? drag.cardIds.size : 0;
  return (
    <DragLayer modifiers={count > 1 ? MULTI_DRAG_MODIFIERS : NO_MODIFIERS}>
      {drag && (
        <div className="KanbanDragOverlay" inert>
          {drag.type === 'card' ? (
            <DraggedCards boardId={boardId} cardId={drag.id} count={count} />
          ) : (
            <DraggedSection sectionId={drag.id} />
          )}
        </div>
      )}
    </DragLayer>
  );
}

interface DraggedCardsProps {
  boardId: string;
  cardId: string;
  count: number;
}

/**
 * Its props are plain strings and a number, so a new `drag` object with the same card and count
 * doesn't render the card again.
 */
const DraggedCards = memo(function DraggedCards({ boardId, cardId, count }: DraggedCardsProps) {
  const { isEditable, layout, possibleTags } = useKanbanSettings();
  const card = useSyncCardById(cardId);
  // The card can be missing from the store while the drag still refers to it.
  if (!card) return null;
  return (
    <div className="KanbanDragOverlay__cards">
      {count > 2 && <div className="KanbanDragOverlay__stacked KanbanDragOverlay__stacked--second" />}
      {count > 1 && <div className="KanbanDragOverlay__stacked" />}
      <div className="KanbanDragOverlay__card">
        <Card
          model={card}
          boardId={boardId}
          analyticsSource="board"
          isDragOverlay
          isEditable={isEditable}
          layout={layout}
          possibleTags={possibleTags}
        />
      </div>
      <DraggedCount count={count} />
    </div>
  );
});

function DraggedSection({ sectionId }: { sectionId: string }) {
  const section = useSyncQueryModelById('section', sectionId);
  return section && <Section model={section} isDragOverlay />;
}
