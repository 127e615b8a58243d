import { type DragStartEvent, useSensors } from '@dnd-kit/core';
import { useState } from 'react';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { findLayer } from '../../../kit/overlays/layerOrigins';
import { SILENT_DRAG, usePointerSensor } from '../../../kit/utils/dragDefaults';
import type { CardDragData } from '../../../widgets/boardCalendar/CalendarDraggable';
import { isOverSidePanel } from '../../../widgets/calendarGrid/CalendarSidePanel';
import type { Point } from '../../../widgets/columns/findColumnPlace';
import { useDragPointer } from '../../../widgets/columns/useDragPointer';

/** A day key, or "none" for the cards without a due date. */
export type DropDay = string;
export const NO_DAY = 'none';

interface CalendarDrag {
  readonly card: CardRecord;
  /** Null while the pointer is beside the calendar. A drop then changes nothing. */
  readonly day: DropDay | null;
}

/** The target is found below, as dnd-kit would measure every day and card on each move. */
const NO_TARGETS = () => [];
const ACCESSIBILITY = { ...SILENT_DRAG, restoreFocus: false };

function findDropDay({ x, y }: Point): DropDay | null {
  // The dragged card is under the pointer too, in a layer of its own.
  const hit = document.elementsFromPoint(x, y).find((element) => !findLayer(element));
  if (!hit) return null;
  if (isOverSidePanel(hit)) return NO_DAY;
  return hit.closest<HTMLElement>('[data-day]')?.dataset.day ?? null;
}

/** Tracks the card that is being dragged and the day under the pointer. */
export function useCalendarDrag(moveCard: (card: CardRecord, day: DropDay) => void) {
  const [drag, setDrag] = useState<CalendarDrag | null>(null);
  const sensors = useSensors(usePointerSensor());
  useDragPointer(drag !== null, {
    onPoint(point) {
      const day = findDropDay(point);
      if (drag && day !== drag.day) setDrag({ ...drag, day });
    },
    onFrame() {},
  });
  const onDragStart = useStableCallback(({ active }: DragStartEvent) =>
    setDrag({ card: (active.data.current as CardDragData).model, day: null }),
  );
  const onDragEnd = useStableCallback(() => {
    setDrag(null);
    if (drag?.day) moveCard(drag.card, drag.day);
  });
  const onDragCancel = useStableCallback(() => setDrag(null));
  return {
    drag,
    dndProps: {
      sensors,
      onDragStart,
      onDragEnd,
      onDragCancel,
      collisionDetection: NO_TARGETS,
      accessibility: ACCESSIBILITY,
      autoScroll: false,
    },
  };
}
