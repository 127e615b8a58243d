import type { CSSProperties } from 'react';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';

export interface MyCalendarItemProps {
  item: MyCalendarEvent;
  /** "durationBased" is as tall as the item is long, and "halfSlot" is a single line. */
  height?: 'halfSlot' | 'durationBased' | undefined;
  showTime?: boolean | undefined;
  /** Whether the item is in the past, which pales it. */
  isOver?: boolean | undefined;
  isDraggable?: boolean | undefined;
  /** Whether this is the copy that follows the pointer during a drag. */
  isInDragOverlay?: boolean | undefined;
  /** The item began before the visible days, or ends after them. */
  hasStartMarker?: boolean | undefined;
  hasEndMarker?: boolean | undefined;
  style?: CSSProperties | undefined;
}
