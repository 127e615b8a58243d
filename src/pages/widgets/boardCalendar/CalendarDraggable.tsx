import { useDraggable } from '@dnd-kit/core';
import type { ComponentProps } from 'react';
import type { CardRecord } from '../../../model/records/CardRecord';

/** The data that a card attaches to its drag. */
export interface CardDragData {
  readonly type: 'card-sidebar';
  readonly model: CardRecord;
}

interface CalendarDraggableProps extends ComponentProps<'div'> {
  card: CardRecord;
  disabled: boolean;
  /** Must differ from the card's ID if the card is shown twice. */
  dragId?: string | undefined;
}

/** Lets its content be dragged to another day. */
export function CalendarDraggable({ card, disabled, dragId = card.id, ...rest }: CalendarDraggableProps) {
  const data = { type: 'card-sidebar', model: card } satisfies CardDragData;
  const { setNodeRef, listeners } = useDraggable({ id: dragId, data, disabled });
  return <div {...rest} {...listeners} ref={setNodeRef} data-item-id={card.id} />;
}
