/*
 * Chooses the tile component by the item's type and passes the remaining props on unchanged; memo
 * skips the render while the props stay shallowly equal, so a freshly built `style` object defeats
 * it.
 */
import { memo } from 'react';
import { MyCalendarItemCard } from './MyCalendarItemCard';
import { MyCalendarItemExternal } from './MyCalendarItemExternal';
import type { MyCalendarItemProps } from './MyCalendarItemProps';
import { MyCalendarItemTask } from './MyCalendarItemTask';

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
