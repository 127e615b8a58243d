import type { PointerEvent } from 'react';
import type { CalendarCreation } from './CalendarCreation';
import { usePointerGesture } from './usePointerGesture';
import { atMinuteOfDay, getQuarterAt, MINUTES_PER_DAY } from './wallClock';

const MIN_MINUTES = 30;

interface DrawCreationOptions {
  /** The midnight of the column's day. */
  day: number;
  onPreviewChange: (preview: CalendarCreation | null) => void;
  onCreate: (creation: CalendarCreation) => void;
}

/** Returns the handler with which the user draws a new event in a day column. A click creates half an hour. */
export function useDrawCreation({ day, onPreviewChange, onCreate }: DrawCreationOptions) {
  const followPointer = usePointerGesture();

  return (event: PointerEvent<HTMLDivElement>) => {
    if (event.button !== 0) return;
    const column = event.currentTarget;
    const getMinutes = ({ clientY }: { clientY: number }) =>
      getQuarterAt(clientY - column.getBoundingClientRect().top);
    const from = getMinutes(event);
    if (from >= MINUTES_PER_DAY) return;
    const getCreation = (to: number): CalendarCreation => ({
      isAllDay: false,
      startDateTime: atMinuteOfDay(day, from),
      endDateTime: atMinuteOfDay(day, to),
    });
    let end = from + MIN_MINUTES;
    followPointer({
      onMove(moved) {
        const next = Math.min(getMinutes(moved), MINUTES_PER_DAY);
        if (next - from < MIN_MINUTES || next === end) return;
        end = next;
        onPreviewChange(getCreation(end));
      },
      onEnd: () => onPreviewChange(null),
      // The click that belongs to this press comes first. A dialog that opened before it would take the second half
      // of a double click for a click of its own.
      onRelease: () => setTimeout(() => onCreate(getCreation(end))),
    });
  };
}
