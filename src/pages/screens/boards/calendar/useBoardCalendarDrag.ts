import type { CardRecord } from '../../../../model/records/CardRecord';
import { findUnderPointer, type Point } from '../../../kit/drag/findUnderPointer';
import { useDrag } from '../../../kit/drag/useDrag';
import type { CardDragData } from '../../../widgets/boardCalendar/CalendarDraggable';
import { isOverSidePanel } from '../../../widgets/calendarGrid/CalendarSidePanel';

/** A day key, or "none" for the cards without a due date. */
export type DropDay = string;
export const NO_DAY = 'none';

interface CalendarDrag {
  readonly card: CardRecord;
  /** Null while the pointer is beside the calendar. A drop then changes nothing. */
  readonly day: DropDay | null;
}

function findDropDay(point: Point): DropDay | null {
  const target = findUnderPointer(point);
  if (!target) return null;
  return isOverSidePanel(target) ? NO_DAY : (target.closest<HTMLElement>('[data-day]')?.dataset.day ?? null);
}

/** Tracks the card that is being dragged and the day under the pointer. */
export function useBoardCalendarDrag(moveCard: (card: CardRecord, day: DropDay) => void) {
  return useDrag<CalendarDrag>({
    start: ({ active }) => ({ card: (active.data.current as CardDragData).model, day: null }),
    move: ({ card }, point) => ({ card, day: findDropDay(point) }),
    drop: ({ card, day }) => day && moveCard(card, day),
  });
}
