import { type CSSProperties, memo } from 'react';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { MyCalendarItemCard } from './MyCalendarItemCard';
import { MyCalendarItemExternal } from './MyCalendarItemExternal';
import { MyCalendarItemTask } from './MyCalendarItemTask';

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

/** One event, card or task in a calendar. */
export const MyCalendarItem = memo(function MyCalendarItem({ item, ...props }: MyCalendarItemProps) {
  switch (item.type) {
    case 'external':
      return <MyCalendarItemExternal {...props} item={item} />;
    case 'card':
      return <MyCalendarItemCard {...props} item={item} />;
    case 'task':
      return <MyCalendarItemTask {...props} item={item} />;
  }
});
